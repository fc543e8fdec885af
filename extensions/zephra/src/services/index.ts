// The phone needs none of these services at start-up: their queues, client and stores are created when this
// module is first loaded.
/** @public */
export { analytics } from './analytics/analytics';
export { useAnalytics } from './analytics/use-analytics';
export * from './connection/action-types';
/** @public */
export { client, zephraConfigGet, zephraConfigHas } from './connection/client';
export * from './connection/errors';
/** @public */
export { STORE_ID } from './connection/state';
export { useConnection } from './connection/use-connection';
export * from './editor-plugins';
/** @public */
export { FETCH_ZEPHRA_MODULES, UPDATE_ZEPHRA_MODULE_STATUS } from './modules/controls';
/** @public */
export { SET_MODULE_UPDATING, SET_ZEPHRA_MODULES, ZEPHRA_MODULES_STORE_ID } from './modules/store';
export { useModuleStatus } from './modules/use-module-status';
