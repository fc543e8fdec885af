import { type MediaUploadOptions, mediaUpload as upload } from './media-upload';

/**
 * Uploads files to the site's library. On a phone, the host does that. A phone's bundle runs an imported
 * module only when one of its exports is first used, so `media-upload` doesn't run before this function is
 * called.
 */
export const mediaUpload = (options: MediaUploadOptions): Promise<void> => upload(options);
