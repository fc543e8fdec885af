import { store as blockEditorStore } from '@veltrane/block-editor/store';
import {
	type EntityRecord,
	type PrivateDispatch,
	encodeRecordKey,
	store as coreStore,
} from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { apiFetch } from '@veltrane/fetch';
import { applyFilters } from '@veltrane/hooks';
import { store as noticesStore } from '@veltrane/notices';
import { unlock } from '../../lock-unlock';
import { SAVE_POST_NOTICE_ID, STORE_NAME, TRASH_POST_NOTICE_ID } from '../constants';
import { hasPendingWork, whenWorkHasEnded } from '../pending-work';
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
}

const show = (registry: Registry, post: EntityRecord): EntityRecord =>
	registry.select(coreStore).getEditedEntityRecord('postType', post.type, post.id) || post;

/** Notes who is to read the post: what is chosen while the save waits is for the next one. */
function order(registry: Registry, current: EntityRecord, { status }: SaveOptions): Order {
	const post = show(registry, current);
	const record = ['postType', post.type, post.id] as const;
	// Asked for now: its words tell of the save, which doesn't wait for them.
	registry.select(coreStore).getPostType(post.type);
	const { editEntityRecord, prepareSave } = unlock<PrivateDispatch>(registry.dispatch(coreStore));
	if (status) {
		editEntityRecord(...record, { status }, { undoIgnore: true });
	}
	return { post, ...prepareSave(...record) };
}

/** Sends a post. Resolves to whether the site took it, and tells the user when not. */
function send({ post: asked, getEdits }: Order, options: SaveOptions): Thunk<Promise<boolean>> {
	return async ({ dispatch, registry }) => {
		const { type, id, status } = asked;
		const { editEntityRecord, saveEntityRecord } = registry.dispatch(coreStore);
		const edit = (edits: EntityRecord) =>
			editEntityRecord('postType', type, id, edits, { undoIgnore: true });
		const { getEntityRecordEdits } = registry.select(coreStore);
		let post = asked;
		let edits: EntityRecord = {};
		let error: ServerError | undefined;
		dispatch<Action>({ type: 'REQUEST_POST_UPDATE_START', options });
		try {
			if (!options.isAutosave) {
				await whenWorkHasEnded(registry);
			}
			post = reread(registry, asked);
			const shown = show(registry, asked);
			// What nobody wrote on here may have been written on elsewhere.
			const isWrittenOn = 'content' in getEdits();
			const content = isWrittenOn ? writePost(shown) : shown.content;
			if (isWrittenOn && !options.isAutosave) {
				edit({ content });
			}
			const { title, excerpt, meta } = shown;
			edits = options.isAutosave
				? // Left out, what was taken back would stay as an earlier autosave has it.
					{ id, title, excerpt, meta, ...getEdits(), content }
				: { id, ...getEdits() };
			// The store knows of the record's last save, which may be another one by then.
			await saveEntityRecord('postType', type, edits, { ...options, throwOnError: true });
			await applyFilters('editor.__unstableSavePost', Promise.resolve(), options);
		} catch (reason) {
			error = reason ?? {};
		}
		if (options.status && getEntityRecordEdits('postType', type, id)?.status === options.status) {
			// What the site didn't take would go out with the next save, which need not be meant to publish.
			edit({ status: status === 'auto-draft' ? 'draft' : status });
		}
		dispatch<Action>({ type: 'REQUEST_POST_UPDATE_FINISH', options });
		const notice = error ? getNotificationArgumentsForSaveFail({ post, edits, error }) : null;
		if (notice) {
			registry.dispatch(noticesStore).createErrorNotice(...notice);
		}
		return !error;
	};
}

/** A post as the site has it now. By the time the site answers, the open post may be another. */
const reread = (registry: Registry, post: EntityRecord): EntityRecord =>
	registry.select(coreStore).getRawEntityRecord('postType', post.type, post.id) || post;

function tellOfSuccess(
	registry: Registry,
	previousPost: EntityRecord,
	options?: SaveOptions,
): void {
	const post = reread(registry, previousPost);
	const postType = registry.select(coreStore).getPostType(post.type);
	const notice = getNotificationArgumentsForSaveSuccess({ previousPost, post, postType, options });
	const notices = registry.dispatch(noticesStore);
	if (notice) {
		notices.createSuccessNotice(...notice);
	} else if (!registry.select(coreStore).hasEditsForEntityRecord('postType', post.type, post.id)) {
		// What failed before has been saved since.
		notices.removeNotice(SAVE_POST_NOTICE_ID);
	}
}

/** Resolves at the next change of the editor's state. */
const nextChange = (registry: Registry): Promise<void> =>
	new Promise((resolve) => {
		const stop = registry.subscribe(() => {
			stop();
			resolve();
		}, STORE_NAME);
	});

/** Saves the post through the site, and tells how that went. During another save it waits for its turn. */
export function savePost(options: SaveOptions = {}): Thunk<Promise<void>> {
	return async ({ select, dispatch, registry }) => {
		const isBusy = select.isSavingPost();
		if (isBusy ? options.isAutosave : !select.isEditedPostSaveable()) {
			return;
		}
		const asked = order(registry, select.getCurrentPost(), options);
		// Asked again each time: another one that waited may have begun.
		while (select.isSavingPost()) {
			await nextChange(registry);
		}
		const hasChanges = Object.keys(asked.getEdits()).length > 0;
		if (isBusy && !hasChanges && !hasPendingWork(registry)) {
			return;
		}
		const before = reread(registry, asked.post);
		if (!(await dispatch(send(asked, options)))) {
			return;
		}
		if (asked.isHalfScheduled && !options.isAutosave) {
			const notice = getNotificationArgumentsForMissingDate();
			registry.dispatch(noticesStore).createErrorNotice(...notice);
		} else {
			tellOfSuccess(registry, before, options);
		}
		if (!options.isAutosave) {
			registry.dispatch(blockEditorStore).__unstableMarkLastChangeAsPersistent();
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

async function moveToTrash(registry: Registry, post: EntityRecord): Promise<void> {
	const { type, id } = post;
	const postType = await registry.resolveSelect(coreStore).getPostType(type);
	if (!postType) {
		throw new Error();
	}
	const { rest_namespace: namespace = 'vt/v2', rest_base: base } = postType;
	await apiFetch({ path: `/${namespace}/${base}/${encodeRecordKey(id)}`, method: 'DELETE' });
	const core = registry.dispatch(coreStore);
	const trashed = { ...reread(registry, post), status: 'trash' };
	core.receiveEntityRecords('postType', type, trashed, undefined, true);
	// A status that was chosen and not yet saved would fetch the post out again, and might publish it.
	core.editEntityRecord('postType', type, id, { status: undefined }, { undoIgnore: true });
}

/** Moves the post to the site's trash, with what wasn't saved of it yet. */
export function trashPost(): Thunk<Promise<void>> {
	return async ({ select, dispatch, registry }) => {
		const post = select.getCurrentPost();
		const notices = registry.dispatch(noticesStore);
		notices.removeNotice(TRASH_POST_NOTICE_ID);
		dispatch<Action>({ type: 'REQUEST_POST_DELETE_START' });
		try {
			// What is on its way would fetch the post out again.
			while (select.isSavingPost()) {
				await nextChange(registry);
			}
			await moveToTrash(registry, post);
			const { type, id } = select.getCurrentPost();
			const canSave = type === post.type && id === post.id && select.isEditedPostSaveable();
			if (!canSave || (await dispatch(send(order(registry, post, {}), {})))) {
				tellOfSuccess(registry, post);
			}
		} catch (error) {
			notices.createErrorNotice(
				...getNotificationArgumentsForTrashFail({ error: (error ?? {}) as object }),
			);
		}
		dispatch<Action>({ type: 'REQUEST_POST_DELETE_FINISH' });
	};
}
