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

/** The configuration of this store, for registries that create an instance of their own. */
export const storeConfig = {
	reducer,
	// An autosave each second is no burden for a phone, as it only tells the host that the post has changed.
	initialState: { editorSettings: { autosaveInterval: 1 } },
	selectors: joinTables(movedSelectors, selectors),
	actions: joinTables(movedActions, actions),
};

/**
 * The store for the edited post: which post it is, how its saves are going, and the editor's settings. This
 * is the phone's edition. In a registry that contains the browser's edition, this descriptor gives access to
 * that one, as both have the same name.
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
