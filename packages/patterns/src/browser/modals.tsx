import { Modal, TextControl } from '@veltrane/components/browser';
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { useRegistry } from '@veltrane/data/react';
import { __, _x } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { useState } from 'react';
import { PATTERN_TYPES } from '../constants';
import {
	CreatePatternModalContents,
	getTitleToEdit,
	useDuplicatePatternProps,
} from './create-pattern';
import { Form, tellRefusal } from './form';

interface PatternModalProps {
	pattern: EntityRecord;
	onClose: () => void;
}

/**
 * A dialog that saves a new name for a pattern, but none of the pattern's other edits. If the site refuses
 * the name, the dialog stays open.
 */
export function RenamePatternModal({ pattern, onClose }: PatternModalProps) {
	const registry = useRegistry();
	const [title, setTitle] = useState(getTitleToEdit(pattern));
	async function rename(): Promise<void> {
		const { id } = pattern;
		const { editEntityRecord, saveEntityRecord } = registry.dispatch(coreStore);
		const saved = await saveEntityRecord('postType', PATTERN_TYPES.user, { id, title });
		if (!saved) return tellRefusal(registry, id);
		// An unsaved name that was typed earlier would otherwise hide the saved one.
		editEntityRecord(
			'postType',
			PATTERN_TYPES.user,
			id,
			{ title: saved.title?.raw ?? title },
			{ undoIgnore: true },
		);
		registry
			.dispatch(noticesStore)
			.createSuccessNotice(__('Pattern renamed'), { type: 'snackbar' });
		onClose();
	}
	return (
		<Modal size="small" title={__('Rename')} onRequestClose={onClose}>
			<Form confirmLabel={__('Save')} onSubmit={rename} onClose={onClose}>
				<TextControl autoFocus required label={__('Name')} value={title} onChange={setTitle} />
			</Form>
		</Modal>
	);
}

/** A dialog that saves a copy of a pattern. The pattern's `content` must be a string. */
export const DuplicatePatternModal = ({
	pattern,
	onClose,
	onSuccess,
}: PatternModalProps & { onSuccess: () => void }) => (
	<Modal size="small" title={__('Duplicate pattern')} onRequestClose={onClose}>
		<CreatePatternModalContents
			{...useDuplicatePatternProps({ pattern, onSuccess })}
			confirmLabel={_x('Duplicate', 'action label')}
			onClose={onClose}
		/>
	</Modal>
);
