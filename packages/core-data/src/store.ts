import { type PrivateParts, createStore, joinTables, register } from '@veltrane/data';
import * as privateActions from './actions/private';
import * as actions from './actions/public';
import { STORE_NAME } from './entities/constants';
import { unlock } from './lock-unlock';
import * as resolvers from './resolvers';
import * as privateSelectors from './selectors/private';
import * as selectors from './selectors/public';
import { shortcutActions, shortcutResolvers, shortcutSelectors } from './entities/shortcuts';
import { reducer } from './state';

/** The store for the server's records, their unsaved edits and the undo history. */
export const store = createStore(STORE_NAME, {
	reducer,
	actions: joinTables(actions, shortcutActions),
	selectors: joinTables(selectors, shortcutSelectors),
	resolvers: joinTables(resolvers, shortcutResolvers),
});

const privateParts = unlock<PrivateParts>(store);
privateParts.registerPrivateSelectors(privateSelectors);
privateParts.registerPrivateActions(privateActions);

register(store);
