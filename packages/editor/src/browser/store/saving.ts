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

/** A site keeps no post of which nothing was written, and has none that was deleted for good. */
const canBeKept = (state: State): boolean =>
	getCurrentPost(state).id !== undefined &&
	Boolean(
		getEditedPostAttribute(state, 'title') ||
		getEditedPostAttribute(state, 'excerpt') ||
		!isEditedPostEmpty(state),
	);

export const isEditedPostSaveable = (state: State): boolean =>
	!isSavingPost(state) && canBeKept(state);

/** Whether an autosave would tell the site something that the user's last one didn't. */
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
			// Asked first: this is what has the autosaves fetched.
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

/** Keeps the post's texts as a version beside it: at the site, or with `local` in this tab. */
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

/** Shows the open post as the site has it by now, unless there is something here that the site lacks. */
export const refreshPost =
	(): Thunk<Promise<void>> =>
	async ({ select, registry }) => {
		const { id, type } = select.getCurrentPost();
		// A file that arrives looks for its block.
		if (!id || select.getPendingWork().length > 0) {
			return;
		}
		const { refreshEntityRecord } = unlock<PrivateDispatch>(registry.dispatch(coreStore));
		// A later save asks as well.
		await refreshEntityRecord('postType', type, id).catch(() => {});
	};
