import { type EntityRecord, hasReaders, store as coreStore } from '@veltrane/core-data';
import { type FetchOptions, request } from '@veltrane/fetch';
import { store as noticesStore } from '@veltrane/notices';
import { store as preferencesStore } from '@veltrane/preferences';
import { AUTOSAVE_POST_NOTICE_ID, SAVE_POST_NOTICE_ID } from '../constants';
import { nextChange } from '../next-change';
import { getNotificationArgumentsForNewReaders } from '../save-notices';
import type { Action, PendingWork, PostId, PostName } from '../state';
import { endSave, failSave, moveSave, reread } from './save';
import type { Thunk } from './thunk';

/**
 * Has the post wait for work that ends with a change of it. Whoever reads the post gets it with that, and
 * the browser can ask before the page goes.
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
				const isOpen =
					select.getCurrentPostId() === post.id && select.getCurrentPostType() === post.type;
				const isLate = isOpen && !wasOut && isOut() && select.isEditedPostDirty();
				if (isUpload && isLate && !select.isPressed(post)) {
					// Somebody who writes in it as well has published it without the file.
					const notice = getNotificationArgumentsForNewReaders();
					registry.dispatch(noticesStore).createWarningNotice(...notice);
				}
			},
			() => dispatch(giveUp(entry)),
		);
	};

/** Ends work that came to nothing, and with it a press that has waited: readers would get the post without that. */
const giveUp =
	(work: PendingWork): Thunk =>
	({ select, dispatch, registry }) => {
		const { post } = work;
		if (!select.getPendingWork(post).includes(work)) return;
		const press = select.getPendingSaves(post).find(({ status }) => status);
		const isOut = select.isCurrentPostPublished(reread(registry, post));
		// What readers have got without it can't be taken back. Those of a post that is out miss nothing they had.
		if (press && !isOut && dispatch.takePressBack(post)) dispatch(failSave(press));
		dispatch<Action>({ type: 'END_PENDING_WORK', work });
	};

/** Gives up the files that are on their way into a post that is left: its blocks go. Gives whether there were any. */
export const leavePost =
	(post: EntityRecord): Thunk<boolean> =>
	({ select, dispatch }) => {
		const uploads = select.getPendingWork(post).filter(({ isUpload }) => isUpload);
		uploads.forEach((upload) => dispatch(giveUp(upload)));
		return uploads.length > 0;
	};

/** Takes back the press of the publish button. Gives false where the site has been asked already. */
export const takePressBack =
	(post?: EntityRecord): Thunk<boolean> =>
	({ select, dispatch }) => {
		select
			.getPendingSaves(post)
			.filter(({ status, stage }) => status && stage === 'waiting')
			.forEach((press) => dispatch(endSave(press)));
		return !select.isPressSent(post);
	};

/** Takes the words about failed saves away that aren't true any more once somebody has saved the post. */
export const forgetFailedSave =
	(): Thunk =>
	({ select, dispatch, registry }) => {
		const { removeNotice } = registry.dispatch(noticesStore);
		removeNotice(AUTOSAVE_POST_NOTICE_ID);
		const post = select.getCurrentPost();
		const failed = select.getFailedSave();
		// That a post didn't get its status stays true once its words are saved, unless somebody thinks better of it.
		if (failed && ([failed.chosen, post.status].includes(failed.status) || hasReaders(post))) {
			dispatch(moveSave(failed, 'ended'));
			removeNotice(SAVE_POST_NOTICE_ID);
		}
	};

const askForTrash = ({ path }: FetchOptions) => request({ path, method: 'DELETE' });

/**
 * Moves a post to the site's trash. It stays open and can be restored: to the store of records this is a save, which
 * finds out what the site has where no answer comes.
 */
export const moveToTrash =
	(post: EntityRecord): Thunk<Promise<void>> =>
	async ({ select, dispatch, registry }) => {
		const { type, id } = post;
		dispatch.takePressBack(post);
		// What is on its way would fetch the post out again.
		while (select.getPendingSaves(post).length > 0) {
			await nextChange(registry);
		}
		const core = registry.dispatch(coreStore);
		const settings = { __unstableFetch: askForTrash, throwOnError: true };
		if (!(await core.saveEntityRecord('postType', type, { id, status: 'trash' }, settings))) {
			throw new Error();
		}
		// A status that was chosen and not yet saved would do so too, and might publish it.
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
