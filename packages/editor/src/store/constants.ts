export const STORE_NAME = 'core/editor';

/** Each result of a save takes the place of the one before. */
export const SAVE_POST_NOTICE_ID = 'SAVE_POST_NOTICE_ID';
export const TRASH_POST_NOTICE_ID = 'TRASH_POST_NOTICE_ID';

/** Where a permalink template leaves room for the name of the post. */
export const PERMALINK_POSTNAME_REGEX = /%(?:postname|pagename)%/;

export const ONE_MINUTE_IN_MS = 60_000;

export const AUTOSAVE_PROPERTIES: readonly string[] = ['title', 'excerpt', 'content'];

/** Fields of which an edit names some members only; the others stay as they are. */
export const EDIT_MERGE_PROPERTIES: ReadonlySet<string> = new Set(['meta']);

export const TEMPLATE_POST_TYPE = 'vt_template';
export const NAVIGATION_POST_TYPE = 'vt_navigation';
