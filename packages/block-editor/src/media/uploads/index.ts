export { deriveAttributes } from '../../store/derive-attributes';
export { type UploadSettings, followUploads } from './follow-uploads';
export { whenUploaded } from './ledger';
export { isOnPhone } from './local-files';
