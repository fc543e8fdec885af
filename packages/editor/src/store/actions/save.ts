import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { createClientId } from '@veltrane/blocks';
import {
	type EntityRecord,
	NewsError,
	type PrivateDispatch,
	type PrivateSelect,
	hasReaders,
	isAllKept,
	store as coreStore,
} from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { applyFilters } from '@veltrane/hooks';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { unlock } from '../../lock-unlock';
import { AUTOSAVE_POST_NOTICE_ID, TRASH_POST_NOTICE_ID } from '../constants';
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

/** A post as the site has it now. By the time the site answers, the open post may be another. */
export const reread = (registry: Registry, post: EntityRecord): EntityRecord =>
	registry.select(coreStore).getRawEntityRecord('postType', post.type, post.id) || post;

export const moveSave = (save: Save, stage: Save['stage']): Action => ({
	type: 'UPDATE_SAVE',
	save: { ...save, stage },
});

/**
 * Takes a save on: from now on the page shows it. Notes who is to read the post, as what is chosen while the save
 * waits is for the next one.
 */
const beginSave =
	(post: EntityRecord, options: SaveOptions): Thunk<Save> =>
	({ dispatch, registry }) => {
		const record = ['postType', post.type, post.id] as const;
		// Asked for now: its words tell of the save, which doesn't wait for them.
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
			// Whoever has chosen a status publishes by any save as by the button.
			status: options.status || (options.isAutosave ? undefined : chosen),
			chosen,
			stage: 'waiting',
			...prepareSave(...record),
		};
		dispatch<Action>({ type: 'UPDATE_SAVE', save });
		return save;
	};

/** Resolves once a save may be sent: to false if it was taken back before, or failed. */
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

/** Ends a save, also one that was never sent. */
export const endSave =
	(save: Save, stage: 'failed' | 'ended' = 'ended'): Thunk =>
	({ dispatch, registry }) => {
		const { post, status, chosen } = save;
		const record = ['postType', post.type, post.id] as const;
		const core = registry.select(coreStore);
		if (status && core.getEntityRecordEdits(...record)?.status === status) {
			// What the site didn't take would go out with the next save, which need not be meant to publish.
			const edits = { status: chosen };
			registry.dispatch(coreStore).editEntityRecord(...record, edits, { undoIgnore: true });
		}
		dispatch(moveSave(save, stage));
	};

/** Ends a save that came to nothing, and says so. The site may have published the post by one before, unheard. */
export const failSave =
	(save: Save, told?: ServerError): Thunk =>
	({ select, dispatch, registry }) => {
		const { isAutosave } = save.options;
		dispatch(endSave(save, isAutosave ? 'ended' : 'failed'));
		const post = reread(registry, save.post);
		// The block that shows it may be far off the screen.
		const missing = select.hasFilesOfPhone(post) && __('A file is not on your site yet.');
		const error = told ?? { message: missing || undefined };
		const { isRecordInDoubt } = unlock<PrivateSelect>(registry.select(coreStore));
		const isInDoubt = isRecordInDoubt('postType', post.type, post.id);
		const edits = { status: save.status };
		const notice = getNotificationArgumentsForSaveFail({ post, edits, error, isInDoubt });
		if (notice) {
			const [message, settings] = notice;
			// Others go with the next autosave that works.
			const own = isAutosave && !(told instanceof NewsError) && { id: AUTOSAVE_POST_NOTICE_ID };
			registry.dispatch(noticesStore).createErrorNotice(message, { ...settings, ...own });
		}
	};

/** Sends a post. Resolves to whether the site took it, and tells the user when not. */
const send =
	(save: Save): Thunk<Promise<boolean>> =>
	async ({ dispatch, registry }) => {
		const { post, options, isForDraft, news, getEdits } = save;
		const { type, id } = post;
		const { editEntityRecord, saveEntityRecord } = registry.dispatch(coreStore);
		// With nothing to keep, an autosave only hears what became of a press without an answer.
		const isQuestion =
			options.isAutosave && !options.isPreview && Object.keys(getEdits()).length === 0;
		let wanted: EntityRecord | undefined;
		let error: ServerError | undefined;
		try {
			const shown = registry.select(coreStore).getEditedEntityRecord('postType', type, id) || post;
			// What nobody wrote on here may have been written on elsewhere.
			const isWrittenOn = 'content' in getEdits();
			const content = isWrittenOn ? writePost(shown) : shown.content;
			if (isWrittenOn && !options.isAutosave) {
				editEntityRecord('postType', type, id, { content }, { undoIgnore: true });
			}
			const { title, excerpt, meta } = shown;
			wanted =
				options.isAutosave && !isQuestion
					? // Left out, what was taken back would stay as an earlier autosave has it.
						{ id, title, excerpt, meta, ...getEdits(), content }
					: { id, ...getEdits() };
			// The store knows of the record's last save, which may be another one by then.
			const settings = { ...options, isForDraft, news, sparesOthers: true, throwOnError: true };
			await saveEntityRecord('postType', type, wanted, settings);
			await applyFilters('editor.__unstableSavePost', Promise.resolve(), options);
		} catch (reason) {
			error = reason ?? {};
		}
		registry.dispatch(noticesStore).removeNotice(AUTOSAVE_POST_NOTICE_ID);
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

/** Saves the post through the site, and tells how that went. During another save it waits for its turn. */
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
			// It publishes nothing, but may have heard who did: a press without an answer, or somebody elsewhere.
			const post = reread(registry, before);
			const isNews = !hasReaders(before) && hasReaders(post);
			const { status, wanted } = failed ?? {};
			if (isNews && status && wanted && isAllKept(post, wanted)) {
				await dispatch(tellOfSuccess(before));
			} else if (isNews && isSaved && save.isForDraft) {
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

/** Saves what a preview has to show, and gives the preview's address. */
export function saveForPreview({ forceIsAutosaveable = false }: PreviewOptions = {}): Thunk<
	Promise<string | undefined>
> {
	return async ({ select, dispatch }) => {
		if ((forceIsAutosaveable || select.isEditedPostAutosaveable()) && !select.isPostLocked()) {
			const statuses = [select.getCurrentPost().status, select.getEditedPostAttribute('status')];
			// To look at a post takes it from nobody who reads it, though "Draft" was chosen for it.
			if (statuses.every((status) => ['draft', 'auto-draft'].includes(status))) {
				await dispatch.savePost({ isPreview: true });
			} else {
				await dispatch.autosave({ isPreview: true });
			}
		}
		return select.getEditedPostPreviewLink();
	};
}

/** Moves the post to the site's trash, with what wasn't saved of it yet. */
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
