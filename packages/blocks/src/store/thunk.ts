import type { Thunk } from '@veltrane/data';

import type * as privateSelectors from './private-selectors';
import type * as selectors from './selectors';

export type BlocksThunk<Result> = Thunk<Result, typeof selectors & typeof privateSelectors>;
