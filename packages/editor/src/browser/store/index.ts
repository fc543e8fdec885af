import {
	type BoundActions,
	type BoundSelectors,
	type PrivateParts,
	createStore,
} from '@veltrane/data';
import { unlock } from '../../lock-unlock';
import { storeConfig as phone } from '../../store';
import * as sharedPrivateActions from '../../store/actions/private';
import { STORE_NAME } from '../../store/constants';
import * as privateSelectors from './private-selectors';
import { reducer } from './reducer';
import { saveDirtyEntities } from './save-entities';
import { autosave, isEditedPostAutosaveable, isEditedPostSaveable, refreshPost } from './saving';
import * as templateActions from './template-actions';

export const storeConfig = {
	reducer,
	selectors: { ...phone.selectors, isEditedPostSaveable, isEditedPostAutosaveable },
	actions: { ...phone.actions, autosave },
};

const privateActions = {
	...sharedPrivateActions,
	...templateActions,
	refreshPost,
	saveDirtyEntities,
};

/** The selectors and the actions of the store as `unlock` returns them, including the private ones. */
export type PrivateSelect = BoundSelectors<typeof storeConfig.selectors & typeof privateSelectors>;
export type PrivateDispatch = BoundActions<typeof storeConfig.actions & typeof privateActions>;

/**
 * The browser's edition of the store for the edited post. It saves through the site, and has the state of
 * templates and panels. The default registry contains the phone's edition under the same name, so this one is
 * used in a registry inside it.
 */
export const store = createStore(STORE_NAME, storeConfig);

const privateParts = unlock<PrivateParts>(store);
privateParts.registerPrivateActions(privateActions);
privateParts.registerPrivateSelectors(privateSelectors);
