export const STORE_NAME = 'core/editor';

/** Each result of a save takes the place of the one before. */
export const SAVE_POST_NOTICE_ID = 'SAVE_POST_NOTICE_ID';
/** Of what can't be kept for now, until the next save goes through. It takes no word from what somebody has pressed. */
export const AUTOSAVE_POST_NOTICE_ID = 'AUTOSAVE_POST_NOTICE_ID';
export const TRASH_POST_NOTICE_ID = 'TRASH_POST_NOTICE_ID';

/** Where a permalink template leaves room for the name of the post. */
export const PERMALINK_POSTNAME_REGEX = /%(?:postname|pagename)%/;

export const ONE_MINUTE_IN_MS = 60_000;

export const AUTOSAVE_PROPERTIES: readonly string[] = ['title', 'excerpt', 'content'];

/** Fields of which an edit names some members only; the others stay as they are. */
export const EDIT_MERGE_PROPERTIES: ReadonlySet<string> = new Set(['meta']);

export const TEMPLATE_POST_TYPE = 'vt_template';
export const NAVIGATION_POST_TYPE = 'vt_navigation';
export const TEMPLATE_PART_POST_TYPE = 'vt_template_part';
export const PATTERN_POST_TYPE = 'vt_block';

export const TEMPLATE_POST_TYPES: readonly string[] = [TEMPLATE_POST_TYPE, TEMPLATE_PART_POST_TYPE];

/** What belongs to the whole site, and to no single post of it. */
export const GLOBAL_POST_TYPES: readonly string[] = [
	...TEMPLATE_POST_TYPES,
	PATTERN_POST_TYPE,
	NAVIGATION_POST_TYPE,
];

export const TEMPLATE_ORIGINS = { custom: 'custom', theme: 'theme', plugin: 'plugin' } as const;
export const TEMPLATE_PART_AREA_DEFAULT_CATEGORY = 'uncategorized';
