import { KeyboardAwareList, type KeyboardAwareListHandle } from '@veltrane/components';
import { useDispatch, useRegistry, useSelect } from '@veltrane/data/react';
import { type ReactNode, useCallback, useMemo, useLayoutEffect, useRef, useState } from 'react';
import { type LayoutChangeEvent, Platform, StyleSheet, View } from 'react-native';
import { ContainerAppender } from '../appender';
import { BlockDraggableWrapper } from '../block-draggable';
import { store } from '../../store';
import { useFloatingToolbarHeight } from '../../toolbar/floating-toolbar';
import { BlockListProvider, DEFAULT_BLOCK_LIST_CONTEXT } from './block-list-context';
import { createCaretReader } from './caret-reader';
import { EmptyListAppender } from './empty-list-appender';
import { BlockListFooter } from './footer';
import { BlockListItemCell } from './item-cell';
import { type ListProps, Rows, getShownBlocks } from './rows';
import type { BlockListProps } from './types';

const MARGIN = { vertical: 8, horizontal: 16 };
const TOOLBAR_HEIGHT = 44;
/** The space below the list, for the toolbar and the suggestions, which cover the list above the keyboard. */
const BOTTOM_ROOM = 2 * TOOLBAR_HEIGHT;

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
	left: { justifyContent: 'flex-start' },
	center: { justifyContent: 'center' },
	right: { justifyContent: 'flex-end' },
});

/**
 * Measures the width that a list has for its blocks. The post's list is measured again when the screen
 * changes, a container's only once.
 */
function useListWidth(isRootList: boolean, initialWidth: number | undefined, maxWidth: number) {
	const [blockWidth, setBlockWidth] = useState(initialWidth ?? 0);
	const onLayout = ({ nativeEvent }: LayoutChangeEvent) => {
		const width = Math.min(Math.floor(nativeEvent.layout.width), maxWidth);
		if (width !== blockWidth && (isRootList || !blockWidth)) {
			setBlockWidth(width);
		}
	};
	// The width is also measured in an effect: blocks are rendered only once it is known, and the first
	// layout event would come a frame later.
	const ref = useRef<View>(null);
	const isMeasured = !isRootList && blockWidth > 0;
	useLayoutEffect(() => {
		const width = !isMeasured && ref.current?.offsetWidth;
		if (width) setBlockWidth(Math.min(width, maxWidth));
	}, [isMeasured, maxWidth]);
	return [blockWidth, { ref, onLayout }] as const;
}

/**
 * Whether the list shows no blocks. Only the views that need to know this call the hook, so that the other
 * views don't render again when the first block is added.
 */
const useIsEmpty = ({ rootClientId, filterInnerBlocks }: BlockListProps): boolean =>
	useSelect(
		(select) => getShownBlocks(select, rootClientId, filterInnerBlocks).length === 0,
		[filterInnerBlocks, rootClientId],
	);

/** Shows the blocks of the post as a scrolling list, or the inner blocks of a container without scrolling. */
export function BlockList(props: BlockListProps): ReactNode {
	const {
		rootClientId,
		renderAppender,
		marginVertical = MARGIN.vertical,
		marginHorizontal = MARGIN.horizontal,
	} = props;
	const isRootList = !rootClientId;
	const { clearSelectedBlock } = useDispatch(store);
	const maxWidth = useSelect((select) => select(store).getSettings().maxWidth, []);
	const [blockWidth, measuring] = useListWidth(isRootList, props.blockWidth, maxWidth);

	const inside = { ...props, blockWidth, marginVertical, marginHorizontal };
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
			{renderAppender && <AppenderBelow {...inside} />}
		</View>
	);
}

/** The appender after the last block. A list without blocks shows `EmptyListAppender` instead. */
function AppenderBelow(props: ListProps): ReactNode {
	const { rootClientId, renderAppender, marginHorizontal } = props;
	const isEmpty = useIsEmpty(props);
	return (
		!isEmpty && (
			<View style={{ marginHorizontal: marginHorizontal - 8 }}>
				<ContainerAppender
					rootClientId={rootClientId}
					renderAppender={renderAppender}
					showSeparator
				/>
			</View>
		)
	);
}

function StackedRows(props: ListProps): ReactNode {
	const { orientation, horizontal, horizontalAlignment, renderFooterAppender } = props;
	if (useIsEmpty(props) && !renderFooterAppender) {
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
				<Rows {...props} />
				<BlockListFooter {...props} />
			</View>
		</View>
	);
}

function ScrollingRows(props: ListProps): ReactNode {
	const [scrollRef, setScrollRef] = useState<KeyboardAwareListHandle | null>(null);
	const isIOS = Platform.OS === 'ios';
	const floatingHeight = useFloatingToolbarHeight();
	const registry = useRegistry();
	const [getCaret] = useState(() => createCaretReader(registry));
	const { isBlockInsertionPointVisible } = useSelect(store);
	const context = useMemo(() => ({ ...DEFAULT_BLOCK_LIST_CONTEXT, scrollRef }), [scrollRef]);
	const shouldPreventAutomaticScroll = useCallback(
		() => isIOS && isBlockInsertionPointVisible(),
		[isIOS, isBlockInsertionPointVisible],
	);
	return (
		<BlockListProvider value={context}>
			<BlockDraggableWrapper>
				{({ onScroll }) => (
					<KeyboardAwareList
						ref={setScrollRef}
						onScroll={onScroll}
						accessibilityLabel="block-list"
						extraScrollHeight={BOTTOM_ROOM + (isIOS ? floatingHeight : 0)}
						coveredTop={isIOS ? 0 : floatingHeight}
						keyboardShouldPersistTaps="always"
						scrollEnabled
						shouldPreventAutomaticScroll={shouldPreventAutomaticScroll}
						getCaret={getCaret}
					>
						{props.header}
						<PostRows {...props} />
					</KeyboardAwareList>
				)}
			</BlockDraggableWrapper>
		</BlockListProvider>
	);
}

function PostRows(props: ListProps): ReactNode {
	const isEmpty = useIsEmpty(props);
	const isReadOnly = useSelect((select) => Boolean(select(store).getSettings().readOnly), []);
	return (
		<>
			{isEmpty ? (
				!isReadOnly && <EmptyListAppender {...props} />
			) : (
				<Rows {...props} Cell={BlockListItemCell} />
			)}
			<BlockListFooter {...props} isEmpty={isEmpty} />
		</>
	);
}
