/*
 * Wraps a block's filtered view in a context that describes the block, so that views further
 * inside can read its name, selection, layout and bindings. Four of the props go into that context
 * under symbol keys and are kept from the view's own props; the others reach the view as they are.
 * If the surrounding private context names an original block, a warning about multiple usage
 * follows the view, inside the same context.
 */
import { type Block, hasBlockSupport } from '@veltrane/blocks';
import { type ReactNode, useContext, useMemo } from 'react';
import type { BlockEditingMode } from '../store/state/types';
import {
	BlockEditContextProvider,
	type BlockEditContextValue,
	blockBindingsKey,
	blockEditingModeKey,
	isPreviewModeKey,
	mayDisplayControlsKey,
	mayDisplayParentControlsKey,
} from './context';
import { type EditProps, FilteredEdit } from './edit';
import { MultipleUsageWarning } from './multiple-usage-warning';
import { PrivateBlockContext } from './private-block-context';

interface BlockEditProps extends EditProps {
	mayDisplayControls?: boolean;
	mayDisplayParentControls?: boolean;
	blockEditingMode?: BlockEditingMode;
	isPreviewMode?: boolean;
	isSelected?: boolean;
	clientId?: string;
	attributes?: Block['attributes'];
	__unstableLayoutClassNames?: string;
	/**
	 * Passed both to the block's view and to the warning about multiple usage.
	 */
	onReplace?: (blocks: Block[]) => void;
}

/** Renders a block's view, and tells all views inside it which block they belong to. */
export function BlockEdit({
	mayDisplayControls,
	mayDisplayParentControls,
	blockEditingMode,
	isPreviewMode,
	...props
}: BlockEditProps): ReactNode {
	// `props` no longer holds the four values taken out above, so these are available to views
	// only through the context.
	const { name, isSelected = false, clientId, attributes, __unstableLayoutClassNames } = props;
	const { originalBlockClientId } = useContext(PrivateBlockContext);
	const hasLayout =
		hasBlockSupport(name, 'layout', false) || hasBlockSupport(name, '__experimentalLayout', false);
	// A layout attribute counts only if the block type supports layouts. Otherwise, or if the
	// attribute is missing, the value is `null`, never `false` or undefined.
	const layout = (hasLayout && attributes?.layout) || null;
	// Taken out here so that the memo depends on the bindings alone: a change to another
	// attribute, such as the text while typing, leaves the context as it is if bindings and layout
	// keep their identity.
	const bindings = attributes?.metadata?.bindings;
	// Memoized because many views inside the block read the context and would render again.
	const context = useMemo(
		(): BlockEditContextValue => ({
			name,
			isSelected,
			clientId,
			layout,
			__unstableLayoutClassNames,
			[mayDisplayControlsKey]: mayDisplayControls,
			[mayDisplayParentControlsKey]: mayDisplayParentControls,
			[blockEditingModeKey]: blockEditingMode,
			[blockBindingsKey]: bindings,
			[isPreviewModeKey]: isPreviewMode,
		}),
		[
			name,
			isSelected,
			clientId,
			layout,
			__unstableLayoutClassNames,
			mayDisplayControls,
			mayDisplayParentControls,
			blockEditingMode,
			bindings,
			isPreviewMode,
		],
	);
	return (
		<BlockEditContextProvider value={context}>
			<FilteredEdit {...props} />
			{originalBlockClientId && (
				<MultipleUsageWarning
					originalBlockClientId={originalBlockClientId}
					name={name}
					onReplace={props.onReplace}
				/>
			)}
		</BlockEditContextProvider>
	);
}
