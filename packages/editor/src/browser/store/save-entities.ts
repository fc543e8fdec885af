import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { type EntityRecord, type RecordKey, store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import type { Thunk } from '../../store/actions/thunk';
import { NAVIGATION_POST_TYPE } from '../../store/constants';
import { nextChange } from '../../store/next-change';

/** A record with edits that weren't saved; of the site, one setting. */
export interface DirtyEntity {
	kind: string;
	name: string;
	key?: RecordKey;
	title?: string;
	property?: string;
}

/** A save that failed gives no record. */
type Results = readonly (EntityRecord | undefined)[];

export interface SaveEntitiesOptions {
	dirtyEntityRecords?: readonly DirtyEntity[];
	entitiesToSkip?: readonly DirtyEntity[];
	/** Hears what is going to be saved, before anything is sent. */
	close?: (entities: readonly DirtyEntity[]) => void;
	/** Gets the results when all are there; what it returns counts in their place. */
	onSave?: (results: Results) => Results | Promise<Results>;
}

/** Of success and failure: the last save has the word. */
const NOTICE_ID = 'site-editor-save-success';
const IDENTITY = ['kind', 'name', 'key', 'property'] as const;

const isSetting = ({ kind, name }: DirtyEntity) => kind === 'root' && name === 'site';

function saveAll(
	registry: Registry,
	entities: readonly DirtyEntity[],
	after?: Promise<void>,
): Promise<Results> {
	const core = registry.dispatch(coreStore);
	const saves = entities
		.filter((entity) => !isSetting(entity))
		.map(({ kind, name, key }) => {
			if (kind === 'postType' && name === NAVIGATION_POST_TYPE) {
				core.editEntityRecord(kind, name, key, { status: 'publish' }, { undoIgnore: true });
			}
			return core.saveEditedEntityRecord(kind, name, key, { after });
		});
	const settings = entities.filter(isSetting).flatMap(({ property }) => property ?? []);
	if (settings.length > 0) {
		saves.push(core.__experimentalSaveSpecifiedEntityEdits('root', 'site', undefined, settings));
	}
	return Promise.all(saves);
}

/** Starts to save several records side by side; one notice tells how that went. */
export const saveDirtyEntities =
	({
		onSave,
		dirtyEntityRecords = [],
		entitiesToSkip = [],
		close,
	}: SaveEntitiesOptions = {}): Thunk =>
	({ select, registry }) => {
		const notices = registry.dispatch(noticesStore);
		const getHome = (): string | undefined =>
			registry.select(coreStore).getEntityRecord('root', '__unstableBase', undefined)?.home;
		// Asked now, so that it is known when the saves are done.
		getHome();
		notices.removeNotice(NOTICE_ID);
		const entities = dirtyEntityRecords.filter(
			(entity) =>
				!entitiesToSkip.some((skipped) => IDENTITY.every((key) => skipped[key] === entity[key])),
		);
		close?.(entities);
		async function completePost(): Promise<void> {
			while (select.hasPendingWork()) await nextChange(registry);
		}
		// Unless anything is on its way, the saves begin at once: whoever closes the panel goes on after them.
		const saving = saveAll(
			registry,
			entities,
			select.hasPendingWork() ? completePost() : undefined,
		);
		registry.dispatch(blockEditorStore).__unstableMarkLastChangeAsPersistent();

		saving
			.then((results) => (onSave ? onSave(results) : results))
			.then((results) =>
				results.every(Boolean)
					? notices.createSuccessNotice(__('Site updated.'), {
							type: 'snackbar',
							id: NOTICE_ID,
							actions: [{ label: __('View site'), url: getHome() ?? '/' }],
						})
					: notices.createErrorNotice(__('Saving failed.'), { id: NOTICE_ID }),
			)
			.catch((error) =>
				notices.createErrorNotice(`${__('Saving failed.')} ${error}`, { id: NOTICE_ID }),
			);
	};
