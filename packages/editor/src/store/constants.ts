export const STORE_NAME = 'core/editor';

/** The id of the notices about saves, each of which replaces the one before. */
export const SAVE_POST_NOTICE_ID = 'SAVE_POST_NOTICE_ID';
/**
 * The id of notices about texts that can't be stored at the moment. The next save removes them. They have an
 * id of their own, so that they don't replace the notice about a save that the user has requested.
 */
export const AUTOSAVE_POST_NOTICE_ID = 'AUTOSAVE_POST_NOTICE_ID';
export const TRASH_POST_NOTICE_ID = 'TRASH_POST_NOTICE_ID';
/** The id of the notice that leads to an autosave which is newer than the post. */
export const AUTOSAVE_NOTICE_ID = 'autosave-exists';
/** The ids of all notices that are about the open post. */
export const POST_NOTICE_IDS = [
	SAVE_POST_NOTICE_ID,
	AUTOSAVE_POST_NOTICE_ID,
	TRASH_POST_NOTICE_ID,
	AUTOSAVE_NOTICE_ID,
];

/** Matches the part of a permalink template that stands for the name of the post. */
export const PERMALINK_POSTNAME_REGEX = /%(?:postname|pagename)%/;

export const ONE_MINUTE_IN_MS = 60_000;

export const AUTOSAVE_PROPERTIES: readonly string[] = ['title', 'excerpt', 'content'];

/** Fields that are objects, and whose edits contain only the members that change. */
export const EDIT_MERGE_PROPERTIES: ReadonlySet<string> = new Set(['meta']);

export const TEMPLATE_POST_TYPE = 'vt_template';
export const NAVIGATION_POST_TYPE = 'vt_navigation';
export const TEMPLATE_PART_POST_TYPE = 'vt_template_part';
export const PATTERN_POST_TYPE = 'vt_block';

export const TEMPLATE_POST_TYPES: readonly string[] = [TEMPLATE_POST_TYPE, TEMPLATE_PART_POST_TYPE];

/** The types of posts that belong to the whole site, such as templates, and don't show a single post. */
export const GLOBAL_POST_TYPES: readonly string[] = [
	...TEMPLATE_POST_TYPES,
	PATTERN_POST_TYPE,
	NAVIGATION_POST_TYPE,
];

export const TEMPLATE_ORIGINS = { custom: 'custom', theme: 'theme', plugin: 'plugin' } as const;
export const TEMPLATE_PART_AREA_DEFAULT_CATEGORY = 'uncategorized';
