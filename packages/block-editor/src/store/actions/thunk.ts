import type { ThunkArgs } from '@veltrane/data';
import type * as privateSelectors from '../selectors/private';
import type * as publicSelectors from '../selectors/public';
import type * as privateActions from './private';
import type * as publicActions from './public';

type AllSelectors = typeof publicSelectors & typeof privateSelectors;
type AllActions = typeof publicActions & typeof privateActions;

/** An action that can read the whole store and dispatch further actions. */
export type Thunk<Result = void> = (args: Args) => Result;

/** An interface rather than a type alias, so that the types of the actions may refer to one another. */
export interface Args extends ThunkArgs<AllSelectors, AllActions> {}

/** The types of the store's selectors and actions after `unlock`, that is, with the private ones. */
export type Selectors = Args['select'];
export type Dispatch = Args['dispatch'];
