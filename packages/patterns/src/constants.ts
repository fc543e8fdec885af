/** Who a pattern is from; those of users are records of this post type. */
export const PATTERN_TYPES = { theme: 'pattern', user: 'vt_block' } as const;

/** @public */
export const PATTERN_DEFAULT_CATEGORY = 'all-patterns';
/** @public */
export const PATTERN_USER_CATEGORY = 'my-patterns';

/** Patterns that a site doesn't count as its own. @public */
export const EXCLUDED_PATTERN_SOURCES = [
	'core',
	'pattern-directory/core',
	'pattern-directory/featured',
] as const;

export const PATTERN_SYNC_TYPES = { full: 'fully', unsynced: 'unsynced' } as const;

/** The attributes in which one place of a synced pattern may differ from the others. @public */
export const PARTIAL_SYNCING_SUPPORTED_BLOCKS = {
	'core/paragraph': ['content'],
	'core/heading': ['content'],
	'core/button': ['text', 'url', 'linkTarget', 'rel'],
	'core/image': ['id', 'url', 'title', 'alt'],
} as const;

export const PATTERN_OVERRIDES_BINDING_SOURCE = 'core/pattern-overrides';
