import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { store as interfaceStore } from '@veltrane/interface';
import { store as preferencesStore } from '@veltrane/preferences';
import { useEffect } from 'react';

const [DOCUMENT, BLOCK] = ['edit-post/document', 'edit-post/block'];

/**
 * Makes the open settings sidebar show the block's settings while a block is selected, and otherwise those of
 * the post.
 */
export function useAutoSwitchEditorSidebars(): void {
	const registry = useRegistry();
	const hasSelection = useSelect(
		(select) => Boolean(select(blockEditorStore).getBlockSelectionStart()),
		[],
	);
	useEffect(() => {
		const area = registry.select(interfaceStore).getActiveComplementaryArea('core');
		if (
			(area === DOCUMENT || area === BLOCK) &&
			!registry.select(preferencesStore).get('core', 'distractionFree')
		) {
			registry
				.dispatch(interfaceStore)
				.enableComplementaryArea('core', hasSelection ? BLOCK : DOCUMENT);
		}
	}, [registry, hasSelection]);
}
