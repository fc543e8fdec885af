export type { EditOptions } from './actions/edit';
export type { PreparedSave } from './actions/prepare-save';
export { isAllKept } from './actions/save';
export { RemoteChangeError } from './actions/spare-others';
export type { PrivateDispatch, PrivateSelect } from './actions/thunk';
export type { EntityConfig, EntityRecord, RecordKey } from './entities/types';
export { hasReaders } from './entities/has-readers';
export { encodeRecordKey } from './entities/record-path';
export * from './fetchers';
export { prepareContent } from './post-content/parsed-content';
export {
	type DateSettings,
	getDate,
	getDateSettings,
	getDeviceOffset,
	setDateSettings,
	toWallTime,
} from './site-time';
export { store } from './store';
export { isShared } from './sync/shared-records';
