export { deriveAttributes } from '../../store/derive-attributes';
export { followUploads } from './follow-uploads';
export { owe, oweAnswer } from './debts';
export { findEnd } from './ledger';
export { type UploadSettings, getIds } from './local-files';
export { mediumOf } from './medium';
export { offerUploadOptions, readUploadState } from './upload-of-view';
