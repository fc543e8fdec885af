import type { Block } from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import { type ReactNode, memo } from 'react';
import { View } from 'react-native';
import { BlockListBlock, type BlockListBlockProps } from '../block';
import { store } from '../../store';
import { BlockGridTile } from './grid-tile';
import { BlockInsertionIndicator } from '../../inserter/insertion-indicator';
import { useEditorWrapperStyles } from './wrapper-styles';

interface BlockListEntryProps extends Omit<BlockListBlockProps, 'parentBlockAlignment'> {
	contentResizeMode?: 'stretch';
	/** Whether the list ends in an appender, which then marks the position of the next block itself. */
	hasInnerAppender: boolean;
	/** Set for the tiles of a grid only, as are `tileCount` and `tileIndex`. */
	numOfColumns?: number;
	tileCount?: number;
	tileIndex?: number;
}

/**
 * A row of a block list: the block at its proper width, and a line if the next block will be inserted beside
 * it.
 */
export const BlockListEntry = memo(function BlockListEntry({
	contentResizeMode,
	hasInnerAppender,
	numOfColumns,
	tileCount = 0,
	tileIndex = 0,
	...block
}: BlockListEntryProps): ReactNode {
	const { clientId, rootClientId, isStackedHorizontally, blockWidth, parentWidth } = block;
	const { showBefore, showAfter, row, ...placement } = useSelect(
		(select) => {
			const {
				getBlockOrder,
				getBlockInsertionPoint,
				isBlockInsertionPointVisible,
				getBlockAttributes,
				getBlockName,
			} = select(store);
			const point =
				!isStackedHorizontally && isBlockInsertionPointVisible()
					? getBlockInsertionPoint()
					: undefined;
			// The order is read only if there is an insertion point, as it changes whenever a block is added
			// or removed.
			const order = point ? getBlockOrder(rootClientId) : [];
			const at = point?.index ?? -1;
			const isHere = point !== undefined && (point.rootClientId || '') === (rootClientId || '');
			const attributes: Block['attributes'] = getBlockAttributes(clientId) ?? {};
			return {
				row: isHere ? order.indexOf(clientId) + 1 : 0,
				showBefore: isHere && order[at] === clientId,
				showAfter: isHere && at === order.length && order[at - 1] === clientId,
				align: attributes.align,
				hasBackground: Boolean(attributes.backgroundColor || attributes.style?.color?.background),
				blockName: getBlockName(clientId),
				hasParents: Boolean(rootClientId),
				parentBlockAlignment: rootClientId
					? (getBlockAttributes(rootClientId)?.textAlign as string | undefined)
					: undefined,
			};
		},
		[isStackedHorizontally, rootClientId, clientId],
	);
	const [wrapperStyles, marginHorizontal] = useEditorWrapperStyles({
		...placement,
		contentResizeMode,
		marginHorizontal: block.marginHorizontal,
	});
	// Blocks in a row set their own width. The wrapper's width of "100%" would give one block the whole row
	// on a phone.
	const isSelfSized = isStackedHorizontally && !contentResizeMode;
	const entry = (
		<View style={!isSelfSized && wrapperStyles}>
			{showBefore && <BlockInsertionIndicator testID={`block-insertion-point-before-row-${row}`} />}
			<BlockListBlock
				{...block}
				marginHorizontal={marginHorizontal}
				parentBlockAlignment={placement.parentBlockAlignment}
			/>
			{showAfter && !hasInnerAppender && (
				<BlockInsertionIndicator testID={`block-insertion-point-after-row-${row}`} />
			)}
		</View>
	);
	return numOfColumns ? (
		<BlockGridTile
			maxWidth={parentWidth ?? blockWidth}
			numOfColumns={numOfColumns}
			tileCount={tileCount}
			index={tileIndex}
		>
			{entry}
		</BlockGridTile>
	) : (
		entry
	);
});
