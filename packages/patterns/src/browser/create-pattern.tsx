import { TextControl, ToggleControl } from '@veltrane/components/browser';
import type { EntityRecord } from '@veltrane/core-data';
import { useRegistry } from '@veltrane/data/react';
import { decodeEntities, decodeForField } from '@veltrane/html';
import { __, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { useState } from 'react';
import { PATTERN_SYNC_TYPES, PATTERN_TYPES } from '../constants';
import { unlock } from '../lock-unlock';
import { type PrivateDispatch, store } from '../store';
import { Form, tellRefusal } from './form';

const titleOf = ({ title }: EntityRecord): string => title?.raw ?? title ?? '';

/** Returns what notices call the pattern. */
export const getPatternTitle = (pattern: EntityRecord): string =>
	decodeEntities(titleOf(pattern)) || __('(no title)');

/** Returns the title as a text field shows it, whose text is read as HTML again. */
export const getTitleToEdit = (pattern: EntityRecord): string => decodeForField(titleOf(pattern));

export interface CreatePatternProps {
	content: string;
	defaultTitle?: string;
	defaultSyncType?: string;
	categories?: readonly number[];
	confirmLabel?: string;
	onSuccess: (pattern: EntityRecord, isSynced: boolean) => void;
	onClose: () => void;
}

/** The form that saves content as a new pattern. If the site refuses the pattern, the form stays open. */
export function CreatePatternModalContents({
	content,
	defaultTitle = '',
	defaultSyncType,
	categories,
	confirmLabel = __('Add'),
	onSuccess,
	onClose,
}: CreatePatternProps) {
	const registry = useRegistry();
	const [title, setTitle] = useState(defaultTitle);
	const [isSynced, setIsSynced] = useState(defaultSyncType !== PATTERN_SYNC_TYPES.unsynced);
	async function create(): Promise<void> {
		const syncType = isSynced ? PATTERN_SYNC_TYPES.full : PATTERN_SYNC_TYPES.unsynced;
		const pattern = await unlock<PrivateDispatch>(registry.dispatch(store)).createPattern(
			title,
			syncType,
			content,
			categories,
		);
		if (pattern) onSuccess(pattern, isSynced);
		else tellRefusal(registry);
	}
	return (
		<Form confirmLabel={confirmLabel} onSubmit={create} onClose={onClose}>
			<TextControl autoFocus required label={__('Name')} value={title} onChange={setTitle} />
			<ToggleControl
				label={__('Synced')}
				help={__('Sync this pattern across multiple locations.')}
				checked={isSynced}
				onChange={setIsSynced}
			/>
		</Form>
	);
}

/**
 * Returns the props with which `CreatePatternModalContents` copies a pattern. The pattern's `content` must be
 * a string.
 */
export function useDuplicatePatternProps({
	pattern,
	onSuccess,
}: {
	pattern: EntityRecord;
	onSuccess: () => void;
}): Omit<CreatePatternProps, 'onClose'> {
	const registry = useRegistry();
	return {
		content: pattern.content,
		/* translators: %s: the title of what is copied. */
		defaultTitle: sprintf(__('%s (Copy)'), getTitleToEdit(pattern)),
		defaultSyncType:
			pattern.type === PATTERN_TYPES.theme
				? PATTERN_SYNC_TYPES.unsynced
				: pattern.vt_pattern_sync_status,
		categories: pattern.vt_pattern_category,
		onSuccess() {
			/* translators: %s: the title of what was copied. */
			registry
				.dispatch(noticesStore)
				.createSuccessNotice(sprintf(__('"%s" duplicated.'), getPatternTitle(pattern)), {
					type: 'snackbar',
				});
			onSuccess();
		},
	};
}
