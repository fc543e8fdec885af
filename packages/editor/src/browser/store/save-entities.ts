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

const saveAll =
	(entities: readonly DirtyEntity[]): Thunk<Promise<Results>> =>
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
			if (kind === 'postType' && name === NAVIGATION_POST_TYPE) {
				core.editEntityRecord(...record, { status: 'publish' }, { undoIgnore: true });
			}
			const isPost = kind === 'postType' && name === post.type && key === post.id;
			const isForReaders = () => hasReaders(getEditedEntityRecord(...record) || undefined);
			// It goes out with all that is on its way, or not at all.
			const isPress = isPost && isForReaders() && (isWaiting() || select.hasFilesOfPhone(post));
			if (isPress) void dispatch.savePost();
			if (!isPress && !(isPost && select.isPressed(post))) {
				return core.saveEditedEntityRecord(...record, {
					after: until(() => !isWaiting()),
					sparesOthers: true,
				});
			}
			// The publish button saves it: a second save could only contradict the first. Unless that is taken back.
			await until(() => select.getPendingSaves(post).length === 0);
			const isHeldBack =
				hasReaders(getEntityRecordEdits(...record)) ||
				(isForReaders() && select.hasFilesOfPhone(post));
			return getLastEntitySaveError(...record) || isHeldBack
				? undefined
				: ((await core.saveEditedEntityRecord(...record, { sparesOthers: true })) ??
						getRawEntityRecord(...record));
		}
		const saves = entities.filter((entity) => !isSetting(entity)).map(save);
		const settings = entities.filter(isSetting).flatMap(({ property }) => property ?? []);
		if (settings.length > 0) {
			saves.push(core.__experimentalSaveSpecifiedEntityEdits('root', 'site', undefined, settings));
		}
		return Promise.all(saves);
	};

/** Starts to save several records side by side; one notice tells how that went. */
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
		// Asked now, so that it is known when the saves are done.
		getHome();
		notices.removeNotice(NOTICE_ID);
		const entities = dirtyEntityRecords.filter(
			(entity) =>
				!entitiesToSkip.some((skipped) => IDENTITY.every((key) => skipped[key] === entity[key])),
		);
		close?.(entities);
		/** Why something was never sent. What the site has against a save is told with the post alone. */
		const getReasons = () =>
			entities
				.map(({ kind, name, key }) =>
					registry.select(coreStore).getLastEntitySaveError(kind, name, key),
				)
				.flatMap((error) => (error instanceof Error ? error.message : []));
		const saving = dispatch(saveAll(entities));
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
