import { store as blockEditorStore } from '@veltrane/block-editor/store';
import {
	type EntityRecord,
	type PrivateDispatch,
	type PrivateSelect,
	hasReaders,
	store as coreStore,
} from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { applyFilters } from '@veltrane/hooks';
import { store as noticesStore } from '@veltrane/notices';
import { unlock } from '../../lock-unlock';
import { AUTOSAVE_POST_NOTICE_ID, SAVE_POST_NOTICE_ID, TRASH_POST_NOTICE_ID } from '../constants';
import { nextChange } from '../next-change';
import type { Action, SaveOptions } from '../state';
import {
	type ServerError,
	getNotificationArgumentsForMissingDate,
	getNotificationArgumentsForSaveFail,
	getNotificationArgumentsForSaveSuccess,
	getNotificationArgumentsForTrashFail,
} from '../save-notices';
import { writePost } from '../selectors/post';
import type { Thunk } from './thunk';

/** A post that somebody wants saved, as it was when they asked. */
interface Order extends ReturnType<PrivateDispatch['prepareSave']> {
	post: EntityRecord;
	options: SaveOptions;
	/** The status that was chosen before. */
	chosen?: string;
}

const show = (registry: Registry, post: EntityRecord): EntityRecord =>
	registry.select(coreStore).getEditedEntityRecord('postType', post.type, post.id) || post;

/**
 * Takes a save on: from now on the page shows it, and its options name it. Notes who is to read the post, as
 * what is chosen while the save waits is for the next one.
 */
const order =
	(current: EntityRecord, { ...options }: SaveOptions): Thunk<Order> =>
	({ dispatch, registry }) => {
		const post = show(registry, current);
		const record = ['postType', post.type, post.id] as const;
		// Asked for now: its words tell of the save, which doesn't wait for them.
		registry.select(coreStore).getPostType(post.type);
		const { editEntityRecord, prepareSave } = unlock<PrivateDispatch>(registry.dispatch(coreStore));
		const chosen = registry.select(coreStore).getEntityRecordEdits(...record)?.status;
		if (options.status) {
			editEntityRecord(...record, { status: options.status }, { undoIgnore: true });
		} else if (!options.isAutosave) {
			// Whoever has chosen a status publishes by any save as by the button.
			options.status = chosen;
		}
		const { type, id } = post;
		dispatch<Action>({ type: 'REQUEST_POST_UPDATE_START', post: { type, id }, options });
		return { post, options, chosen, ...prepareSave(...record) };
	};

/** Resolves once a save may be sent: to false if it was taken back before. */
const takeTurn =
	({ post, options, getEdits }: Order): Thunk<Promise<boolean>> =>
	async ({ select, dispatch, registry }) => {
		const isForReaders = () => hasReaders({ ...reread(registry, post), ...getEdits() });
		const isComplete = () =>
			options.isAutosave ||
			select.getPendingWork(post).every(({ isUpload }) => isUpload && !isForReaders());
		const isWanted = () => select.getPendingSaves(post).some((save) => save.options === options);
		while (isWanted() && (select.isSaveSent(post) || !isComplete())) {
			await nextChange(registry);
		}
		dispatch<Action>({ type: 'REQUEST_POST_UPDATE_SEND', options });
		return isWanted();
	};

/** Ends a save, also one that was never sent. */
const finish =
	({ post: { type, id }, options, chosen }: Order): Thunk =>
	({ dispatch, registry }) => {
		const { getEntityRecordEdits } = registry.select(coreStore);
		if (options.status && getEntityRecordEdits('postType', type, id)?.status === options.status) {
			// What the site didn't take would go out with the next save, which need not be meant to publish.
			const edits = { status: chosen };
			registry
				.dispatch(coreStore)
				.editEntityRecord('postType', type, id, edits, { undoIgnore: true });
		}
		dispatch<Action>({ type: 'REQUEST_POST_UPDATE_FINISH', options });
	};

/** The words for a save that came to nothing. The site may have published the post by one before, unheard. */
export function describeFailure(
	registry: Registry,
	post: EntityRecord,
	edits: EntityRecord,
	error: ServerError = {},
): ReturnType<typeof getNotificationArgumentsForSaveFail> {
	const { isRecordInDoubt } = unlock<PrivateSelect>(registry.select(coreStore));
	const isInDoubt = isRecordInDoubt('postType', post.type, post.id);
	return getNotificationArgumentsForSaveFail({ post, edits, error, isInDoubt });
}

/** Sends a post. Resolves to whether the site took it, and tells the user when not. */
const send =
	(asked: Order): Thunk<Promise<boolean>> =>
	async ({ dispatch, registry }) => {
		const { post: before, options, getEdits } = asked;
		const { type, id } = before;
		const { editEntityRecord, saveEntityRecord } = registry.dispatch(coreStore);
		const post = reread(registry, before);
		// With nothing to keep, an autosave only hears what became of a press without an answer.
		const isQuestion =
			options.isAutosave && !options.isPreview && Object.keys(getEdits()).length === 0;
		let edits: EntityRecord = {};
		let error: ServerError | undefined;
		try {
			const shown = show(registry, before);
			// What nobody wrote on here may have been written on elsewhere.
			const isWrittenOn = 'content' in getEdits();
			const content = isWrittenOn ? writePost(shown) : shown.content;
			if (isWrittenOn && !options.isAutosave) {
				editEntityRecord('postType', type, id, { content }, { undoIgnore: true });
			}
			const { title, excerpt, meta } = shown;
			edits =
				options.isAutosave && !isQuestion
					? // Left out, what was taken back would stay as an earlier autosave has it.
						{ id, title, excerpt, meta, ...getEdits(), content }
					: { id, ...getEdits() };
			// The store knows of the record's last save, which may be another one by then.
			const settings = { ...options, isForDraft: asked.isForDraft, throwOnError: true };
			await saveEntityRecord('postType', type, edits, settings);
			await applyFilters('editor.__unstableSavePost', Promise.resolve(), options);
		} catch (reason) {
			error = reason ?? {};
		}
		dispatch(finish(asked));
		// An autosave publishes nothing, whatever is chosen.
		const changes = options.isAutosave ? {} : edits;
		const notice = error && !isQuestion ? describeFailure(registry, post, changes, error) : null;
		const notices = registry.dispatch(noticesStore);
		notices.removeNotice(AUTOSAVE_POST_NOTICE_ID);
		if (notice) {
			const [message, settings] = notice;
			const own = options.isAutosave && { id: AUTOSAVE_POST_NOTICE_ID };
			notices.createErrorNotice(message, { ...settings, ...own });
		}
		return !error;
	};

/** A post as the site has it now. By the time the site answers, the open post may be another. */
export const reread = (registry: Registry, post: EntityRecord): EntityRecord =>
	registry.select(coreStore).getRawEntityRecord('postType', post.type, post.id) || post;

/** Whether a save has failed after the press of which nobody knows: that what it had is published would be untrue. */
const hasFailedSince = (registry: Registry): boolean =>
	registry
		.select(noticesStore)
		.getNotices()
		.some(
			({ id, status, explicitDismiss }) =>
				id === SAVE_POST_NOTICE_ID && status === 'error' && !explicitDismiss,
		);

/** Takes the words about failed saves away that aren't true any more once somebody has saved the post. */
export function forgetFailedSave(registry: Registry, post: EntityRecord): void {
	registry
		.select(noticesStore)
		.getNotices()
		.filter(({ id }) => [SAVE_POST_NOTICE_ID, AUTOSAVE_POST_NOTICE_ID].includes(id))
		.filter(
			({ status, explicitDismiss }) => status === 'error' && (!explicitDismiss || hasReaders(post)),
		)
		.forEach(({ id }) => registry.dispatch(noticesStore).removeNotice(id));
}

async function tellOfSuccess(registry: Registry, previousPost: EntityRecord): Promise<void> {
	const core = registry.select(coreStore);
	const post = reread(registry, previousPost);
	const record = ['postType', post.type, post.id] as const;
	const postType = await registry
		.resolveSelect(coreStore)
		.getPostType(post.type)
		.catch(() => undefined);
	const isLastWord = reread(registry, post) === post && !core.getLastEntitySaveError(...record);
	const notice = getNotificationArgumentsForSaveSuccess({ previousPost, post, postType });
	if (isLastWord) {
		registry.dispatch(noticesStore).createSuccessNotice(...notice);
	}
}

/** Saves the post through the site, and tells how that went. During another save it waits for its turn. */
export function savePost(options: SaveOptions = {}): Thunk<Promise<void>> {
	return async ({ select, dispatch, registry }) => {
		const isBusy = select.isSavingPost();
		if (isBusy ? options.isAutosave && select.isSaveSent() : !select.isEditedPostSaveable()) {
			return;
		}
		const asked = dispatch(order(select.getCurrentPost(), options));
		const isWanted = await dispatch(takeTurn(asked));
		if (!isWanted || (isBusy && Object.keys(asked.getEdits()).length === 0)) {
			dispatch(finish(asked));
			return;
		}
		const before = reread(registry, asked.post);
		const isSaved = await dispatch(send(asked));
		if (options.isAutosave) {
			// It publishes nothing, but may have heard that a press without an answer did.
			const isNews = !hasReaders(before) && hasReaders(reread(registry, before));
			if (isNews && select.getPendingSaves(before).length === 0 && !hasFailedSince(registry)) {
				await tellOfSuccess(registry, before);
			}
			return;
		}
		if (!isSaved) {
			return;
		}
		registry.dispatch(blockEditorStore).__unstableMarkLastChangeAsPersistent();
		if (asked.isHalfScheduled) {
			const notice = getNotificationArgumentsForMissingDate();
			registry.dispatch(noticesStore).createErrorNotice(...notice);
		} else {
			await tellOfSuccess(registry, before);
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
			if (!canSave || (await dispatch(send(dispatch(order(post, {})))))) {
				await tellOfSuccess(registry, post);
			}
		} catch (error) {
			notices.createErrorNotice(
				...getNotificationArgumentsForTrashFail({ error: (error ?? {}) as object }),
			);
		}
		dispatch<Action>({ type: 'REQUEST_POST_DELETE_FINISH' });
	};
}
