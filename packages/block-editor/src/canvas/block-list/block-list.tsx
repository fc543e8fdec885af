import { KeyboardAwareFlatList, alignmentHelpers } from '@veltrane/components';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { type ReactNode, useCallback, useMemo, useLayoutEffect, useRef, useState } from 'react';
import { type LayoutChangeEvent, Platform, StyleSheet, View } from 'react-native';
import { ContainerAppender } from '../appender';
import { BlockDraggableWrapper } from '../block-draggable';
import { store } from '../../store';
import { useStable } from '../use-stable';
import {
	BlockListProvider,
	DEFAULT_BLOCK_LIST_CONTEXT,
	type ScrollHandle,
} from './block-list-context';
import { BlockListEntry } from './block-list-entry';
import { EmptyListAppender } from './empty-list-appender';
import { BlockListFooter } from './footer';
import { BlockListItemCell } from './item-cell';
import type { BlockListProps } from './types';

const MARGIN = { vertical: 8, horizontal: 16 };
const TOOLBAR_HEIGHT = 44;
const FLOATING_TOOLBAR_HEIGHT = 60;

const styles = StyleSheet.create({
	root: { flex: 1 },
	nested: { flexGrow: 0, flexShrink: 0 },
	overflowVisible: { overflow: 'visible' },
	wrapping: { flexDirection: 'row', flexWrap: 'wrap' },
	row: {
		flexDirection: 'row',
		justifyContent: 'flex-start',
		alignItems: 'stretch',
		overflow: 'visible',
		width: '100%',
	},
	spread: { justifyContent: 'space-evenly' },
	centered: { justifyContent: 'center' },
	left: { justifyContent: 'flex-start' },
	center: { justifyContent: 'center' },
	right: { justifyContent: 'flex-end' },
});

/** The width that a list has for its blocks: the post's follows its screen, a container's is measured once. */
function useListWidth(isRootList: boolean, initialWidth: number | undefined, maxWidth: number) {
	const [blockWidth, setBlockWidth] = useState(initialWidth ?? 0);
	const onLayout = ({ nativeEvent }: LayoutChangeEvent) => {
		const width = Math.min(Math.floor(nativeEvent.layout.width), maxWidth);
		if (width !== blockWidth && (isRootList || !blockWidth)) {
			setBlockWidth(width);
		}
	};
	// No block is drawn without a width, and the first layout event comes a frame too late for that.
	const ref = useRef<View>(null);
	useLayoutEffect(() => {
		const width = isRootList && ref.current?.offsetWidth;
		if (width) setBlockWidth(Math.min(width, maxWidth));
	}, [isRootList, maxWidth]);
	return [blockWidth, { ref, onLayout }] as const;
}

/** The blocks of the post as a scrolling list, or those of a container as a stack inside it. */
export function BlockList(props: BlockListProps): ReactNode {
	const {
		rootClientId,
		filterInnerBlocks,
		orientation,
		renderAppender,
		marginVertical = MARGIN.vertical,
		marginHorizontal = MARGIN.horizontal,
		gridProperties,
	} = props;
	const isRootList = !rootClientId;
	const { clearSelectedBlock } = useDispatch(store);
	const clientIds = useSelect(
		(select) => {
			const order = select(store).getBlockOrder(rootClientId);
			return filterInnerBlocks ? filterInnerBlocks(order) : order;
		},
		[filterInnerBlocks, rootClientId],
	);
	const maxWidth = useSelect((select) => select(store).getSettings().maxWidth, []);
	const [blockWidth, measuring] = useListWidth(isRootList, props.blockWidth, maxWidth);
	const hasInnerAppender = Boolean(renderAppender) && clientIds.length > 0;

	const renderItem = (clientId: string, index: number): ReactNode => (
		<BlockListEntry
			clientId={clientId}
			rootClientId={rootClientId}
			isStackedHorizontally={orientation === 'horizontal'}
			blockWidth={blockWidth}
			parentWidth={props.parentWidth}
			contentResizeMode={props.contentResizeMode}
			contentStyle={props.contentStyle}
			onAddBlock={props.onAddBlock}
			onDeleteBlock={props.onDeleteBlock}
			marginVertical={marginVertical}
			marginHorizontal={marginHorizontal}
			hasInnerAppender={hasInnerAppender}
			numOfColumns={gridProperties?.numColumns}
			tileCount={gridProperties && clientIds.length}
			tileIndex={gridProperties && index}
		/>
	);
	const inside = { ...props, clientIds, blockWidth, renderItem };
	return (
		<View
			style={[
				isRootList ? styles.root : styles.nested,
				!isRootList && { marginVertical: -marginVertical, marginHorizontal: -marginHorizontal },
			]}
			onAccessibilityEscape={() => void clearSelectedBlock()}
			{...measuring}
			testID="block-list-wrapper"
		>
			{isRootList ? <ScrollingRows {...inside} /> : <StackedRows {...inside} />}
			{hasInnerAppender && (
				<View style={{ marginHorizontal: marginHorizontal - 8 }}>
					<ContainerAppender
						rootClientId={rootClientId}
						renderAppender={renderAppender}
						showSeparator
					/>
				</View>
			)}
		</View>
	);
}

interface RowsProps extends BlockListProps {
	clientIds: readonly string[];
	blockWidth: number;
	renderItem: (clientId: string, index: number) => ReactNode;
}

function StackedRows({ clientIds, renderItem, ...props }: RowsProps): ReactNode {
	const { orientation, horizontal, horizontalAlignment } = props;
	if (clientIds.length === 0) {
		return <EmptyListAppender {...props} />;
	}
	return (
		<View style={[styles.nested, styles.overflowVisible]}>
			<View
				style={[
					orientation === 'horizontal' && styles.wrapping,
					horizontalAlignment && styles[horizontalAlignment],
					styles.overflowVisible,
					horizontal && styles.row,
				]}
			>
				{clientIds.map((clientId, index) => (
					// In a row it is as wide as its block: what stretches in it, stretches downwards.
					<View key={clientId}>{renderItem(clientId, index)}</View>
				))}
				<BlockListFooter {...props} />
			</View>
		</View>
	);
}

const getKey = (clientId: string) => clientId;

function ScrollingRows({ clientIds, blockWidth, renderItem, ...props }: RowsProps): ReactNode {
	const { header, horizontal, contentResizeMode, parentWidth, renderFooterAppender } = props;
	const { onDeleteBlock, contentStyle, renderAppender, gridProperties } = props;
	const [scrollRef, setScrollRef] = useState<ScrollHandle | null>(null);
	const { isReadOnly, hasFloatingToolbar } = useSelect((select) => {
		const { getSettings, getSelectedBlockClientId, getBlockHierarchyRootClientId, getBlockCount } =
			select(store);
		const selected = getSelectedBlockClientId();
		return {
			isReadOnly: Boolean(getSettings().readOnly),
			hasFloatingToolbar:
				selected !== null && getBlockCount(getBlockHierarchyRootClientId(selected)) > 0,
		};
	}, []);
	const { isBlockInsertionPointVisible } = useSelect(store);
	const context = useMemo(() => ({ ...DEFAULT_BLOCK_LIST_CONTEXT, scrollRef }), [scrollRef]);
	// Rows are drawn again when one of these has changed, and not with every drawing of the list.
	const extraData = useStable([
		parentWidth,
		renderFooterAppender,
		onDeleteBlock,
		contentStyle,
		renderAppender,
		blockWidth,
		gridProperties,
	]);
	const isWide = alignmentHelpers.isWider(blockWidth, 'medium');
	const isSpread = contentResizeMode === 'stretch' && clientIds.length > 1;
	const shouldPreventAutomaticScroll = useCallback(
		() => Platform.OS === 'ios' && isBlockInsertionPointVisible(),
		[isBlockInsertionPointVisible],
	);
	return (
		<BlockListProvider value={context}>
			<BlockDraggableWrapper>
				{({ onScroll }) => (
					<KeyboardAwareFlatList
						ref={setScrollRef}
						onScroll={onScroll}
						accessibilityLabel="block-list"
						extraScrollHeight={TOOLBAR_HEIGHT + (hasFloatingToolbar ? FLOATING_TOOLBAR_HEIGHT : 0)}
						coveredTop={hasFloatingToolbar && Platform.OS !== 'ios' ? FLOATING_TOOLBAR_HEIGHT : 0}
						keyboardShouldPersistTaps="always"
						scrollEnabled
						contentContainerStyle={[
							horizontal && styles.row,
							horizontal && isWide && (isSpread ? styles.spread : styles.centered),
						]}
						extraData={extraData}
						data={clientIds}
						keyExtractor={getKey}
						renderItem={({ item, index }: { item: string; index: number }) =>
							renderItem(item, index)
						}
						CellRendererComponent={BlockListItemCell}
						shouldPreventAutomaticScroll={shouldPreventAutomaticScroll}
						ListHeaderComponent={header}
						ListEmptyComponent={isReadOnly ? null : <EmptyListAppender {...props} />}
						ListFooterComponent={<BlockListFooter {...props} />}
					/>
				)}
			</BlockDraggableWrapper>
		</BlockListProvider>
	);
}
