export const STORE_NAME = 'core';

/** The field that identifies a record, unless its entity names another one. */
export const DEFAULT_ENTITY_KEY = 'id';
