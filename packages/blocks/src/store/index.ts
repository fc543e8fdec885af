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

/** Everything the editor knows about kinds of blocks. */
export const store = createStore(STORE_NAME, { reducer, selectors, actions });

/** What `unlock` gives for the store's selectors and for its actions. */
export type PrivateSelect = BoundSelectors<typeof selectors & typeof privateSelectors>;
export type PrivateDispatch = BoundActions<typeof actions & typeof privateActions>;

const privateParts = unlock<PrivateParts>(store);
privateParts.registerPrivateSelectors(privateSelectors);
privateParts.registerPrivateActions(privateActions);
register(store);
