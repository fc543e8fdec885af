import { lock } from './lock-unlock';

export * from './constants';
export { store } from './store';
/** @public */
export { storeConfig } from './store';

/** The parts of this package that only the editor's other packages may use. */
export const privateApis = {};

// These views show nothing, because a phone can't create patterns.
lock(privateApis, { CreatePatternModal: (): null => null, PatternsMenuItems: (): null => null });
