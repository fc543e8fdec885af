import type { ThunkArgs } from '@veltrane/data';
import type * as selectors from '../selectors';
import type * as privateSelectors from '../selectors/private';
import type * as privateActions from './private';
import type * as actions from '.';

/** This is an interface and no type alias, so that the types of the actions can refer to each other. */
export interface Args extends ThunkArgs<
	typeof selectors & typeof privateSelectors,
	typeof actions & typeof privateActions
> {}

export type Thunk<Result = void> = (args: Args) => Result;

/** The selectors and the actions of the store as `unlock` returns them, including the private ones. */
export type PrivateSelect = Args['select'];
export type PrivateDispatch = Args['dispatch'];
