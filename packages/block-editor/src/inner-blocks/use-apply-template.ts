import { type BlockTemplate, synchronizeBlocksWithTemplate } from '@veltrane/blocks';
import { useRegistry } from '@veltrane/data/react';
import { fastDeepEqual } from '@veltrane/compose/plain';
import { useLayoutEffect, useRef } from 'react';
import { store } from '../store';
import type { TemplateLock } from '../store/state/types';

/** Fills an empty container from its template; a locked one is made to follow it. */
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
			if (fastDeepEqual(next, blocks)) {
				return;
			}
			const updateSelection =
				isEmpty &&
				templateInsertUpdatesSelection &&
				next.length > 0 &&
				select.isBlockSelected(clientId);
			const dispatch = registry.dispatch(store);
			dispatch.__unstableMarkNextChangeAsNotPersistent();
			dispatch.replaceInnerBlocks(
				clientId,
				next,
				updateSelection,
				select.getSelectedBlocksInitialCaretPosition(),
			);
		});
		return () => {
			isCancelled = true;
		};
	}, [template, templateLock, clientId, registry, templateInsertUpdatesSelection]);
}
