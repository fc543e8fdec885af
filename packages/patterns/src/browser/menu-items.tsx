import { BlockSettingsMenuControls } from '@veltrane/block-editor/browser';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { createBlock, hasBlockSupport, serialize } from '@veltrane/blocks';
import { MenuItem, Modal } from '@veltrane/components/browser';
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import type { Select } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { useState } from 'react';
import { unlock } from '../lock-unlock';
import { type PrivateDispatch, store } from '../store';
import { CreatePatternModalContents, getPatternTitle } from './create-pattern';

const SYNCED = 'core/block';

/**
 * Returns whether the selected blocks can become a pattern, and whether a selected pattern can become
 * ordinary blocks.
 */
function getOffers(select: Select) {
	const editor = select(blockEditorStore);
	const clientIds = editor.getSelectedBlockClientIds();
	const root = editor.getBlockRootClientId(clientIds[0]!);
	const isReplaceable = editor.canRemoveBlocks(clientIds, root);
	const isSynced = clientIds.length === 1 && editor.getBlockName(clientIds[0]!) === SYNCED;
	const isFit = (id: string) =>
		editor.isBlockValid(id) && hasBlockSupport(editor.getBlockName(id)!, 'reusable', true);
	return {
		// The block of a synced pattern is empty until the site has sent the pattern's blocks.
		canDetach: isReplaceable && isSynced && editor.getBlockCount(clientIds[0]!) > 0,
		canCreate:
			isReplaceable &&
			!isSynced &&
			clientIds.every(isFit) &&
			editor.canInsertBlockType(SYNCED, root) &&
			Boolean(select(coreStore).canUser('create', 'blocks')),
	};
}

/**
 * Saves blocks as a pattern. A synced pattern then replaces the blocks, unless they have changed in the
 * meantime.
 */
function CreatePatternModal({
	clientIds,
	onClose,
}: {
	clientIds: readonly string[];
	onClose: () => void;
}) {
	const registry = useRegistry();
	const write = (select: Select) =>
		serialize(
			select(blockEditorStore)
				.getBlocksByClientId(clientIds)
				.filter((block) => block !== null),
		);
	// Others may write in the blocks while the user is choosing a name.
	const content = useSelect(write, [clientIds]);
	function finish(pattern: EntityRecord, isSynced: boolean): void {
		if (isSynced && write(registry.select) === content) {
			registry
				.dispatch(blockEditorStore)
				.replaceBlocks(clientIds, createBlock(SYNCED, { ref: pattern.id }));
		}
		/* translators: %s: the name of a pattern. */
		const message = sprintf(__('Pattern created: %s'), getPatternTitle(pattern));
		registry.dispatch(noticesStore).createSuccessNotice(message, { type: 'snackbar' });
		onClose();
	}
	return (
		<Modal size="small" title={__('Create pattern')} onRequestClose={onClose}>
			<CreatePatternModalContents content={content} onSuccess={finish} onClose={onClose} />
		</Modal>
	);
}

function Items({
	onCreate,
	onClose,
}: {
	onCreate: (clientIds: readonly string[]) => void;
	onClose: () => void;
}) {
	const registry = useRegistry();
	const { canCreate, canDetach } = useSelect(getOffers, []);
	const withSelection = (act: (clientIds: readonly string[]) => void) => () => {
		onClose();
		act(registry.select(blockEditorStore).getSelectedBlockClientIds());
	};
	const { convertSyncedPatternToStatic } = unlock<PrivateDispatch>(registry.dispatch(store));
	return canDetach ? (
		<MenuItem onClick={withSelection(([id]) => convertSyncedPatternToStatic(id!))}>
			{__('Detach')}
		</MenuItem>
	) : (
		<MenuItem aria-haspopup="dialog" aria-disabled={!canCreate} onClick={withSelection(onCreate)}>
			{__('Create pattern')}
		</MenuItem>
	);
}

/**
 * Adds items to the menu of the selected blocks. They turn the blocks into a pattern, or a synced pattern
 * into ordinary blocks.
 */
export function PatternsMenuItems() {
	const [clientIds, setClientIds] = useState<readonly string[]>();
	return (
		<>
			<BlockSettingsMenuControls>
				{({ onClose }) => <Items onCreate={setClientIds} onClose={onClose} />}
			</BlockSettingsMenuControls>
			{clientIds && (
				<CreatePatternModal clientIds={clientIds} onClose={() => setClientIds(undefined)} />
			)}
		</>
	);
}
