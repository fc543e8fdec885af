import { lock } from './lock-unlock';

export * from './constants';
export { store } from './store';
/** @public */
export { storeConfig } from './store';

/** What the editor's other packages may use of this one. */
export const privateApis = {};

// A phone makes no patterns, so there is nothing to show.
lock(privateApis, { CreatePatternModal: (): null => null, PatternsMenuItems: (): null => null });
