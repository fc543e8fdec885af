import { store as blockEditorStore } from '@veltrane/block-editor/store';
import {
	type EntityRecord,
	type PrivateSelect,
	encodeRecordKey,
	store as coreStore,
} from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { apiFetch } from '@veltrane/fetch';
import { applyFilters } from '@veltrane/hooks';
import { store as noticesStore } from '@veltrane/notices';
import { unlock } from '../../lock-unlock';
import { STORE_NAME, TRASH_POST_NOTICE_ID } from '../constants';
import { hasPendingWork, whenWorkHasEnded } from '../pending-work';
import type { Action, SaveOptions } from '../state';
import {
	type ServerError,
	getNotificationArgumentsForSaveFail,
	getNotificationArgumentsForSaveSuccess,
	getNotificationArgumentsForTrashFail,
} from '../save-notices';
import { writePost } from '../selectors/post';
import type { Thunk } from './thunk';

/** Who reads a post, and when. */
const ACCESS = ['status', 'date', 'password'];

/** A post as somebody sees it who asks for a save, and what of that is unsaved. */
interface View {
	post: EntityRecord;
	edits: EntityRecord;
}

function view(registry: Registry, post: EntityRecord): View {
	const record = ['postType', post.type, post.id] as const;
	const core = registry.select(coreStore);
	return {
		post: core.getEditedEntityRecord(...record) || post,
		edits: core.getEntityRecordNonTransientEdits(...record),
	};
}

/**
 * What is to be saved of a post. Who may read it goes out as it stood when the save was asked for: what was
 * chosen while the save waited is for the next one.
 */
function getUnsaved(asked: View, now: View): EntityRecord {
	const isAsAsked = ACCESS.every(
		(field) =>
			now.post[field] === asked.post[field] || !(field in now.edits || field in asked.edits),
	);
	const fields = Object.entries(now.edits).filter(
		([field]) => isAsAsked || !ACCESS.includes(field),
	);
	return { id: now.post.id, ...Object.fromEntries(fields), content: writePost(now.post) };
}

/** Undo and redo are about what was written: they publish nothing, and take nothing off the site. */
function leaveStatusAlone(registry: Registry, { type, id }: EntityRecord): void {
	const { getUndoManager } = unlock<PrivateSelect>(registry.select(coreStore));
	getUndoManager().forgetField({ kind: 'postType', name: type, recordId: id }, 'status');
}

/** Sends a post. Resolves to whether the site took it, and tells the user when not. */
function send(asked: View, options: SaveOptions): Thunk<Promise<boolean>> {
	return async ({ dispatch, registry }) => {
		const { type, id, status: statusBefore } = asked.post;
		const { status = statusBefore, isAutosave } = options;
		const { editEntityRecord, saveEntityRecord } = registry.dispatch(coreStore);
		const edit = (edits: EntityRecord) =>
			editEntityRecord('postType', type, id, edits, { undoIgnore: true });
		let { post } = asked;
		let edits: EntityRecord = {};
		let error: ServerError | undefined;
		dispatch<Action>({ type: 'REQUEST_POST_UPDATE_START', options });
		try {
			if (!isAutosave) {
				await whenWorkHasEnded(registry);
			}
			post = reread(registry, post);
			edits = getUnsaved({ ...asked, post: { ...asked.post, status } }, view(registry, post));
			if (!isAutosave) {
				edit({ content: edits.content });
			}
			await saveEntityRecord('postType', type, edits, options);
			const { getLastEntitySaveError } = registry.select(coreStore);
			error = getLastEntitySaveError('postType', type, id) as ServerError | undefined;
			if (!error) {
				await applyFilters('editor.__unstableSavePost', Promise.resolve(), options);
			}
		} catch (reason) {
			error = reason ?? {};
		}
		if (options.status && view(registry, post).edits.status === options.status) {
			// What the site didn't take would go out with the next save, which need not be meant to publish.
			edit({ status: statusBefore });
		} else if (options.status && !error) {
			leaveStatusAlone(registry, post);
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

async function tellOfSuccess(
	registry: Registry,
	previousPost: EntityRecord,
	options?: SaveOptions,
): Promise<void> {
	const post = reread(registry, previousPost);
	const postType = await registry
		.resolveSelect(coreStore)
		.getPostType(post.type)
		.catch(() => undefined);
	const notice = getNotificationArgumentsForSaveSuccess({ previousPost, post, postType, options });
	if (notice) {
		registry.dispatch(noticesStore).createSuccessNotice(...notice);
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
		const asked = view(registry, select.getCurrentPost());
		if (options.status) {
			dispatch.editPost({ status: options.status }, { undoIgnore: true });
		}
		// Asked again each time: another one that waited may have begun.
		while (select.isSavingPost()) {
			await nextChange(registry);
		}
		const hasChanges = Object.keys(view(registry, asked.post).edits).length > 0;
		if (isBusy && !hasChanges && !hasPendingWork(registry)) {
			return;
		}
		const before = reread(registry, asked.post);
		if (!(await dispatch(send(asked, options)))) {
			return;
		}
		await tellOfSuccess(registry, before, options);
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
			if (['draft', 'auto-draft'].includes(select.getEditedPostAttribute('status'))) {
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
	const trashed = { status: 'trash' };
	core.receiveEntityRecords(
		'postType',
		type,
		{ ...reread(registry, post), ...trashed },
		undefined,
		true,
	);
	// A status that was chosen and not yet saved would fetch the post out again, and might publish it.
	core.editEntityRecord('postType', type, id, trashed, { undoIgnore: true });
	leaveStatusAlone(registry, post);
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
			if (!canSave || (await dispatch(send(view(registry, post), {})))) {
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
