/*
 * Adds a menu item that deletes the pattern of the selected `core/block` block, after a
 * confirmation. `Items` finds the pattern and hands its id to the outer component, which keeps it
 * as state and shows the dialog as long as it is set. The dialog stands outside the menu's
 * content, so it doesn't depend on the menu staying open.
 */
import { BlockSettingsMenuControls } from '@veltrane/block-editor/browser';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import {
	MenuItem,
	__experimentalConfirmDialog as ConfirmDialog,
} from '@veltrane/components/browser';
import { store as coreStore } from '@veltrane/core-data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { useState } from 'react';
import { store } from '../store';

function Items({ onDelete, onClose }: { onDelete: (id: number) => void; onClose: () => void }) {
	const pattern = useSelect((select) => {
		const block = select(blockEditorStore).getSelectedBlock();
		// Without a result here, or without the permission to delete, no item is drawn.
		if (block?.name !== 'core/block') return undefined;
		const id = block.attributes.ref as number;
		return { id, canDelete: select(coreStore).canUser('delete', 'blocks', id) };
	}, []);
	return (
		pattern?.canDelete && (
			<MenuItem
				isDestructive
				aria-haspopup="dialog"
				onClick={() => {
					onClose();
					onDelete(pattern.id);
				}}
			>
				{__('Delete pattern')}
			</MenuItem>
		)
	);
}

/** Adds an item to the menu of a synced pattern's block that deletes the pattern from the site. */
export function ReusableBlocksMenuItems() {
	const registry = useRegistry();
	const [doomed, setDoomed] = useState<number>();
	async function remove(id: number): Promise<void> {
		// Closes the dialog before the request starts, so that the deletion can't be confirmed
		// twice.
		setDoomed(undefined);
		await registry.dispatch(store).__experimentalDeleteReusableBlock(id);
		// A failed deletion doesn't make the action reject, so the failure has to be looked up in
		// the core store.
		const error = registry
			.select(coreStore)
			.getLastEntityDeleteError('postType', 'vt_block', id) as Partial<Error> | undefined;
		if (error) {
			const message = error.message ?? __('The pattern could not be deleted.');
			registry.dispatch(noticesStore).createErrorNotice(message, { type: 'snackbar' });
		}
	}
	return (
		<>
			<BlockSettingsMenuControls>
				{({ onClose }) => <Items onDelete={setDoomed} onClose={onClose} />}
			</BlockSettingsMenuControls>
			{doomed !== undefined && (
				<ConfirmDialog
					confirmButtonText={__('Delete')}
					onConfirm={() => remove(doomed)}
					onCancel={() => setDoomed(undefined)}
				>
					{__('Delete this pattern? It will be gone from every post that shows it.')}
				</ConfirmDialog>
			)}
		</>
	);
}
