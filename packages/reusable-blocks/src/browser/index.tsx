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
	const registry = useRegistry();
	const pattern = useSelect((select) => {
		const block = select(blockEditorStore).getSelectedBlock();
		if (block?.name !== 'core/block') return undefined;
		const id = block.attributes.ref as number;
		return {
			id,
			clientId: block.clientId,
			isEditing: select(store).__experimentalIsEditingReusableBlock(block.clientId),
			canEdit: select(coreStore).canUser('update', 'blocks', id),
			canDelete: select(coreStore).canUser('delete', 'blocks', id),
		};
	}, []);
	if (!pattern) return null;

	const { id, clientId, isEditing, canEdit, canDelete } = pattern;
	const closing = (act: () => void) => () => {
		onClose();
		act();
	};
	const toggle = () =>
		registry.dispatch(store).__experimentalSetEditingReusableBlock(clientId, !isEditing);
	return (
		<>
			{canEdit && (
				<MenuItem onClick={closing(toggle)}>
					{isEditing ? __('Stop editing pattern') : __('Edit pattern')}
				</MenuItem>
			)}
			{canDelete && (
				<MenuItem isDestructive aria-haspopup="dialog" onClick={closing(() => onDelete(id))}>
					{__('Delete pattern')}
				</MenuItem>
			)}
		</>
	);
}

/** Lets the menu of a synced pattern's block edit the pattern in its place, or delete it from the site. */
export function ReusableBlocksMenuItems() {
	const registry = useRegistry();
	const [doomed, setDoomed] = useState<number>();
	async function remove(id: number): Promise<void> {
		setDoomed(undefined);
		await registry.dispatch(store).__experimentalDeleteReusableBlock(id);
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
