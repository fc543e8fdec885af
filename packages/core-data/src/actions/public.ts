export * from './receive';
export { __unstableCreateUndoLevel, editEntityRecord, redo, undo } from './edit';
export {
	__experimentalSaveSpecifiedEntityEdits,
	saveEditedEntityRecord,
	saveEntityRecord,
} from './save';
export { deleteEntityRecord } from './delete';
export { __experimentalBatch } from './batch';
export { __unstableAcquireStoreLock, __unstableReleaseStoreLock } from '../locks/actions';
