import {
	type Block,
	type BlockTemplate,
	flattenBlocks,
	synchronizeBlocksWithTemplate,
} from '@veltrane/blocks';
import { useRegistry } from '@veltrane/data/react';
import { fastDeepEqual } from '@veltrane/compose/plain';
import { drawFirst } from '@veltrane/host/marquet';
import { useLayoutEffect, useRef } from 'react';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Dispatch } from '../../store/actions/thunk';
import { isBlankBlock } from '../../store/blank-block';
import type { TemplateLock } from '../../store/state/types';

/** Whether `next` lacks a block of the first list that has content. */
function losesContent(blocks: readonly Block[], next: readonly Block[]): boolean {
	const kept = new Set(flattenBlocks(next).map(({ clientId }) => clientId));
	return flattenBlocks(blocks).some((block) => !kept.has(block.clientId) && !isBlankBlock(block));
}

/**
 * Fills an empty container with the blocks of its template. A fully locked container is changed to match its
 * template, unless that would lose content.
 */
export function useApplyInnerBlocksTemplate(
	clientId: string,
	template: BlockTemplate | undefined,
	templateLock: TemplateLock | undefined,
	templateInsertUpdatesSelection: boolean = false,
): void {
	const registry = useRegistry();
	const applied = useRef<BlockTemplate>(undefined);

	useLayoutEffect(() => {
		let isCancelled = false;
		queueMicrotask(() => {
			const select = registry.select(store);
			const blocks = select.getBlocks(clientId);
			const isEmpty = blocks.length === 0;
			const isBound = isEmpty || templateLock === 'all' || templateLock === 'contentOnly';
			if (isCancelled || !isBound || fastDeepEqual(template, applied.current)) {
				return;
			}
			applied.current = template;
			const next = synchronizeBlocksWithTemplate([...blocks], template);
			if (fastDeepEqual(next, blocks) || losesContent(blocks, next)) {
				return;
			}
			const updateSelection =
				isEmpty &&
				templateInsertUpdatesSelection &&
				next.length > 0 &&
				select.isBlockSelected(clientId);
			const dispatch = unlock<Dispatch>(registry.dispatch(store));
			dispatch.syncDerivedUpdates(
				() =>
					void dispatch.replaceInnerBlocks(
						clientId,
						next,
						updateSelection,
						select.getSelectedBlocksInitialCaretPosition(),
					),
			);
			// Text that the user types right after inserting the container belongs into its first text block,
			// which therefore has to render at once.
			if (updateSelection) drawFirst();
		});
		return () => {
			isCancelled = true;
		};
	}, [template, templateLock, clientId, registry, templateInsertUpdatesSelection]);
}
