/*
 * Draws the blocks inside a container, either from the store alone or, for a controlled container,
 * after syncing the blocks passed in by its owner. On each render it reads the container's depth
 * and its parent's lock, then hands settings and template to hooks that update the store later.
 * Only after that does it choose between the list and the warning for deep nesting. Layout and
 * block context reach the inner blocks through providers around the list.
 */
import { useSelect } from '@veltrane/data/react';
import { type ReactNode, useContext } from 'react';
import { BlockContextProvider } from '../../edit-context';
import { BlockList } from '../block-list';
import { ArrangementContext } from './arrangement';
import { LayoutProvider, defaultLayout } from '../../styles/layout';
import { type BlocksOwner, useControlledBlocksSync } from '../../provider';
import { store } from '../../store';
import { DeepNestingWarning, MAX_NESTING_DEPTH } from './deep-nesting-warning';
import type { InnerBlocksOptions } from './types';
import { useApplyInnerBlocksTemplate } from './use-apply-template';
import { useInnerBlockListSettings } from './use-inner-block-list-settings';
import { useProvidedBlockContext } from './use-provided-block-context';

export type InnerBlockListProps = InnerBlocksOptions & { clientId: string };

/**
 * Renders the inner blocks of a container, and applies the container's template, lock, layout and context to
 * them.
 */
export function InnerBlockList(props: InnerBlockListProps): ReactNode {
	const { clientId, template, templateLock } = props;
	const arrangement = useContext(ArrangementContext);
	// An arrangement from the context replaces the container's own layout entirely: if it has no
	// layout, the default applies, not the one in the props.
	const { layout = defaultLayout } = arrangement ?? props;
	const List = arrangement?.List ?? BlockList;
	const context = useProvidedBlockContext(clientId);
	// The lock is that of the list the container itself stands in, which is what it inherits if it
	// sets none.
	const { nestingLevel, parentLock } = useSelect(
		(select) => {
			const { getBlockParents, getBlockRootClientId, getTemplateLock } = select(store);
			return {
				nestingLevel: getBlockParents(clientId).length,
				parentLock: getTemplateLock(getBlockRootClientId(clientId)),
			};
		},
		[clientId],
	);
	// Both hooks run before the early return below, as React needs the same hooks on every render.
	// A container that is too deep to be drawn therefore still gets its settings and template.
	useInnerBlockListSettings(clientId, parentLock, props, layout);
	useApplyInnerBlocksTemplate(
		clientId,
		template,
		templateLock,
		props.templateInsertUpdatesSelection,
	);
	// Counts the blocks around the container, not the container itself: with nine parents it still
	// draws its blocks, with ten it shows the warning.
	if (nestingLevel >= MAX_NESTING_DEPTH) {
		return <DeepNestingWarning clientId={clientId} />;
	}
	return (
		<LayoutProvider value={layout}>
			<BlockContextProvider value={context}>
				<List
					rootClientId={clientId}
					withFooter={false}
					marginVertical={props.marginVertical}
					marginHorizontal={props.marginHorizontal}
					renderAppender={props.renderAppender}
					renderFooterAppender={props.renderFooterAppender}
					orientation={props.orientation}
					parentWidth={props.parentWidth}
					horizontalAlignment={props.horizontalAlignment}
					horizontal={props.horizontal}
					contentResizeMode={props.contentResizeMode}
					contentStyle={props.contentStyle}
					onAddBlock={props.onAddBlock}
					onDeleteBlock={props.onDeleteBlock}
					filterInnerBlocks={props.filterInnerBlocks}
					gridProperties={props.gridProperties}
					blockWidth={props.blockWidth}
				/>
			</BlockContextProvider>
		</LayoutProvider>
	);
}

/**
 * Renders the inner blocks of a controlled container, whose blocks are passed as `value` and kept outside of
 * the post.
 */
export function ControlledInnerBlockList(props: InnerBlockListProps & BlocksOwner): ReactNode {
	useControlledBlocksSync(props);
	return <InnerBlockList {...props} />;
}

/**
 * Both props are needed. An empty array as `value` still counts, so a controlled container without
 * blocks stays controlled.
 */
export const isControlled = (
	props: InnerBlockListProps,
): props is InnerBlockListProps & BlocksOwner => Boolean(props.value && props.onChange);
