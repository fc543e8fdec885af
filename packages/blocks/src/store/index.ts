import { createStore, register } from '@veltrane/data';

import { unlock } from '../lock-unlock';
import * as actions from './actions';
import { STORE_NAME } from './constants';
import * as privateActions from './private-actions';
import * as privateSelectors from './private-selectors';
import { reducer } from './reducer';
import * as selectors from './selectors';

/** Everything the editor knows about kinds of blocks. */
export const store = createStore(STORE_NAME, { reducer, selectors, actions });

unlock(store).registerPrivateSelectors(privateSelectors);
unlock(store).registerPrivateActions(privateActions);
register(store);
