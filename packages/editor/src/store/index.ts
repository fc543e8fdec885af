import { type PrivateParts, createStore, joinTables, register } from '@veltrane/data';
import { unlock } from '../lock-unlock';
import * as actions from './actions';
import * as privateActions from './actions/private';
import { movedActions } from './actions/retired';
import { STORE_NAME } from './constants';
import { reducer } from './reducer';
import * as selectors from './selectors';
import * as privateSelectors from './selectors/private';
import { movedSelectors } from './selectors/retired';

export type { PrivateDispatch, PrivateSelect } from './actions/thunk';
export type { EditorSettings } from './settings';
export type { InsertionPoint } from './state';
export * from './undo-rules';

/** For registries that hold an instance of their own. */
export const storeConfig = {
	reducer,
	// It costs a phone no more than a word to the host.
	initialState: { editorSettings: { autosaveInterval: 1 } },
	selectors: joinTables(movedSelectors, selectors),
	actions: joinTables(movedActions, actions),
};

/**
 * The post that is being edited: which one it is, how it is saved, and the settings it is edited with. This
 * is the phone's edition; in a registry that holds the browser's, its name leads to that one.
 */
export const store = createStore<typeof selectors, typeof actions>(STORE_NAME, storeConfig);

const privateParts = unlock<PrivateParts>(store);
privateParts.registerPrivateActions(privateActions);
privateParts.registerPrivateSelectors(privateSelectors);

register(store);

declare module '@veltrane/data' {
	interface StoresByName {
		'core/editor': typeof store;
	}
}
