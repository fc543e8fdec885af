export const STORE_NAME = 'core/block-editor';

/** The block types that the inserter marks as new, each with the number of times that it does so. */
export const NEW_BLOCK_TYPES: Readonly<Record<string, number>> = {};
