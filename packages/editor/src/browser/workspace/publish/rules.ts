import { __ } from '@veltrane/i18n';
import type { PrivateSelect } from '../../store';

/** A new post is a draft like any other to everybody but the site. */
export const getShownStatus = (status: string): string =>
	status === 'auto-draft' ? 'draft' : status;

/** What publishing depends on. */
export const readPublishing = (editor: PrivateSelect) => ({
	type: editor.getCurrentPostType(),
	id: editor.getCurrentPostId(),
	isDirty: editor.isEditedPostDirty(),
	canPublish: Boolean(editor.getCurrentPost()._links?.['vt:action-publish']),
	// An autosave holds nobody up: what is pressed meanwhile is saved after it.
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

/** What the publish button says: a press that opens the post to readers is named so, whatever else waits. */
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

/** The status that a press of it saves. */
export function getPublishStatus(post: Publishing): string {
	const { postStatus, isBeingScheduled } = post;
	// Without a date that is to come, "Scheduled" is no more than a word. Of a post that is out, the save says so.
	const isMeant = postStatus !== 'future' || isBeingScheduled || post.isPublished;
	if (post.postStatusHasChanged && isMeant) return postStatus;
	if (!post.canPublish) return 'pending';
	if (post.isPrivate) return 'private';
	return isBeingScheduled ? 'future' : 'publish';
}

/** Whether it is off. Other records with changes keep it on, whatever holds the post back. */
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
 * Whether a press goes on once other records are saved, and the post not among them. Without changes it wasn't there
 * to be left out. If it had some at the press, it may have been: then its checks may open, but nothing publishes it.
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
