import {
	type BoundActions,
	type BoundSelectors,
	type PrivateParts,
	createStore,
	register,
} from '@veltrane/data';

import { unlock } from '../lock-unlock';
import * as actions from './actions';
import { STORE_NAME } from './constants';
import * as privateActions from './private-actions';
import * as privateSelectors from './private-selectors';
import { reducer } from './reducer';
import * as selectors from './selectors';

/** The store with all that the editor knows about block types. */
export const store = createStore(STORE_NAME, { reducer, selectors, actions });

/** The selectors that `unlock` returns for this store. `PrivateDispatch` contains the actions. */
export type PrivateSelect = BoundSelectors<typeof selectors & typeof privateSelectors>;
export type PrivateDispatch = BoundActions<typeof actions & typeof privateActions>;

const privateParts = unlock<PrivateParts>(store);
privateParts.registerPrivateSelectors(privateSelectors);
privateParts.registerPrivateActions(privateActions);
register(store);
