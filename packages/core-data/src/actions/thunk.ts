import type { ThunkArgs } from '@veltrane/data';
import type * as privateSelectors from '../selectors/private';
import type * as publicSelectors from '../selectors/public';
import type { ShortcutActions, ShortcutSelectors } from '../entities/shortcuts';
import type * as privateActions from './private';
import type * as publicActions from './public';

type AllSelectors = typeof publicSelectors & typeof privateSelectors & ShortcutSelectors;
type AllActions = typeof publicActions & typeof privateActions & ShortcutActions;

/** An operation that reaches all selectors and actions of the store. */
export type Thunk<Result = void> = (args: Args) => Result;

/** Named, so that the types of the actions may refer to one another. */
export interface Args extends ThunkArgs<AllSelectors, AllActions> {}

/** What `unlock` gives for the store's selectors and for its actions. */
export type PrivateSelect = Args['select'];
export type PrivateDispatch = Args['dispatch'];
