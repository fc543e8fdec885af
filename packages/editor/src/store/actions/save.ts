import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { apiFetch } from '@veltrane/fetch';
import { applyFilters } from '@veltrane/hooks';
import bridge from '@veltrane/host';
import { store as noticesStore } from '@veltrane/notices';
import { TRASH_POST_NOTICE_ID } from '../constants';
import type { Action, SaveOptions } from '../state';
import {
	getNotificationArgumentsForSaveFail,
	getNotificationArgumentsForSaveSuccess,
	getNotificationArgumentsForTrashFail,
} from '../save-notices';
import type { Thunk } from './thunk';

/** Saves the post through the site, and tells how that went. */
export function savePost(options: SaveOptions = {}): Thunk<Promise<void>> {
	return async ({ select, dispatch, registry }) => {
		if (!select.isEditedPostSaveable()) {
			return;
		}
		const content = select.getEditedPostContent();
		if (!options.isAutosave) {
			dispatch.editPost({ content }, { undoIgnore: true });
		}
		const previousPost = select.getCurrentPost();
		const { type, id } = previousPost;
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

		const notices = registry.dispatch(noticesStore);
		if (error) {
			const notice = getNotificationArgumentsForSaveFail({ post: previousPost, edits, error });
			if (notice) {
				notices.createErrorNotice(...notice);
			}
			return;
		}
		const post = select.getCurrentPost();
		const postType = await registry
			.resolveSelect(coreStore)
			.getPostType(post.type)
			.catch(() => undefined);
		const notice = getNotificationArgumentsForSaveSuccess({
			previousPost,
			post,
			postType,
			options,
		});
		if (notice) {
			notices.createSuccessNotice(...notice);
		}
		if (!options.isAutosave) {
			registry.dispatch(blockEditorStore).__unstableMarkLastChangeAsPersistent();
		}
	};
}

/** Tells the host that the post has changed; what it keeps of it is up to the host. */
export const autosave =
	(_options?: SaveOptions): Thunk<void | Promise<void>> =>
	() =>
		bridge.editorDidAutosave();

/** Saves what a preview has to show, and gives the preview's address. */
export function __unstableSaveForPreview({
	forceIsAutosaveable = false,
}: { forceIsAutosaveable?: boolean } = {}): Thunk<Promise<string | undefined>> {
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

/** Moves the post to the site's trash, with what wasn't saved of it yet. */
export function trashPost(): Thunk<Promise<void>> {
	return async ({ select, dispatch, registry }) => {
		const notices = registry.dispatch(noticesStore);
		notices.removeNotice(TRASH_POST_NOTICE_ID);
		dispatch<Action>({ type: 'REQUEST_POST_DELETE_START' });
		try {
			const postType = await registry
				.resolveSelect(coreStore)
				.getPostType(select.getCurrentPostType()!);
			if (!postType) {
				throw new Error();
			}
			const { rest_namespace: namespace = 'vt/v2', rest_base: base } = postType;
			await apiFetch({
				path: `/${namespace}/${base}/${select.getCurrentPostId()}`,
				method: 'DELETE',
			});
			await dispatch.savePost();
		} catch (error) {
			notices.createErrorNotice(
				...getNotificationArgumentsForTrashFail({ error: (error ?? {}) as object }),
			);
		}
		dispatch<Action>({ type: 'REQUEST_POST_DELETE_FINISH' });
	};
}
