export const STORE_NAME = 'core/blocks';

/** The icon of a block type that declares none. */
export const BLOCK_ICON_DEFAULT = 'block-default';

/** What an earlier version of a block type keeps for itself; it shares everything else with the current one. */
export const DEPRECATED_ENTRY_KEYS = [
	'attributes',
	'supports',
	'save',
	'migrate',
	'isEligible',
	'apiVersion',
] as const;
