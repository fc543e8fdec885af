export * from './receive';
export { __unstableCreateUndoLevel, editEntityRecord, redo, undo } from './edit';
export { getOrLoadEntitiesConfig } from './load-entities';
export { __unstableAcquireStoreLock, __unstableReleaseStoreLock } from '../locks/actions';
