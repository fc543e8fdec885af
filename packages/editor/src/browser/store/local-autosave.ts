import type { PostId } from '../../store/state';

/** New posts share one place: each visit to the editor gives a new post another id. */
const keyOf = (postId: PostId, isPostNew: boolean) =>
	`vt-autosave-block-editor-post-${isPostNew ? 'auto-draft' : postId}`;

/** Keeps a post's texts for as long as the browser's tab lives. */
export function localAutosaveSet(
	postId: PostId,
	isPostNew: boolean,
	title: string,
	content: string,
	excerpt: string,
): void {
	const copy = JSON.stringify({ post_title: title, content, excerpt });
	sessionStorage.setItem(keyOf(postId, isPostNew), copy);
}

/** The kept texts as JSON; null when there are none. */
export const localAutosaveGet = (postId: PostId, isPostNew: boolean): string | null =>
	sessionStorage.getItem(keyOf(postId, isPostNew));

export const localAutosaveClear = (postId: PostId, isPostNew: boolean): void =>
	sessionStorage.removeItem(keyOf(postId, isPostNew));
