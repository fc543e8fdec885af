import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { createClientId } from '@veltrane/blocks';
import {
	type EntityRecord,
	type PrivateDispatch,
	type PrivateSelect,
	RemoteChangeError,
	hasReaders,
	isAllKept,
	store as coreStore,
} from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { applyFilters } from '@veltrane/hooks';
import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { unlock } from '../../lock-unlock';
import {
	AUTOSAVE_NOTICE_ID,
	AUTOSAVE_POST_NOTICE_ID,
	SAVE_POST_NOTICE_ID,
	TRASH_POST_NOTICE_ID,
} from '../constants';
import { nextChange } from '../next-change';
import type { Action, Save, SaveOptions } from '../state';
import {
	type ServerError,
	getNotificationArgumentsForMissingDate,
	getNotificationArgumentsForNewReaders,
	getNotificationArgumentsForSaveFail,
	getNotificationArgumentsForSaveSuccess,
	getNotificationArgumentsForTrashFail,
} from '../save-notices';
import { writePost } from '../selectors/post';
import type { Thunk } from './thunk';

/**
 * Returns a post as the site has stored it by now. This need not be the open post, as the user can open
 * another one during a request.
 */
export const reread = (registry: Registry, post: EntityRecord): EntityRecord =>
	registry.select(coreStore).getRawEntityRecord('postType', post.type, post.id) || post;

export const moveSave = (save: Save, stage: Save['stage']): Action => ({
	type: 'UPDATE_SAVE',
	save: { ...save, stage },
});

/**
 * Adds a save to the store, so that the page shows it. The post's status, date and password are noted now. If
 * the user changes them while the save waits, the next save sends the new ones.
 */
const beginSave =
	(post: EntityRecord, options: SaveOptions): Thunk<Save> =>
	({ select, dispatch, registry }) => {
		const record = ['postType', post.type, post.id] as const;
		// The post type is loaded now, as the notice about the save needs its labels. The save itself doesn't
		// wait for them.
		registry.select(coreStore).getPostType(post.type);
		const { editEntityRecord, prepareSave } = unlock<PrivateDispatch>(registry.dispatch(coreStore));
		const chosen = registry.select(coreStore).getEntityRecordEdits(...record)?.status;
		if (options.status) {
			editEntityRecord(...record, { status: options.status }, { undoIgnore: true });
		}
		const save: Save = {
			id: createClientId(),
			post,
			options,
			// If the user has chosen another status, any save except an autosave sets it, just like the
			// publish button.
			status: options.status || (options.isAutosave ? undefined : chosen),
			chosen,
			stage: 'waiting',
			...prepareSave(...record),
		};
		dispatch<Action>({ type: 'UPDATE_SAVE', save });
		// What was said of a failed save would look like the result of this one.
		if (!options.isAutosave && select.getFailedSave(post)) {
			registry.dispatch(noticesStore).removeNotice(SAVE_POST_NOTICE_ID);
		}
		return save;
	};

/** Waits until a save may be sent. Resolves to false if the save was cancelled or has failed before that. */
const takeTurn =
	(save: Save): Thunk<Promise<boolean>> =>
	async ({ select, dispatch, registry }) => {
		const { id, post, options, getEdits } = save;
		const isForReaders = () => hasReaders({ ...reread(registry, post), ...getEdits() });
		const isComplete = () =>
			options.isAutosave ||
			select.getPendingWork(post).every(({ isUpload }) => isUpload && !isForReaders());
		while (select.isSaveSent(post) || !isComplete()) {
			await nextChange(registry);
			if (!select.getPendingSaves(post).some((each) => each.id === id)) {
				return false;
			}
		}
		if (!options.isAutosave && isForReaders() && select.hasFilesOfPhone(post)) {
			dispatch(failSave(save));
			return false;
		}
		dispatch(moveSave(save, 'sent'));
		return true;
	};

/** Ends a save, even if it was never sent. */
export const endSave =
	(save: Save, stage: 'failed' | 'ended' = 'ended'): Thunk =>
	({ dispatch, registry }) => {
		const { post, status, chosen } = save;
		const record = ['postType', post.type, post.id] as const;
		const core = registry.select(coreStore);
		if (status && core.getEntityRecordEdits(...record)?.status === status) {
			// The status wasn't saved, so the one that was chosen before comes back. Otherwise the next save
			// would send it, even if that save isn't meant to publish the post.
			const edits = { status: chosen };
			registry.dispatch(coreStore).editEntityRecord(...record, edits, { undoIgnore: true });
		}
		dispatch(moveSave(save, stage));
	};

/**
 * Ends a save that has failed, and tells the user. If a save got no answer, the site may still have published
 * the post, and the notice says so.
 */
export const failSave =
	(save: Save, told?: ServerError): Thunk =>
	({ select, dispatch, registry }) => {
		const { isAutosave } = save.options;
		dispatch(endSave(save, isAutosave ? 'ended' : 'failed'));
		const post = reread(registry, save.post);
		// The notice names a missing file as the reason, since the block that shows the file may be far off
		// the screen.
		const missing = select.hasFilesOfPhone(post) && __('A file is not on your site yet.');
		const error = told ?? { message: missing || undefined };
		const isOpen = select.isPostOpen(post);
		const record = ['postType', post.type, post.id] as const;
		const { markRemoteChanges } = unlock<PrivateDispatch>(registry.dispatch(coreStore));
		const { isRecordInDoubt } = unlock<PrivateSelect>(registry.select(coreStore));
		const isInDoubt = isRecordInDoubt(...record);
		const edits = { status: save.status };
		const notice = getNotificationArgumentsForSaveFail({ post, edits, error, isInDoubt });
		if (notice) {
			const [message, settings] = notice;
			// A notice about a failed autosave is removed by the next autosave that works. But a notice about
			// changes from elsewhere stays until the user saves the post.
			const own = isAutosave &&
				!(told instanceof RemoteChangeError) && { id: AUTOSAVE_POST_NOTICE_ID };
			const { title } = registry.select(coreStore).getEditedEntityRecord(...record) || post;
			const text = isOpen
				? message
				: `${decodeEntities(title ?? '') || __('(no title)')}: ${message}`;
			registry.dispatch(noticesStore).createErrorNotice(text, { ...settings, ...own });
		}
		// Who has left the post is told again there what its next save would replace.
		if (!isOpen) markRemoteChanges(...record, false);
	};

/** Sends a post to the site. Resolves to whether the site has stored it. If not, a notice tells the user. */
const send =
	(save: Save): Thunk<Promise<boolean>> =>
	async ({ select, dispatch, registry }) => {
		const { post, options, isForDraft, remoteChanges, getEdits } = save;
		const { type, id } = post;
		const { editEntityRecord, saveEntityRecord } = registry.dispatch(coreStore);
		// An autosave without edits stores nothing. It only asks the site what became of an earlier save
		// without an answer.
		const isQuestion =
			options.isAutosave && !options.isPreview && Object.keys(getEdits()).length === 0;
		let wanted: EntityRecord | undefined;
		let error: ServerError | undefined;
		try {
			const shown = registry.select(coreStore).getEditedEntityRecord('postType', type, id) || post;
			// If the content wasn't edited here, it stays exactly as the site has sent it. So it isn't taken
			// for a change, which could replace what was written elsewhere.
			const isWrittenOn = 'content' in getEdits();
			const content = isWrittenOn ? writePost(shown) : shown.content;
			if (isWrittenOn && !options.isAutosave) {
				editEntityRecord('postType', type, id, { content }, { undoIgnore: true });
			}
			const { title, excerpt, meta } = shown;
			wanted =
				options.isAutosave && !isQuestion
					? // A text that was left out would stay on the site as it was in an earlier autosave.
						{ id, title, excerpt, meta, ...getEdits(), content }
					: { id, ...getEdits() };
			// The error has to be thrown, as the store only has the error of the record's last save, which
			// may be another one by then.
			const settings = {
				...options,
				isForDraft,
				remoteChanges,
				sparesOthers: true,
				keepsBlocks: () => select.hasUploads(post),
				throwOnError: true,
			};
			await saveEntityRecord('postType', type, wanted, settings);
			await applyFilters('editor.__unstableSavePost', Promise.resolve(), options);
		} catch (reason) {
			error = reason ?? {};
		}
		const { removeNotice } = registry.dispatch(noticesStore);
		removeNotice(AUTOSAVE_POST_NOTICE_ID);
		// The text on the site is the latest now.
		if (!error && wanted && 'content' in wanted) removeNotice(AUTOSAVE_NOTICE_ID);
		dispatch(error && !isQuestion ? failSave({ ...save, wanted }, error) : endSave(save));
		return !error;
	};

const tellOfSuccess =
	(previousPost: EntityRecord): Thunk<Promise<void>> =>
	async ({ select, dispatch, registry }) => {
		const core = registry.select(coreStore);
		const post = reread(registry, previousPost);
		const failed = select.getFailedSave(post);
		const record = ['postType', post.type, post.id] as const;
		const postType = await registry
			.resolveSelect(coreStore)
			.getPostType(post.type)
			.catch(() => undefined);
		const isLastWord =
			reread(registry, post) === post &&
			select.getFailedSave(post) === failed &&
			!core.getLastEntitySaveError(...record);
		const notice = getNotificationArgumentsForSaveSuccess({ previousPost, post, postType });
		if (isLastWord) {
			if (failed) dispatch(moveSave(failed, 'ended'));
			registry.dispatch(noticesStore).createSuccessNotice(...notice);
		}
	};

/**
 * Saves the post on the site, and tells the user about the result. If another save is running, this one waits
 * for it.
 */
export function savePost(options: SaveOptions = {}): Thunk<Promise<void>> {
	return async ({ select, dispatch, registry }) => {
		const isBusy = select.isSavingPost();
		if (isBusy ? options.isAutosave && select.isSaveSent() : !select.isEditedPostSaveable()) {
			return;
		}
		const save = dispatch(beginSave(select.getCurrentPost(), options));
		if (!(await dispatch(takeTurn(save)))) {
			return;
		}
		if (isBusy && Object.keys(save.getEdits()).length === 0) {
			dispatch(endSave(save));
			return;
		}
		const before = reread(registry, save.post);
		const failed = select.getFailedSave(before);
		const isSaved = await dispatch(send(save));
		if (options.isAutosave) {
			// An autosave publishes nothing, but it may find out that the post was published: by an earlier
			// save that got no answer, or by somebody elsewhere.
			const post = reread(registry, before);
			const isNewlyPublished = !hasReaders(before) && hasReaders(post);
			const { status, wanted } = failed ?? {};
			if (isNewlyPublished && status && wanted && isAllKept(post, wanted)) {
				await dispatch(tellOfSuccess(before));
			} else if (isNewlyPublished && isSaved && save.isForDraft) {
				const notice = getNotificationArgumentsForNewReaders();
				registry.dispatch(noticesStore).createWarningNotice(...notice);
			}
			return;
		}
		if (!isSaved) {
			return;
		}
		registry.dispatch(blockEditorStore).__unstableMarkLastChangeAsPersistent();
		if (save.isHalfScheduled) {
			dispatch(moveSave(save, 'failed'));
			const notice = getNotificationArgumentsForMissingDate();
			registry.dispatch(noticesStore).createErrorNotice(...notice);
		} else {
			await dispatch(tellOfSuccess(before));
		}
	};
}

export interface PreviewOptions {
	forceIsAutosaveable?: boolean;
}

/** Saves what a preview has to show. Resolves to the address of the preview. */
export function saveForPreview({ forceIsAutosaveable = false }: PreviewOptions = {}): Thunk<
	Promise<string | undefined>
> {
	return async ({ select, dispatch }) => {
		if ((forceIsAutosaveable || select.isEditedPostAutosaveable()) && !select.isPostLocked()) {
			const statuses = [select.getCurrentPost().status, select.getEditedPostAttribute('status')];
			// Only a post that is a draft and stays one is saved itself. Any other post gets an autosave,
			// since a preview must not take a published post from its readers, even if the user has chosen
			// "Draft" for it.
			if (statuses.every((status) => ['draft', 'auto-draft'].includes(status))) {
				await dispatch.savePost({ isPreview: true });
			} else {
				await dispatch.autosave({ isPreview: true });
			}
		}
		return select.getEditedPostPreviewLink();
	};
}

/** Moves the post to the site's trash, and then saves the edits that weren't saved yet. */
export function trashPost(): Thunk<Promise<void>> {
	return async ({ select, dispatch, registry }) => {
		const post = select.getCurrentPost();
		const notices = registry.dispatch(noticesStore);
		notices.removeNotice(TRASH_POST_NOTICE_ID);
		dispatch<Action>({ type: 'REQUEST_POST_DELETE_START' });
		try {
			await dispatch.moveToTrash(post);
			const { type, id } = select.getCurrentPost();
			const canSave = type === post.type && id === post.id && select.isEditedPostSaveable();
			if (!canSave || (await dispatch(send(dispatch(beginSave(post, {})))))) {
				await dispatch(tellOfSuccess(post));
			}
		} catch (error) {
			notices.createErrorNotice(
				...getNotificationArgumentsForTrashFail({ error: (error ?? {}) as object }),
			);
		}
		dispatch<Action>({ type: 'REQUEST_POST_DELETE_FINISH' });
	};
}
