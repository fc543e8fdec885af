export { addMedia } from './add-media';
export { BlockCaption } from './block-caption';
export { BlockMediaUpdateProgress } from './uploads/block-media-update-progress';
export { Caption, getCaptionText } from './caption';
export { getFileAttributes } from './file-attributes';
export { createMediaBlock, insertAfterSelected } from './media-blocks';
export { MediaPlaceholder } from './media-placeholder';
export { MediaReplaceFlow } from './media-replace-flow';
export {
	MEDIA_TYPE_ANY,
	MEDIA_TYPE_AUDIO,
	MEDIA_TYPE_IMAGE,
	MEDIA_TYPE_VIDEO,
} from './media-types';
export { MediaUpload } from './media-upload';
export { MediaUploadProgress } from './uploads/media-upload-progress';
export {
	MEDIA_UPLOAD_STATE_FAILED,
	MEDIA_UPLOAD_STATE_PAUSED,
	MEDIA_UPLOAD_STATE_RESET,
	MEDIA_UPLOAD_STATE_SUCCEEDED,
	MEDIA_UPLOAD_STATE_UPLOADING,
} from './uploads/upload-states';
export { PlaceholderAction, PlaceholderTitle } from './placeholder-texts';
export { URLInput } from './url-input';
export { AudioPlayer } from './players/audio-player';
export { VIDEO_ASPECT_RATIO, VideoPlayer } from './players/video-player';
export {
	askAboutUpload,
	explainStop,
	offerUploadOptions,
	useUploadState,
} from './uploads/upload-of-view';
