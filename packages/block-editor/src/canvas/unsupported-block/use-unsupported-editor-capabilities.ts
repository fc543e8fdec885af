import { serialize } from '@veltrane/blocks';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { requestUnsupportedBlockFallback } from '@veltrane/host';
import { store } from '../../store';

/**
 * The block types that are never opened in the web editor. A synced pattern is shared with other posts, which
 * would all change.
 */
const NOT_FOR_WEB_EDITOR = ['core/block'];

/**
 * Returns whether the host can edit a block that the phone can't, and a function that opens the block in the
 * host's web editor.
 */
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
		/**
		 * Passes the block to the host's web editor. When the user has edited it there, the host sends the
		 * event "replaceBlock".
		 */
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
