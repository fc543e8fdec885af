import type { ThunkArgs } from '@veltrane/data';
import type * as privateSelectors from '../selectors/private';
import type * as publicSelectors from '../selectors/public';
import type { ShortcutActions, ShortcutSelectors } from '../entities/shortcuts';
import type * as privateActions from './private';
import type * as publicActions from './public';

type AllSelectors = typeof publicSelectors & typeof privateSelectors & ShortcutSelectors;
type AllActions = typeof publicActions & typeof privateActions & ShortcutActions;

/** An action that is a function. It gets all selectors and actions of the store, including the private ones. */
export type Thunk<Result = void> = (args: Args) => Result;

/** This is an interface and no type alias, so that the types of the actions can refer to each other. */
export interface Args extends ThunkArgs<AllSelectors, AllActions> {}

/** The selectors and the actions of the store as `unlock` returns them, including the private ones. */
export type PrivateSelect = Args['select'];
export type PrivateDispatch = Args['dispatch'];
