// Names of the block editor that this package offered before there was one.
/** @public */
export {
	BlockControls,
	BlockEdit,
	BlockFormatControls,
	DefaultBlockAppender,
	InspectorControls,
	MediaPlaceholder,
	PlainText,
	RichText,
	RichTextInserterItem,
	RichTextShortcut,
	RichTextToolbarButton,
	URLInput,
	__unstableRichTextInputEvent,
	createCustomColorsHOC,
	getColorClassName,
	getColorObjectByAttributeValues,
	getColorObjectByColorValue,
	withColors,
	withFontSizes,
} from '@veltrane/block-editor';
export { AutosaveMonitor } from './autosave-monitor';
export { ErrorBoundary } from './error-boundary/error-boundary';
export { setGalleryGeneration } from './gallery-generation';
/** @public */
export { EditorHelpTopics } from './help/views';
/** @public */
export { EditorHistoryRedo, EditorHistoryUndo } from './history/history-buttons';
export type { MediaUploadOptions, UploadedMedia } from './media-upload';
/** @public */
export { mediaUpload } from './on-demand';
/** @public */
export { privateApis } from './private-apis';
export { OfflineStatus } from './offline-status';
export { EditorProvider, type EditorProviderProps } from './provider/editor-provider';
export { stopAnswering } from './provider/host-requests';
export { store } from './store';
export type { EditorSettings } from './store';
export { PostTitle, type PostTitleHandle } from './title/post-title';
