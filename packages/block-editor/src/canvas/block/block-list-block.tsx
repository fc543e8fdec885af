import { type Block, type BlockType, getBlockType, hasBlockSupport } from '@veltrane/blocks';
import { withFilters } from '@veltrane/components';
import { useSelect } from '@veltrane/data/react';
import {
	type Dispatch,
	type ReactNode,
	type SetStateAction,
	memo,
	useContext,
	useState,
} from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { View } from 'react-native';
import { BlockEdit } from '../../edit-context';
import { IsInPage } from '../../edit-context/is-in-page';
import { GlobalStylesContext, type MergedStyle } from '../../styles/global-styles';
import { useLayout } from '../../styles/layout';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Selectors } from '../../store/actions/thunk';
import type { BlockRecord } from '../../store/state/block-tree';
import type { ContentStyle } from './edit-props';
import { BlockInvalidWarning } from './invalid-warning';
import { BlockTouchWrapper } from './touch-wrapper';
import { type BlockActions, useBlockActions } from './use-block-actions';
import { useMergedStyle } from './use-merged-style';

/** The props that a list passes to each of its blocks. */
export interface BlockListBlockProps {
	clientId: string;
	rootClientId?: string;
	blockWidth: number;
	contentStyle?: ContentStyle;
	isStackedHorizontally?: boolean;
	marginHorizontal: number;
	marginVertical: number;
	onAddBlock?: () => void;
	onDeleteBlock?: () => void;
	parentBlockAlignment?: string;
	parentWidth?: number;
}

/** The props of a block's wrapper that the block type and the block supports add. */
interface WrapperProps {
	className?: string;
	style?: MergedStyle;
	[name: string]: unknown;
}

/** The props that components added by the filter "editor.BlockListBlock" receive, and may change. */
interface FilteredBlockProps extends BlockListBlockProps, BlockActions {
	block: BlockRecord;
	name: string;
	attributes: Block['attributes'];
	isValid: boolean;
	isSelected: boolean;
	isLocked: boolean;
	canRemove: boolean;
	canMove: boolean;
	mode: 'visual' | 'html';
	isSelectionEnabled: boolean;
	wrapperProps?: WrapperProps;
	__unstableLayoutClassNames?: string;
}

function mergeWrapperProps(
	blockType: BlockType | undefined,
	{ wrapperProps, attributes }: FilteredBlockProps,
): WrapperProps | undefined {
	const own = blockType?.getEditWrapperProps?.(attributes) as WrapperProps | undefined;
	if (!own) {
		return wrapperProps;
	}
	const className = [wrapperProps?.className, own.className].filter(Boolean).join(' ');
	return {
		...wrapperProps,
		...own,
		...(className && { className }),
		...((wrapperProps?.style || own.style) && { style: { ...wrapperProps?.style, ...own.style } }),
	};
}

/** The containers that share their controls with the texts in them, although their types don't say so. */
const SHARING = ['core/list', 'core/quote'];

function useBlockState({ clientId, rootClientId, name, isSelected }: FilteredBlockProps) {
	// Clicks in a browser lead into a container, past its own buttons.
	const sharesControls =
		useContext(IsInPage) &&
		hasBlockSupport(name, '__experimentalExposeControlsToChildren', SHARING.includes(name));
	return useSelect(
		(select) => {
			const {
				getBlockCount,
				hasSelectedInnerBlock,
				isFirstMultiSelectedBlock,
				getMultiSelectedBlockClientIds,
				getBlockName,
				getBlockEditingMode,
			} = select(store);
			const hasInnerBlocks = getBlockCount(clientId) > 0;
			return {
				hasInnerBlocks,
				// The short-circuit spares blocks without inner blocks an update whenever the selection
				// changes.
				isDescendentBlockSelected: hasInnerBlocks && hasSelectedInnerBlock(clientId, true),
				blockEditingMode: getBlockEditingMode(clientId),
				mayDisplayControls:
					isSelected ||
					(isFirstMultiSelectedBlock(clientId) &&
						getMultiSelectedBlockClientIds().every((id) => getBlockName(id) === name)),
				mayDisplayParentControls: sharesControls && hasSelectedInnerBlock(clientId),
			};
		},
		[clientId, rootClientId, name, isSelected, sharesControls],
	);
}

/** An empty view under the block's own view that measures the available width. */
const ContentRuler = memo(function ContentRuler({
	setWidth,
}: {
	setWidth: Dispatch<SetStateAction<number>>;
}): ReactNode {
	const measure = ({ nativeEvent }: LayoutChangeEvent) => {
		const width = Math.floor(nativeEvent.layout.width);
		setWidth((former) => former && (width || former));
	};
	return <View onLayout={measure} />;
});

function BlockView(props: FilteredBlockProps): ReactNode {
	const { clientId, name, attributes, isSelected, isValid, isLocked, canRemove } = props;
	const { marginHorizontal, marginVertical } = props;
	const [contentWidth, setContentWidth] = useState(props.blockWidth - 2 * marginHorizontal);
	const state = useBlockState(props);
	const parentLayout = useLayout();
	const blockType = getBlockType(name || 'core/missing');
	const wrapperProps = mergeWrapperProps(blockType, props);
	const style = useMergedStyle(name, attributes, wrapperProps?.style);

	return (
		<BlockTouchWrapper
			attributes={attributes}
			blockCategory={blockType?.category}
			clientId={clientId}
			hasInnerBlocks={state.hasInnerBlocks}
			isDescendentBlockSelected={state.isDescendentBlockSelected}
			isSelected={isSelected}
			marginHorizontal={marginHorizontal}
			marginVertical={marginVertical}
			name={name}
			onFocus={props.onFocus}
		>
			{isValid ? (
				<GlobalStylesContext.Provider value={style}>
					<BlockEdit
						attributes={attributes}
						blockWidth={contentWidth}
						clientId={clientId}
						name={name}
						isSelected={isSelected}
						isSelectionEnabled={props.isSelectionEnabled}
						contentStyle={props.contentStyle}
						onDeleteBlock={props.onDeleteBlock}
						parentBlockAlignment={props.parentBlockAlignment}
						parentWidth={props.parentWidth}
						setAttributes={props.setAttributes}
						toggleSelection={props.toggleSelection}
						insertBlocksAfter={isLocked ? undefined : props.onInsertBlocksAfter}
						mergeBlocks={canRemove ? props.onMerge : undefined}
						onReplace={canRemove ? props.onReplace : undefined}
						onRemove={canRemove ? props.onRemove : undefined}
						onFocus={props.onFocus}
						style={style}
						__unstableParentLayout={Object.keys(parentLayout).length > 0 ? parentLayout : undefined}
						__unstableLayoutClassNames={props.__unstableLayoutClassNames}
						wrapperProps={wrapperProps}
						mayDisplayControls={state.mayDisplayControls}
						mayDisplayParentControls={state.mayDisplayParentControls}
						blockEditingMode={state.blockEditingMode}
					/>
					<ContentRuler setWidth={setContentWidth} />
				</GlobalStylesContext.Provider>
			) : (
				<BlockInvalidWarning clientId={clientId} />
			)}
		</BlockTouchWrapper>
	);
}

const FilteredBlock = withFilters('editor.BlockListBlock')(BlockView);

/** A block of a list: its own view, and the frame and the controls that all blocks share. */
export const BlockListBlock = memo(function BlockListBlock(props: BlockListBlockProps): ReactNode {
	const { clientId, rootClientId } = props;
	const actions = useBlockActions(clientId);
	const state = useSelect(
		(select) => {
			const selectors = unlock<Selectors>(select(store));
			const block = selectors.getBlockWithoutAttributes(clientId);
			// Null for a block that was just removed, so that nothing is rendered for it.
			return block
				? {
						block,
						attributes: selectors.getBlockAttributes(clientId)!,
						name: selectors.getBlockName(clientId) ?? '',
						isValid: selectors.isBlockValid(clientId),
						mode: selectors.getBlockMode(clientId),
						isSelected: selectors.isBlockSelected(clientId),
						isSelectionEnabled: selectors.isSelectionEnabled(),
						isLocked: Boolean(selectors.getTemplateLock(rootClientId)),
						canRemove: selectors.canRemoveBlock(clientId, rootClientId),
						canMove: selectors.canMoveBlock(clientId, rootClientId),
					}
				: null;
		},
		[clientId, rootClientId],
	);
	return state ? <FilteredBlock {...props} {...state} {...actions} /> : null;
});
