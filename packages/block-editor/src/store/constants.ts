export const STORE_NAME = 'core/block-editor';

/** Kinds of blocks that the inserter marks as new, each with the number of times that it does. */
export const NEW_BLOCK_TYPES: Readonly<Record<string, number>> = {};
