import {
	type EntityRecord,
	type PrivateDispatch,
	hasReaders,
	store as coreStore,
} from '@veltrane/core-data';
import { type FetchOptions, request } from '@veltrane/fetch';
import { store as noticesStore } from '@veltrane/notices';
import { store as preferencesStore } from '@veltrane/preferences';
import { unlock } from '../../lock-unlock';
import { AUTOSAVE_POST_NOTICE_ID, POST_NOTICE_IDS, SAVE_POST_NOTICE_ID } from '../constants';
import { nextChange } from '../next-change';
import { getNotificationArgumentsForNewReaders } from '../save-notices';
import type { Action, PendingWork, PostId, PostName } from '../state';
import { endSave, failSave, moveSave, reread } from './save';
import type { Thunk } from './thunk';

/**
 * Registers work that will change the open post when it ends, such as an upload. Saves wait for this work,
 * except for autosaves, and for the save of a draft during an upload. The browser asks the user before the
 * page is closed meanwhile.
 */
export const holdPost =
	(work: Promise<unknown>, { isUpload = false } = {}): Thunk =>
	({ select, dispatch, registry }) => {
		const post: PostName = { type: select.getCurrentPostType(), id: select.getCurrentPostId() };
		const entry: PendingWork = { post, isUpload };
		const isOut = () => select.isCurrentPostPublished(reread(registry, post));
		const wasOut = isOut();
		dispatch<Action>({ type: 'BEGIN_PENDING_WORK', work: entry });
		work.then(
			() => {
				if (!select.getPendingWork(post).includes(entry)) return;
				dispatch<Action>({ type: 'END_PENDING_WORK', work: entry });
				const isLate = select.isPostOpen(post) && !wasOut && isOut() && select.isEditedPostDirty();
				if (isUpload && isLate && !select.isPressed(post)) {
					// Somebody else has published the post during the upload, and therefore without the file.
					const notice = getNotificationArgumentsForNewReaders();
					registry.dispatch(noticesStore).createWarningNotice(...notice);
				}
			},
			() => dispatch(giveUp(entry)),
		);
	};

/**
 * Ends work that has failed. If the publish button was pressed and its save waits for this work, the save
 * fails too, because readers would get the post without the result.
 */
const giveUp =
	(work: PendingWork): Thunk =>
	({ select, dispatch, registry }) => {
		const { post } = work;
		if (!select.getPendingWork(post).includes(work)) return;
		const press = select.getPendingSaves(post).find(({ status }) => status);
		const isOut = select.isCurrentPostPublished(reread(registry, post));
		// If the post is published already, the save goes on: its readers lose nothing that they had before.
		// It also goes on if it was sent before the work failed, as it can't be cancelled then.
		if (press && !isOut && dispatch.takePressBack(post)) dispatch(failSave(press));
		dispatch<Action>({ type: 'END_PENDING_WORK', work });
	};

/**
 * Removes the notices about a post that is being closed, and has its next save tell again what it would
 * replace. Gives up the uploads into the post, as the blocks that wait for them are removed. Returns whether
 * there were any.
 */
export const leavePost =
	(post: EntityRecord): Thunk<boolean> =>
	({ select, dispatch, registry }) => {
		registry.dispatch(noticesStore).removeNotices(POST_NOTICE_IDS);
		const { markRemoteChanges } = unlock<PrivateDispatch>(registry.dispatch(coreStore));
		markRemoteChanges('postType', post.type, post.id, false);
		const uploads = select.getPendingWork(post).filter(({ isUpload }) => isUpload);
		uploads.forEach((upload) => dispatch(giveUp(upload)));
		dispatch<Action>({ type: 'LEAVE_POST', postId: post.id });
		return uploads.length > 0;
	};

/**
 * Cancels the save that the publish button has requested. Returns false if the save was sent to the site
 * already.
 */
export const takePressBack =
	(post?: EntityRecord): Thunk<boolean> =>
	({ select, dispatch }) => {
		select
			.getPendingSaves(post)
			.filter(({ status, stage }) => status && stage === 'waiting')
			.forEach((press) => dispatch(endSave(press)));
		return !select.isPressSent(post);
	};

/**
 * Removes notices about failed saves that aren't true any more, because the post was saved since, here or
 * elsewhere.
 */
export const forgetFailedSave =
	(): Thunk =>
	({ select, dispatch, registry }) => {
		const { removeNotice } = registry.dispatch(noticesStore);
		removeNotice(AUTOSAVE_POST_NOTICE_ID);
		const post = select.getCurrentPost();
		const failed = select.getFailedSave();
		// A failure to publish the post is still true after only its texts were saved. So the notice about it
		// stays until the post has the wanted status, or has readers. But if the user had chosen the status
		// before that save (`chosen`), it was saved or undone by now, and there is nothing left to tell.
		if (failed && ([failed.chosen, post.status].includes(failed.status) || hasReaders(post))) {
			dispatch(moveSave(failed, 'ended'));
			removeNotice(SAVE_POST_NOTICE_ID);
		}
	};

const askForTrash = ({ path }: FetchOptions) => request({ path, method: 'DELETE' });

/**
 * Moves a post to the site's trash. The post stays open and can be restored. The request counts as a save of
 * the record, so that the store `core` finds out what the site has if the answer is lost.
 */
export const moveToTrash =
	(post: EntityRecord): Thunk<Promise<void>> =>
	async ({ select, dispatch, registry }) => {
		const { type, id } = post;
		dispatch.takePressBack(post);
		// All saves have to end first, as a save that arrives later would take the post out of the trash
		// again.
		while (select.getPendingSaves(post).length > 0) {
			await nextChange(registry);
		}
		const core = registry.dispatch(coreStore);
		const settings = { __unstableFetch: askForTrash, throwOnError: true };
		if (!(await core.saveEntityRecord('postType', type, { id, status: 'trash' }, settings))) {
			throw new Error();
		}
		// An unsaved status is removed. With the next save, it would take the post out of the trash and
		// perhaps publish it.
		core.editEntityRecord('postType', type, id, { status: undefined }, { undoIgnore: true });
	};

export const setCurrentTemplateId = (id?: PostId): Action => ({
	type: 'SET_CURRENT_TEMPLATE_ID',
	id,
});

const changeHidden =
	(change: (hidden: readonly string[], names: readonly string[]) => readonly string[]) =>
	(blockNames: string | readonly string[]): Thunk =>
	({ registry }) => {
		const names = typeof blockNames === 'string' ? [blockNames] : blockNames;
		const hidden = registry.select(preferencesStore).get('core', 'hiddenBlockTypes');
		registry
			.dispatch(preferencesStore)
			.set('core', 'hiddenBlockTypes', change((hidden ?? []) as readonly string[], names));
	};

/** Offers block types in the inserter again. */
export const showBlockTypes = changeHidden((hidden, names) =>
	hidden.filter((name) => !names.includes(name)),
);

export const hideBlockTypes = changeHidden((hidden, names) => [...new Set([...hidden, ...names])]);
