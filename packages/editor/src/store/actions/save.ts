import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { type EntityRecord, encodeRecordKey, store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { apiFetch } from '@veltrane/fetch';
import { applyFilters } from '@veltrane/hooks';
import { store as noticesStore } from '@veltrane/notices';
import { TRASH_POST_NOTICE_ID } from '../constants';
import type { Action, SaveOptions } from '../state';
import {
	getNotificationArgumentsForSaveFail,
	getNotificationArgumentsForSaveSuccess,
	getNotificationArgumentsForTrashFail,
} from '../save-notices';
import type { Thunk } from './thunk';

/** Sends the open post with its edits. Resolves to whether the site took it, and tells the user when not. */
function send(options: SaveOptions): Thunk<Promise<boolean>> {
	return async ({ select, dispatch, registry }) => {
		const content = select.getEditedPostContent();
		if (!options.isAutosave) {
			dispatch.editPost({ content }, { undoIgnore: true });
		}
		const post = select.getCurrentPost();
		const { type, id } = post;
		const core = registry.select(coreStore);
		const edits: EntityRecord = {
			id,
			...core.getEntityRecordNonTransientEdits('postType', type, id),
			content,
		};
		dispatch<Action>({ type: 'REQUEST_POST_UPDATE_START', options });
		await registry.dispatch(coreStore).saveEntityRecord('postType', type, edits, options);
		let error = core.getLastEntitySaveError('postType', type, id);
		if (!error) {
			try {
				await applyFilters('editor.__unstableSavePost', Promise.resolve(), options);
			} catch (reason) {
				error = reason ?? {};
			}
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

/** Saves the post through the site, and tells how that went. */
export function savePost(options: SaveOptions = {}): Thunk<Promise<void>> {
	return async ({ select, dispatch, registry }) => {
		const post = select.getCurrentPost();
		if (!select.isEditedPostSaveable() || !(await dispatch(send(options)))) {
			return;
		}
		await tellOfSuccess(registry, post, options);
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
}

/** Moves the post to the site's trash, with what wasn't saved of it yet. */
export function trashPost(): Thunk<Promise<void>> {
	return async ({ select, dispatch, registry }) => {
		const post = select.getCurrentPost();
		const notices = registry.dispatch(noticesStore);
		notices.removeNotice(TRASH_POST_NOTICE_ID);
		dispatch<Action>({ type: 'REQUEST_POST_DELETE_START' });
		try {
			await moveToTrash(registry, post);
			const { type, id } = select.getCurrentPost();
			const canSave = type === post.type && id === post.id && select.isEditedPostSaveable();
			if (!canSave || (await dispatch(send({})))) {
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
