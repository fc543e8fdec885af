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

/** What the store is made of, for registries that hold an instance of their own. */
export const storeConfig = { reducer, selectors, actions };

/** The open post: its blocks, what is selected in it, and the settings it is edited with. */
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
