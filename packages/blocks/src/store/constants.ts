export const STORE_NAME = 'core/blocks';

/** The icon of a block type that declares none. */
export const BLOCK_ICON_DEFAULT = 'block-default';

/**
 * The fields that an earlier version of a block type has itself. It shares all others with the present
 * version.
 */
export const DEPRECATED_ENTRY_KEYS = [
	'attributes',
	'supports',
	'save',
	'migrate',
	'isEligible',
	'apiVersion',
] as const;
