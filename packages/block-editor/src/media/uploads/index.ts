export { deriveAttributes } from '../../store/derive-attributes';
export { followUploads } from './follow-uploads';
export { expectAnswer } from './late-answers';
export { whenUploaded } from './ledger';
export { type UploadSettings, getIds } from './local-files';
export { isOnPhone } from '@veltrane/url';
