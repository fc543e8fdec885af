import { type PrivateParts, createStore, register } from '@veltrane/data';
import { unlock } from '../lock-unlock';
import * as privateActions from './actions/private';
import * as actions from './actions/public';
import { STORE_NAME } from './constants';
import * as privateSelectors from './selectors/private';
import * as selectors from './selectors/public';
import { reducer } from './state';

export type { Dispatch as PrivateDispatch, Selectors as PrivateSelect } from './actions/thunk';
export { NEW_BLOCK_TYPES } from './constants';
/** @public */
export { STORE_NAME } from './constants';
export * from './private-settings';
export type { BlockPattern, SyncedPatternRecord } from './selectors/patterns';
export {
	type BlockEditorSettings,
	type MadeSettings,
	PASSED_ON,
	SETTINGS_DEFAULTS,
} from './settings';
export type { BlockSelection, InserterMediaCategory } from './state/types';

/** The parts of the store, for registries that create an instance of their own. */
export const storeConfig = { reducer, selectors, actions };

/** The store of the open post: its blocks, the selection, and the settings of the editor. */
export const store = createStore(STORE_NAME, { ...storeConfig, persist: ['preferences'] });

const privateParts = unlock<PrivateParts>(store);
privateParts.registerPrivateSelectors(privateSelectors);
privateParts.registerPrivateActions(privateActions);

register(store);

declare module '@veltrane/data' {
	interface StoresByName {
		'core/block-editor': typeof store;
	}
}
