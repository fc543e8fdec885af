import { type MediaUploadOptions, mediaUpload as upload } from './media-upload';

/**
 * Uploads files to the site's library. On a phone, the host does that, so this module is only loaded by the
 * first call.
 */
export const mediaUpload = (options: MediaUploadOptions): Promise<void> => upload(options);
