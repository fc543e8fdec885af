import {
	BlockControls,
	type BlockEditProps,
	BlockVerticalAlignmentToolbar,
	InnerBlocks,
	InspectorControls,
	OnBackground,
	getBackground,
	store,
} from '@veltrane/block-editor';
import { BottomSheetSelectControl, PanelBody } from '@veltrane/components';
import { radius } from '@veltrane/components/style';
import { useSelect, withDispatch } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { getPaddingValues } from '../options';
import type { ColumnAttributes, VerticalAlignment } from './index';
import { BLOCK_MARGIN } from './width';

interface Props extends BlockEditProps<ColumnAttributes> {
	updateAlignment: (verticalAlignment: string | undefined) => void;
}

const INSETS: Readonly<Record<string, [vertical: number, horizontal: number]>> = {
	small: [10, 8],
	medium: [16, 16],
	large: [24, 24],
	huge: [48, 48],
};

function Column(props: Props): ReactNode {
	const { attributes, blockWidth, clientId, contentStyle, isSelected, parentWidth, style } = props;
	const { hasChildren, isGridFull } = useSelect(
		(select) => {
			const { getBlockAttributes, getBlockCount, getBlockRootClientId } = select(store);
			return {
				hasChildren: getBlockCount(clientId) > 0,
				isGridFull: getBlockAttributes(getBlockRootClientId(clientId) ?? '')?.align === 'full',
			};
		},
		[clientId],
	);
	const width = Number(contentStyle?.[clientId]?.width ?? blockWidth);
	const isFullWidth = isGridFull && width === parentWidth;
	const renderAppender = useCallback(
		() => (
			<View
				style={{
					marginHorizontal: (isFullWidth ? 12 : 0) + (hasChildren ? 0 : 8),
					marginBottom: hasChildren ? 5 : -10,
				}}
			>
				<InnerBlocks.ButtonBlockAppender />
			</View>
		),
		[hasChildren, isFullWidth],
	);
	if (!isSelected && !hasChildren) {
		return <View style={[styles.placeholder, { width }]} testID="empty-grid-column" />;
	}
	const { backgroundColor, padding } = getBackground(style);
	const [vertical, horizontal] = Object.hasOwn(INSETS, attributes.padding)
		? INSETS[attributes.padding]!
		: [padding, padding];
	const inner = Math.max(0, width - 2 * horizontal);
	return (
		<View
			style={{
				width,
				backgroundColor,
				paddingHorizontal: horizontal,
				paddingTop: vertical,
				paddingBottom: vertical || (isSelected ? 10 : 0),
			}}
		>
			<OnBackground style={style}>
				<InnerBlocks
					// Without this, the blocks in a column would inherit the lock of the grid, whose columns
					// can't be moved or removed.
					templateLock={false}
					blockWidth={inner + 2 * BLOCK_MARGIN}
					parentWidth={inner}
					renderAppender={isSelected && renderAppender}
				/>
			</OnBackground>
			{isSelected && <ColumnControls {...props} />}
		</View>
	);
}

const withUpdateAlignment = () =>
	withDispatch((dispatch, { clientId }: { clientId: string }, { select }) => ({
		/** Aligns this column alone, and clears the alignment that the grid sets for all its columns. */
		updateAlignment(verticalAlignment: string | undefined): void {
			const gridId = select(store).getBlockRootClientId(clientId) ?? '';
			const changes = { [clientId]: { verticalAlignment }, [gridId]: { verticalAlignment: null } };
			dispatch(store).updateBlockAttributes([clientId, gridId], changes, true);
		},
	}));

export const LayoutGridColumnEdit = withUpdateAlignment()(Column);

function ColumnControls({ attributes, setAttributes, updateAlignment }: Props): ReactNode {
	return (
		<>
			<InspectorControls>
				<PanelBody title={__('Column Settings', 'layout-grid')}>
					<BottomSheetSelectControl
						label={__('Padding', 'layout-grid')}
						value={attributes.padding}
						options={getPaddingValues()}
						onChange={(padding) => setAttributes({ padding })}
					/>
				</PanelBody>
			</InspectorControls>
			<BlockControls>
				<BlockVerticalAlignmentToolbar
					value={attributes.verticalAlignment as VerticalAlignment}
					onChange={updateAlignment}
				/>
			</BlockControls>
		</>
	);
}

const styles = StyleSheet.create({
	placeholder: {
		// High enough to be tapped with a finger.
		minHeight: 48,
		borderWidth: 1,
		borderStyle: 'dashed',
		borderColor: '#87a6bc',
		borderRadius: radius.small,
	},
});
