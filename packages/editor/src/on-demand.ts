import { type MediaUploadOptions, mediaUpload as upload } from './media-upload';

/** Sends files to the site's library. A phone leaves that to its host, and loads this at the first call. */
export const mediaUpload = (options: MediaUploadOptions): Promise<void> => upload(options);
