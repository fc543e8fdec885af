export type { EditOptions } from './actions/edit';
export type { EntityConfig, EntityRecord, RecordKey } from './entities/types';
export * from './fetchers';
export { prepareContent } from './post-content/parsed-content';
export { store } from './store';
