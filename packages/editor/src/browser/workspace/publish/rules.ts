import { __ } from '@veltrane/i18n';
import type { PrivateSelect } from '../../store';

/** Returns the status as users see it. Only the site distinguishes a new post from other drafts. */
export const getShownStatus = (status: string): string =>
	status === 'auto-draft' ? 'draft' : status;

/** Reads the state of the post that decides about publishing. */
export const readPublishing = (editor: PrivateSelect) => ({
	type: editor.getCurrentPostType(),
	id: editor.getCurrentPostId(),
	isDirty: editor.isEditedPostDirty(),
	canPublish: Boolean(editor.getCurrentPost()._links?.['vt:action-publish']),
	// An autosave doesn't disable the button: a press during the autosave saves the post after it.
	isSaving: editor.isSavingPost() && !editor.isAutosavingPost(),
	isPublishing: editor.isPublishingPost() && !editor.isAutosavingPost(),
	isPublished: editor.isCurrentPostPublished(),
	isBeingScheduled: editor.isEditedPostBeingScheduled(),
	isSaveable: editor.isEditedPostSaveable() || editor.isAutosavingPost(),
	isPublishable: editor.isEditedPostPublishable(),
	isPostSavingLocked: editor.isPostSavingLocked(),
	isPrivate: editor.getCurrentPost().status === 'private',
	postStatus: editor.getEditedPostAttribute('status') as string,
	postStatusHasChanged:
		getShownStatus(editor.getEditedPostAttribute('status')) !==
		getShownStatus(editor.getCurrentPost().status),
	hasNonPostEntityChanges: editor.hasNonPostEntityChanges(),
	isSavingNonPostEntityChanges: editor.isSavingNonPostEntityChanges(),
});

export type Publishing = ReturnType<typeof readPublishing>;

/**
 * Returns the label of the publish button. If a press makes the post visible to readers, the label says so,
 * whatever else will be saved.
 */
export function getPublishLabel(post: Publishing, isNarrow: boolean): string {
	const { isPublished, isBeingScheduled } = post;
	if (post.isPublishing) return __('Publishing…');
	if ((isPublished || isBeingScheduled) && post.isSaving) return __('Saving…');
	if (!post.canPublish) return isNarrow ? __('Publish') : __('Submit for Review');
	const status = getPublishStatus(post);
	const keepsStatus = !post.postStatusHasChanged && status === post.postStatus;
	if (isPublished || keepsStatus || !['future', 'publish'].includes(status)) return __('Save');
	return isBeingScheduled ? __('Schedule') : __('Publish');
}

/** Returns the status with which a press on the publish button saves the post. */
export function getPublishStatus(post: Publishing): string {
	const { postStatus, isBeingScheduled } = post;
	// Without a date in the future, the status "future" has no meaning, and is ignored. Only a published post
	// is still saved with it, and the user is told that scheduling failed.
	const isMeant = postStatus !== 'future' || isBeingScheduled || post.isPublished;
	if (post.postStatusHasChanged && isMeant) return postStatus;
	if (!post.canPublish) return 'pending';
	if (post.isPrivate) return 'private';
	return isBeingScheduled ? 'future' : 'publish';
}

/**
 * Whether the publish button is disabled. Unsaved changes of other records keep the button enabled, even if
 * the post can't be saved.
 */
export function isPublishDisabled(
	post: Publishing,
	{ isToggle = false, forceIsDirty = false },
): boolean {
	const isHeldBack =
		post.isSaving ||
		!post.isSaveable ||
		(!post.isPublishable && !forceIsDirty) ||
		(isToggle ? post.isPublished : post.isPostSavingLocked);
	return isHeldBack && (!post.hasNonPostEntityChanges || post.isSavingNonPostEntityChanges);
}

/**
 * Whether a press on the publish button continues after other records, but not the post, have been saved. If
 * the post had no changes, it wasn't on the list of records, and the press continues. If it had changes, the
 * user may have left it out. The publish panel may then still open, but the post isn't published.
 */
export const isStillMeant = (
	pressed: Publishing,
	now: Publishing,
	form: { isToggle?: boolean; forceIsDirty?: boolean },
): boolean =>
	now.id === pressed.id &&
	!now.isDirty &&
	(form.isToggle || !pressed.isDirty) &&
	!isPublishDisabled({ ...now, hasNonPostEntityChanges: false }, form);
