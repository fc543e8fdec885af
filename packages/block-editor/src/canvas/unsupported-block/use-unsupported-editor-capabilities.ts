import { serialize } from '@veltrane/blocks';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { requestUnsupportedBlockFallback } from '@veltrane/host';
import { store } from '../../store';

/** Shown in many posts: changed in one of them, they would change in all. */
const NOT_FOR_WEB_EDITOR = ['core/block'];

/** Whether the host can edit a block that the phone can't, and the way to have it do so. */
export function useUnsupportedEditorCapabilities(clientId: string) {
	const registry = useRegistry();
	const capabilities = useSelect(
		(select) => {
			const { getBlockAttributes, getBlockName, getSettings } = select(store);
			const granted = getSettings().capabilities;
			const name = getBlockName(clientId) ?? '';
			const blockName =
				name === 'core/missing' ? String(getBlockAttributes(clientId)?.originalName ?? '') : name;
			return {
				blockName,
				isUnsupportedBlockEditorSupported: granted?.unsupportedBlockEditor === true,
				canEnableUnsupportedBlockEditor: granted?.canEnableUnsupportedBlockEditor === true,
				isEditableInUnsupportedBlockEditor: !NOT_FOR_WEB_EDITOR.includes(blockName),
			};
		},
		[clientId],
	);
	return {
		...capabilities,
		/** Hands the block to the host, which gives it back with a "replaceBlock" once it was edited. */
		openWebEditor(blockTitle: string): void {
			const block = registry.select(store).getBlock(clientId);
			requestUnsupportedBlockFallback(
				serialize(block ? [block] : []),
				clientId,
				capabilities.blockName,
				blockTitle,
			);
		},
	};
}
