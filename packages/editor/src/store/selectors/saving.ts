import { type EntityRecord, getDate, hasReaders, store as coreStore } from '@veltrane/core-data';
import { createRegistrySelector } from '@veltrane/data';
import { ONE_MINUTE_IN_MS } from '../constants';
import type { State } from '../state';
import { getCurrentPost, getEditedPostAttribute, getPostEdits } from './post';
import { getPendingSaves } from './private';

const PUBLISHED = ['publish', 'private'];

/** Whether a date is more than a minute in the future. The minute allows for clocks that differ a little. */
const isAhead = (date: string | null | undefined): boolean =>
	getDate(date ?? '').getTime() - ONE_MINUTE_IN_MS > Date.now();

export const isSavingPost = (state: State): boolean => getPendingSaves(state).length > 0;
export const isAutosavingPost = (state: State): boolean =>
	isSavingPost(state) && getPendingSaves(state).every(({ options }) => options.isAutosave);
export const isPreviewingPost = (state: State): boolean =>
	getPendingSaves(state).some(({ options }) => options.isPreview);

/**
 * Whether there is work, such as an upload, that will change this post or one that was open before. The
 * result would be lost if the page was closed now.
 */
export const hasPendingWork = (state: State): boolean => state.pendingWork.length > 0;

export const isPublishingPost = (state: State): boolean =>
	isSavingPost(state) &&
	!isCurrentPostPublished(state) &&
	getEditedPostAttribute(state, 'status') === 'publish';

export const isEditedPostDirty = createRegistrySelector(
	(select) =>
		(state: State): boolean =>
			Boolean(state.postType && state.postId) &&
			select(coreStore).hasEditsForEntityRecord('postType', state.postType!, state.postId!),
);

export const isEditedPostNew = (state: State): boolean =>
	getCurrentPost(state).status === 'auto-draft';
export const isCleanNewPost = (state: State): boolean =>
	!isEditedPostDirty(state) && isEditedPostNew(state);
export const hasChangedContent = (state: State): boolean => 'content' in getPostEdits(state);

/**
 * Whether a save can begin. On a phone, this only depends on whether another one is running. Even an empty
 * post can be saved, as the host decides what happens with it.
 */
export const isEditedPostSaveable = (state: State): boolean => !isSavingPost(state);

export const isEditedPostAutosaveable = (state: State): boolean =>
	isEditedPostSaveable(state) && (hasChangedContent(state) || isEditedPostDirty(state));

export function isCurrentPostPublished(state: State, post?: EntityRecord): boolean {
	const { status, date } = post ?? getCurrentPost(state);
	return PUBLISHED.includes(status) || (status === 'future' && !isAhead(date));
}

export const isCurrentPostScheduled = (state: State): boolean =>
	getCurrentPost(state).status === 'future' && !isCurrentPostPublished(state);
export const isCurrentPostPending = (state: State): boolean =>
	getCurrentPost(state).status === 'pending';
export const isEditedPostPublishable = (state: State): boolean =>
	isEditedPostDirty(state) || !hasReaders(getCurrentPost(state));
export const isEditedPostBeingScheduled = (state: State): boolean =>
	isAhead(getEditedPostAttribute(state, 'date'));

/** Whether the post gets its date only when it is published. */
export function isEditedPostDateFloating(state: State): boolean {
	const date = getEditedPostAttribute(state, 'date');
	return (
		['draft', 'auto-draft', 'pending'].includes(getCurrentPost(state).status) &&
		(date === null || date === getEditedPostAttribute(state, 'modified'))
	);
}

type Descriptor = Readonly<{ kind: string; name: string; key?: unknown }>;

const isOtherThanPost =
	(state: State) =>
	({ kind, name, key }: Descriptor): boolean => {
		const { type, id } = getCurrentPost(state);
		return kind !== 'postType' || name !== type || key !== id;
	};

export const hasNonPostEntityChanges = createRegistrySelector(
	(select) =>
		(state: State): boolean =>
			select(coreStore).__experimentalGetDirtyEntityRecords().some(isOtherThanPost(state)),
);

export const isSavingNonPostEntityChanges = createRegistrySelector(
	(select) =>
		(state: State): boolean =>
			select(coreStore).__experimentalGetEntitiesBeingSaved().some(isOtherThanPost(state)),
);

export const didPostSaveRequestFail = createRegistrySelector(
	(select) =>
		(state: State): boolean =>
			Boolean(select(coreStore).getLastEntitySaveError('postType', state.postType!, state.postId!)),
);

export const didPostSaveRequestSucceed = (state: State): boolean => !didPostSaveRequestFail(state);

export const isPostLocked = (state: State): boolean => Boolean(state.postLock?.isLocked);
export const isPostLockTakeover = (state: State): boolean => Boolean(state.postLock?.isTakeover);
export const getPostLockUser = (state: State): unknown => state.postLock?.user;
export const getActivePostLock = (state: State): unknown => state.postLock?.activePostLock;
export const isPostSavingLocked = (state: State): boolean =>
	Object.keys(state.postSavingLock).length > 0;
export const isPostAutosavingLocked = (state: State): boolean =>
	Object.keys(state.postAutosavingLock ?? {}).length > 0;

export const isDeletingPost = (state: State): boolean => Boolean(state.deleting?.pending);
