import type { Action, InsertionPoint, PostId } from '../state';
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

export const lockPostAutosaving = (lockName: string): Action => ({
	type: 'LOCK_POST_AUTOSAVING',
	lockName,
});
export const unlockPostAutosaving = (lockName: string): Action => ({
	type: 'UNLOCK_POST_AUTOSAVING',
	lockName,
});

/** Changes the given settings. All others stay as they are. */
export const updateEditorSettings = (settings: Partial<EditorSettings>): Action => ({
	type: 'UPDATE_EDITOR_SETTINGS',
	settings,
});

export const togglePostTitleSelection = (isSelected: boolean = true): Action => ({
	type: 'TOGGLE_POST_TITLE_SELECTION',
	isSelected,
});

export const setDeviceType = (deviceType: string): Action => ({
	type: 'SET_DEVICE_TYPE',
	deviceType,
});

/** Removes a panel, so that the user can't switch it on again. */
export const removeEditorPanel = (panelName: string): Action => ({
	type: 'REMOVE_PANEL',
	panelName,
});

/**
 * Opens or closes the inserter. Since the list view is shown in the same place, opening one of them closes
 * the other.
 */
export const setIsInserterOpened = (value: boolean | InsertionPoint): Action => ({
	type: 'SET_IS_INSERTER_OPENED',
	value,
});
export const setIsListViewOpened = (isOpen: boolean): Action => ({
	type: 'SET_IS_LIST_VIEW_OPENED',
	isOpen,
});

export const openPublishSidebar = (): Action => ({ type: 'OPEN_PUBLISH_SIDEBAR' });
export const closePublishSidebar = (): Action => ({ type: 'CLOSE_PUBLISH_SIDEBAR' });
export const togglePublishSidebar = (): Action => ({ type: 'TOGGLE_PUBLISH_SIDEBAR' });
