export { deriveAttributes } from '../../store/derive-attributes';
export { followUploads, isText } from './follow-uploads';
export { owe, oweAnswer } from './debts';
export { type UploadSettings, getIds, shownFilesIn } from './local-files';
export { areSameMedium, mediumOf } from './medium';
export { findEnd } from './phone-files';
export { offerUploadOptions, readUploadState } from './upload-of-view';
