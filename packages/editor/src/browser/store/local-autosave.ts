import type { PostId } from '../../store/state';

/**
 * Returns the key under which a post is stored. All new posts have the same key, because a new post gets
 * another id each time the editor is opened.
 */
const keyOf = (postId: PostId, isPostNew: boolean) =>
	`vt-autosave-block-editor-post-${isPostNew ? 'auto-draft' : postId}`;

/** Stores a post's texts until the browser tab is closed. */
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

/** Returns the stored texts as JSON, or null if there are none. */
export const localAutosaveGet = (postId: PostId, isPostNew: boolean): string | null =>
	sessionStorage.getItem(keyOf(postId, isPostNew));

export const localAutosaveClear = (postId: PostId, isPostNew: boolean): void =>
	sessionStorage.removeItem(keyOf(postId, isPostNew));
