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

/** What `unlock` gives for the store's selectors and for its actions. */
export type PrivateSelect = BoundSelectors<typeof storeConfig.selectors & typeof privateSelectors>;
export type PrivateDispatch = BoundActions<typeof storeConfig.actions & typeof privateActions>;

/**
 * The browser's edition of the edited post's store, which saves through the site and knows templates and
 * panels. The default registry holds the phone's under the same name: this one lives in a registry within it.
 */
export const store = createStore(STORE_NAME, storeConfig);

const privateParts = unlock<PrivateParts>(store);
privateParts.registerPrivateActions(privateActions);
privateParts.registerPrivateSelectors(privateSelectors);
