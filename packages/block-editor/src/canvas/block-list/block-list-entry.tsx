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
	/** The list ends in an appender, which shows itself where the next block will go. */
	hasInnerAppender: boolean;
	/** On tiles of a grid. */
	numOfColumns?: number;
	tileCount?: number;
	tileIndex?: number;
}

/** One row of a block list: the block at its width, and the mark of where the next one will go. */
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
			// Read only then: it changes with every block that comes or goes.
			const order = point ? getBlockOrder(rootClientId) : [];
			const at = point?.index ?? -1;
			const isHere = point !== undefined && (point.rootClientId || '') === (rootClientId || '');
			return {
				row: isHere ? order.indexOf(clientId) + 1 : 0,
				showBefore: isHere && order[at] === clientId,
				showAfter: isHere && at === order.length && order[at - 1] === clientId,
				align: getBlockAttributes(clientId)?.align as string | undefined,
				blockName: getBlockName(clientId),
				hasParents: Boolean(rootClientId),
				parentBlockAlignment: rootClientId
					? (getBlockAttributes(rootClientId)?.textAlign as string | undefined)
					: undefined,
				parentBlockName: getBlockName(rootClientId),
			};
		},
		[isStackedHorizontally, rootClientId, clientId],
	);
	const [wrapperStyles, marginHorizontal] = useEditorWrapperStyles({
		...placement,
		blockWidth,
		contentResizeMode,
		marginHorizontal: block.marginHorizontal,
		parentWidth,
	});
	// Side by side, blocks say themselves how wide they are. A phone would give "100%" the whole row.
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
