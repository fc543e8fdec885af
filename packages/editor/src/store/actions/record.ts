import type { Action, PostId } from '../reducer';
import type { EditorSettings, PostLock } from '../settings';

export const setEditedPost = (postType: string | null, postId: PostId | null): Action => ({
	type: 'SET_EDITED_POST',
	postType,
	postId,
});

export const updatePostLock = (lock?: PostLock): Action => ({ type: 'UPDATE_POST_LOCK', lock });

export const lockPostSaving = (lockName: string): Action => ({
	type: 'LOCK_POST_SAVING',
	lockName,
});
export const unlockPostSaving = (lockName: string): Action => ({
	type: 'UNLOCK_POST_SAVING',
	lockName,
});

/** Lays settings over the current ones. */
export const updateEditorSettings = (settings: Partial<EditorSettings>): Action => ({
	type: 'UPDATE_EDITOR_SETTINGS',
	settings,
});

export const togglePostTitleSelection = (isSelected: boolean = true): Action => ({
	type: 'TOGGLE_POST_TITLE_SELECTION',
	isSelected,
});
