import { type EntityRecord, hasReaders } from '@veltrane/core-data';
import { __ } from '@veltrane/i18n';
import type { NoticeOptions } from '@veltrane/notices';
import { AUTOSAVE_POST_NOTICE_ID, SAVE_POST_NOTICE_ID, TRASH_POST_NOTICE_ID } from './constants';
import { getLabels } from './labels';

type NoticeArguments = [message: string, options: NoticeOptions];

export interface ServerError {
	code?: string;
	message?: string;
}

/** Returns the site's message about a failure, or `otherwise` if the site has no helpful one. */
export const describeError = (error: ServerError | undefined, otherwise: string): string =>
	error?.message && error.code !== 'unknown_error' ? error.message : otherwise;

const HTML_TAG = /<\/?[^>]*>/;

/** Returns the notice about a failed save, or null if there is nothing to tell. */
export function getNotificationArgumentsForSaveFail({
	post,
	edits,
	error,
	isInDoubt = false,
}: {
	post: EntityRecord;
	edits: EntityRecord;
	error: ServerError;
	/** Whether the site may have done what was asked all the same, as its answer was lost. */
	isInDoubt?: boolean;
}): NoticeArguments | null {
	if (error.code === 'rest_autosave_no_changes') {
		return null;
	}
	const isPublishing = !hasReaders(post) && hasReaders(edits);
	const [failed, mayHaveFailed] = !isPublishing
		? [__('Updating failed.')]
		: edits.status === 'future'
			? [__('Scheduling failed.'), __('Scheduling may have failed.')]
			: [__('Publishing failed.'), __('Publishing may have failed.')];
	const text = (isInDoubt && mayHaveFailed) || failed;
	const { message } = error;
	const isReadable = message && !HTML_TAG.test(message);
	return [isReadable ? `${text} ${message}` : text, { id: SAVE_POST_NOTICE_ID }];
}

/**
 * Returns the notice about a post that can't be scheduled, as it has no date in the future. Its texts were
 * saved.
 */
export const getNotificationArgumentsForMissingDate = (): NoticeArguments => [
	`${__('Scheduling failed.')} ${__('Choose a date in the future.')}`,
	{ id: SAVE_POST_NOTICE_ID },
];

/**
 * Returns the notice about a post that was published while the user here still took it for a draft. The
 * published post lacks the user's latest changes until the next save.
 */
export const getNotificationArgumentsForNewReaders = (): NoticeArguments => [
	__('This is published already. Save again to change it for its readers.'),
	{ id: SAVE_POST_NOTICE_ID },
];

/** Returns the notice about a post that can't be saved, because sites don't store a post without any text. */
export const getNotificationArgumentsForEmptyPost = (): NoticeArguments => [
	`${__('Saving failed.')} ${__('Title, content and excerpt are empty.')}`,
	{ id: AUTOSAVE_POST_NOTICE_ID },
];

const PUBLISHED_LABELS: Readonly<Record<string, string>> = {
	publish: 'item_published',
	private: 'item_published_privately',
	future: 'item_scheduled',
};

export function getNotificationArgumentsForSaveSuccess({
	previousPost,
	post,
	postType,
}: {
	previousPost: EntityRecord;
	post: EntityRecord;
	postType?: EntityRecord;
}): NoticeArguments {
	const labels = getLabels(postType);
	const wasPublished = hasReaders(previousPost);
	const isPublished = hasReaders(post);
	const isTrashed = post.status === 'trash';
	const isDraft = !wasPublished && !isPublished;

	const label = isTrashed
		? 'item_trashed'
		: isDraft
			? undefined
			: !isPublished
				? 'item_reverted_to_draft'
				: wasPublished
					? 'item_updated'
					: PUBLISHED_LABELS[post.status];
	const message = label ? (labels[label] ?? __('Post updated.')) : __('Draft saved.');
	const hasLink = Boolean(postType?.viewable) && !isTrashed && (isDraft || isPublished);
	const linkLabel = isDraft ? __('View Preview') : (labels.view_item ?? __('View Post'));
	const actions = hasLink ? [{ label: linkLabel, url: post.link }] : [];
	return [message, { id: SAVE_POST_NOTICE_ID, type: 'snackbar', actions }];
}

export function getNotificationArgumentsForTrashFail({
	error,
}: {
	error: ServerError;
}): NoticeArguments {
	return [describeError(error, __('Trashing failed')), { id: TRASH_POST_NOTICE_ID }];
}
