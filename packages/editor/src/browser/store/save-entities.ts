import { store as blockEditorStore } from '@veltrane/block-editor/store';
import {
	type EntityRecord,
	type RecordKey,
	hasReaders,
	store as coreStore,
} from '@veltrane/core-data';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import type { Thunk } from '../../store/actions/thunk';
import { NAVIGATION_POST_TYPE } from '../../store/constants';
import { nextChange } from '../../store/next-change';

/**
 * A record with unsaved edits. Each changed setting of the site is listed on its own, with its name as the
 * `property`.
 */
export interface DirtyEntity {
	kind: string;
	name: string;
	key?: RecordKey;
	title?: string;
	property?: string;
}

/** The saved records, with undefined for each save that failed. */
type Results = readonly (EntityRecord | undefined)[];

export interface SaveEntitiesOptions {
	dirtyEntityRecords?: readonly DirtyEntity[];
	entitiesToSkip?: readonly DirtyEntity[];
	/** Called with the records that are going to be saved, before anything is sent. */
	close?: (entities: readonly DirtyEntity[]) => void;
	/** Called with the results when all saves have ended. What it returns is used in place of the results. */
	onSave?: (results: Results) => Results | Promise<Results>;
}

/**
 * The id of the notice about a save, whether it succeeded or failed. So the notice about the latest save
 * replaces the one before.
 */
const NOTICE_ID = 'site-editor-save-success';
const IDENTITY = ['kind', 'name', 'key', 'property'] as const;

const isSetting = ({ kind, name }: DirtyEntity) => kind === 'root' && name === 'site';

/** Saves the records. The errors of those that fail are added to `errors`. */
const saveAll =
	(entities: readonly DirtyEntity[], errors: unknown[]): Thunk<Promise<Results>> =>
	({ select, dispatch, registry }) => {
		const core = registry.dispatch(coreStore);
		const {
			getEditedEntityRecord,
			getEntityRecordEdits,
			getLastEntitySaveError,
			getRawEntityRecord,
		} = registry.select(coreStore);
		const post = select.getCurrentPost();
		const isWaiting = () => select.getPendingWork(post).length > 0;
		async function until(isTime: () => boolean): Promise<void> {
			while (!isTime()) await nextChange(registry);
		}
		async function save({ kind, name, key }: DirtyEntity): Promise<EntityRecord | undefined> {
			const record = [kind, name, key] as const;
			// The error has to be thrown, as the store only has that of the record's last save, which may be an
			// autosave by the time all records are saved.
			const options = { sparesOthers: true, throwOnError: true };
			if (kind === 'postType' && name === NAVIGATION_POST_TYPE) {
				core.editEntityRecord(...record, { status: 'publish' }, { undoIgnore: true });
			}
			const isPost = kind === 'postType' && name === post.type && key === post.id;
			const isForReaders = () => hasReaders(getEditedEntityRecord(...record) || undefined);
			// If readers would get the open post while an upload or other work on it isn't finished,
			// `savePost` saves it: that waits for the work, and fails if a file is missing.
			const isPress = isPost && isForReaders() && (isWaiting() || select.hasFilesOfPhone(post));
			if (isPress) void dispatch.savePost();
			if (!isPress && !(isPost && select.isPressed(post))) {
				const after = until(() => !isWaiting());
				return core.saveEditedEntityRecord(...record, { ...options, after });
			}
			// The publish button, or `savePost` above, is saving the post already, and a second save could
			// contradict that one. So this waits until the other save has ended, and then saves what is left
			// of the edits: all of them, if the other was cancelled.
			await until(() => select.getPendingSaves(post).length === 0);
			const isHeldBack =
				hasReaders(getEntityRecordEdits(...record)) ||
				(isForReaders() && select.hasFilesOfPhone(post));
			const error = getLastEntitySaveError(...record);
			if (error) throw error;
			if (isHeldBack) return undefined;
			const saved = await core.saveEditedEntityRecord(...record, options);
			return saved ?? getRawEntityRecord(...record);
		}
		const saves = entities
			.filter((entity) => !isSetting(entity))
			.map((entity) => save(entity).catch((error: unknown) => void errors.push(error)));
		const settings = entities.filter(isSetting).flatMap(({ property }) => property ?? []);
		if (settings.length > 0) {
			saves.push(core.__experimentalSaveSpecifiedEntityEdits('root', 'site', undefined, settings));
		}
		return Promise.all(saves);
	};

/** Saves several records side by side. One notice tells the user whether all of them were saved. */
export const saveDirtyEntities =
	({
		onSave,
		dirtyEntityRecords = [],
		entitiesToSkip = [],
		close,
	}: SaveEntitiesOptions = {}): Thunk =>
	({ dispatch, registry }) => {
		const notices = registry.dispatch(noticesStore);
		const getHome = (): string | undefined =>
			registry.select(coreStore).getEntityRecord('root', '__unstableBase', undefined)?.home;
		// The address of the site is loaded now, so that it is there when the notice needs it.
		getHome();
		notices.removeNotice(NOTICE_ID);
		const entities = dirtyEntityRecords.filter(
			(entity) =>
				!entitiesToSkip.some((skipped) => IDENTITY.every((key) => skipped[key] === entity[key])),
		);
		close?.(entities);
		const errors: unknown[] = [];
		/**
		 * Returns why the editor itself has refused to send some of the records. Error messages from the site
		 * are shown for the open post only.
		 */
		const getReasons = () =>
			errors.flatMap((error) => (error instanceof Error ? error.message : []));
		const saving = dispatch(saveAll(entities, errors));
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
					: notices.createErrorNotice([__('Saving failed.'), ...getReasons()].join(' '), {
							id: NOTICE_ID,
						}),
			)
			.catch((error) =>
				notices.createErrorNotice(`${__('Saving failed.')} ${error}`, { id: NOTICE_ID }),
			);
	};
