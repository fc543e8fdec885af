import { createStore, register } from '@veltrane/data';
import { unlock } from '../lock-unlock';
import * as actions from './actions';
import * as privateActions from './actions/private';
import { movedActions } from './actions/retired';
import { STORE_NAME } from './constants';
import { reducer } from './reducer';
import * as selectors from './selectors';
import { movedSelectors } from './selectors/retired';

export type { EditorSettings } from './settings';

/** For registries that hold an instance of their own. */
export const storeConfig = {
	reducer,
	selectors: { ...movedSelectors, ...selectors },
	actions: { ...movedActions, ...actions },
};

/** The post that is being edited: which one it is, how it is saved, and the settings it is edited with. */
export const store = createStore<typeof selectors, typeof actions>(STORE_NAME, storeConfig);

unlock(store).registerPrivateActions(privateActions);

register(store);
