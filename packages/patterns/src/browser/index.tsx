import { store as blockEditorStore } from '@veltrane/block-editor/store';
import {
	Button,
	PanelBody,
	TextControl,
	ToggleControl,
	__experimentalHStack as HStack,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { decodeEntities } from '@veltrane/html';
import { __, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { type SyntheticEvent, useState } from 'react';
import { PATTERN_OVERRIDES_BINDING_SOURCE, PATTERN_SYNC_TYPES, PATTERN_TYPES } from '../constants';
import { unlock } from '../lock-unlock';
import { type PrivateActions, store } from '../store';

export interface CreatePatternProps {
	content: string;
	defaultTitle?: string;
	defaultSyncType?: string;
	categories?: readonly number[];
	confirmLabel?: string;
	onSuccess: (pattern: EntityRecord) => void;
	onClose: () => void;
}

/** The form that saves content as a new pattern. It stays open when the site refuses. */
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
	const [isBusy, setIsBusy] = useState(false);
	async function submit(event: SyntheticEvent): Promise<void> {
		event.preventDefault();
		if (isBusy) return;
		setIsBusy(true);
		const syncType = isSynced ? PATTERN_SYNC_TYPES.full : PATTERN_SYNC_TYPES.unsynced;
		const pattern = await unlock<PrivateActions>(registry.dispatch(store)).createPattern(
			title,
			syncType,
			content,
			categories,
		);
		setIsBusy(false);
		if (pattern) return onSuccess(pattern);
		const error = registry
			.select(coreStore)
			.getLastEntitySaveError('postType', PATTERN_TYPES.user, undefined) as
			| Partial<Error>
			| undefined;
		registry
			.dispatch(noticesStore)
			.createErrorNotice(error?.message ?? __('Saving failed.'), { type: 'snackbar' });
	}
	return (
		<VStack as="form" spacing={5} onSubmit={submit}>
			<TextControl autoFocus required label={__('Name')} value={title} onChange={setTitle} />
			<ToggleControl
				label={__('Synced')}
				help={__('Sync this pattern across multiple locations.')}
				checked={isSynced}
				onChange={setIsSynced}
			/>
			<HStack justify="flex-end">
				<Button variant="tertiary" onClick={onClose}>
					{__('Cancel')}
				</Button>
				<Button variant="primary" type="submit" isBusy={isBusy} aria-disabled={isBusy}>
					{confirmLabel}
				</Button>
			</HStack>
		</VStack>
	);
}

/** What that form needs to make a copy of a pattern, whose `content` is a text. */
export function useDuplicatePatternProps({
	pattern,
	onSuccess,
}: {
	pattern: EntityRecord;
	onSuccess: () => void;
}): Omit<CreatePatternProps, 'onClose'> {
	const registry = useRegistry();
	const title = decodeEntities(pattern.title?.raw ?? pattern.title ?? '');
	return {
		content: pattern.content,
		/* translators: %s: the title of what is copied. */
		defaultTitle: sprintf(__('%s (Copy)'), title),
		defaultSyncType:
			pattern.type === PATTERN_TYPES.theme
				? PATTERN_SYNC_TYPES.unsynced
				: pattern.vt_pattern_sync_status,
		categories: pattern.vt_pattern_category,
		onSuccess() {
			/* translators: %s: the title of what was copied. */
			registry
				.dispatch(noticesStore)
				.createSuccessNotice(sprintf(__('"%s" duplicated.'), title), { type: 'snackbar' });
			onSuccess();
		},
	};
}

/** The blocks of the edited pattern that each of its places may fill in its own way. */
export function OverridesPanel() {
	const registry = useRegistry();
	const names = useSelect((select) => {
		const { getClientIdsWithDescendants, getBlockAttributes } = select(blockEditorStore);
		const named = getClientIdsWithDescendants().flatMap((clientId) => {
			const { name, bindings = {} } = (getBlockAttributes(clientId)?.metadata ??
				{}) as EntityRecord;
			const isBound = Object.values<{ source?: string }>(bindings).some(
				({ source }) => source === PATTERN_OVERRIDES_BINDING_SOURCE,
			);
			return name && isBound ? [[clientId, name as string] as const] : [];
		});
		return Object.fromEntries(named);
	}, []);
	const entries = Object.entries(names);
	return (
		entries.length > 0 && (
			<PanelBody title={__('Overrides')}>
				{entries.map(([clientId, name]) => (
					<Button
						key={clientId}
						variant="secondary"
						onClick={() => registry.dispatch(blockEditorStore).selectBlock(clientId)}
					>
						{name}
					</Button>
				))}
			</PanelBody>
		)
	);
}
