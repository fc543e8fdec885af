export { EntityProvider, type EntityProviderProps, useEntityId } from './entity-provider';
export { useEntityBlockEditor } from './use-entity-block-editor';
export { useEntityProp } from './use-entity-prop';
export { __experimentalUseEntityRecords } from './former-names';
/** @public */
export {
	__experimentalUseEntityRecord,
	__experimentalUseResourcePermissions,
} from './former-names';
export { type EntityRecordResult, type QueryOptions, useEntityRecord } from './use-entity-record';
export { type EntityRecordsResult, useEntityRecords } from './use-entity-records';
export { type ResourcePermissions, useResourcePermissions } from './use-resource-permissions';
