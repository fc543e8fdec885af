export { deriveAttributes } from '../../store/derive-attributes';
export { followUploads } from './follow-uploads';
export { whenUploaded } from './ledger';
export { type UploadSettings, getIds, isOnPhone } from './local-files';
