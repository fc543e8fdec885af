/** The types of patterns by their origin. Patterns of users are records of the post type `vt_block`. */
export const PATTERN_TYPES = { theme: 'pattern', user: 'vt_block' } as const;

/** @public */
export const PATTERN_DEFAULT_CATEGORY = 'all-patterns';
/** @public */
export const PATTERN_USER_CATEGORY = 'my-patterns';

/** The sources of patterns that don't count as a site's own. @public */
export const EXCLUDED_PATTERN_SOURCES = [
	'core',
	'pattern-directory/core',
	'pattern-directory/featured',
] as const;

export const PATTERN_SYNC_TYPES = { full: 'fully', unsynced: 'unsynced' } as const;

/** The attributes that can differ each time a synced pattern is used, by block type. @public */
export const PARTIAL_SYNCING_SUPPORTED_BLOCKS = {
	'core/paragraph': ['content'],
	'core/heading': ['content'],
	'core/button': ['text', 'url', 'linkTarget', 'rel'],
	'core/image': ['id', 'url', 'title', 'alt'],
} as const;

export const PATTERN_OVERRIDES_BINDING_SOURCE = 'core/pattern-overrides';
