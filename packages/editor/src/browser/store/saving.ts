import { type EntityRecord, type PrivateDispatch, store as coreStore } from '@veltrane/core-data';
import { createRegistrySelector } from '@veltrane/data';
import { unlock } from '../../lock-unlock';
import type { Thunk } from '../../store/actions/thunk';
import { TEMPLATE_POST_TYPE } from '../../store/constants';
import {
	getEditedPostAttribute,
	hasChangedContent,
	isEditedPostEmpty,
	isPostAutosavingLocked,
	isSavingPost,
} from '../../store/selectors';
import { getCurrentPost, getPostRawValue } from '../../store/selectors/post';
import { isSaveSent } from '../../store/selectors/private';
import type { SaveOptions, State } from '../../store/state';
import { localAutosaveSet } from './local-autosave';

/**
 * Whether the site can store the post. Sites refuse a post without any text, and one that was deleted
 * permanently.
 */
const canBeKept = (state: State): boolean =>
	getCurrentPost(state).id !== undefined &&
	Boolean(
		getEditedPostAttribute(state, 'title') ||
		getEditedPostAttribute(state, 'excerpt') ||
		!isEditedPostEmpty(state),
	);

export const isEditedPostSaveable = (state: State): boolean =>
	!isSavingPost(state) && canBeKept(state);

/** Whether an autosave is possible now, and would differ from the user's last one. */
export const isEditedPostAutosaveable = createRegistrySelector(
	(select) =>
		(state: State): boolean => {
			const { postType, postId } = state;
			if (!postType || !postId || postType === TEMPLATE_POST_TYPE) {
				return false;
			}
			if (isSaveSent(state) || !canBeKept(state) || isPostAutosavingLocked(state)) {
				return false;
			}
			const { getAutosave, getCurrentUser, hasFetchedAutosaves } = select(coreStore);
			// This call makes the store load the autosaves, so it must come before the check whether they are
			// loaded.
			const last: EntityRecord | undefined = getAutosave(postType, postId, getCurrentUser()?.id);
			if (!hasFetchedAutosaves(postType, postId)) {
				return false;
			}
			return (
				!last ||
				hasChangedContent(state) ||
				['title', 'excerpt', 'meta'].some(
					(name) => getPostRawValue(last[name]) !== getEditedPostAttribute(state, name),
				)
			);
		},
);

/** Saves the post's texts as an autosave: on the site or, if `local` is true, in this browser tab. */
export const autosave =
	({ local = false, ...options }: SaveOptions = {}): Thunk<Promise<void>> =>
	async ({ select, dispatch }) => {
		const { id, type } = select.getCurrentPost();
		if (type === TEMPLATE_POST_TYPE) {
			return;
		}
		if (!local) {
			await dispatch.savePost({ isAutosave: true, ...options });
			return;
		}
		const read = select.getEditedPostAttribute;
		localAutosaveSet(id, select.isEditedPostNew(), read('title'), read('content'), read('excerpt'));
	};

/**
 * Updates the open post to the version that the site has now, unless the post has edits. Resolves to false if
 * the site didn't answer.
 */
export const refreshPost =
	(): Thunk<Promise<boolean>> =>
	async ({ select, registry }) => {
		const { id, type } = select.getCurrentPost();
		// During an upload the blocks must stay, as the upload looks for its block when it ends.
		if (!id || select.getPendingWork().length > 0) {
			return true;
		}
		const { refreshEntityRecord } = unlock<PrivateDispatch>(registry.dispatch(coreStore));
		// A failure needs no notice, as the next save asks the site again.
		return refreshEntityRecord('postType', type, id).then(
			() => true,
			() => false,
		);
	};
