import type { ThunkArgs } from '@veltrane/data';
import type * as selectors from '../selectors';
import type * as privateSelectors from '../selectors/private';
import type * as privateActions from './private';
import type * as actions from '.';

/** Named, so that the types of the actions may refer to one another. */
export interface Args extends ThunkArgs<
	typeof selectors & typeof privateSelectors,
	typeof actions & typeof privateActions
> {}

export type Thunk<Result = void> = (args: Args) => Result;

/** What `unlock` gives for the store's selectors and for its actions. */
export type PrivateSelect = Args['select'];
export type PrivateDispatch = Args['dispatch'];
