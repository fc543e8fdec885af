import './block-settings/register';

export * from './styles';
export {
	ExperimentalBlockCanvas,
	type BlockCanvasProps,
	useResizeCanvas as __experimentalUseResizeCanvas,
} from './canvas/block-canvas';
export { BlockList } from './canvas/block-list';
/** @public */
export {
	useBlockElement as __unstableUseBlockElement,
	useBlockRef as __unstableUseBlockRef,
} from './canvas/block-refs';
export {
	useFlashEditableBlocks,
	useTypewriter as __unstableUseTypewriter,
	useTypingObserver as __unstableUseTypingObserver,
} from './canvas/content-hooks';
export { copyToSystem } from './canvas/clipboard';
export { useGoToBlock } from './canvas/keyboard';
export { useBlockEditorAutocompleteProps } from './canvas/use-autocomplete-props';
export { BlockPatternsList as __experimentalBlockPatternsList } from './dialogs/block-patterns-list';
export { BlockRemovalWarningModal } from './dialogs/block-removal-warning-modal';
export { downloadBlob } from './media/download-blob';
export { followFilesOfHost } from './media/files-of-host';
export { MediaPlaceholder } from './media/media-placeholder';
export { MediaReplaceFlow } from './media/media-replace-flow';
export { type LibraryMedia, addFiles, tellOnlyInLibrary } from './media/upload';
export { BlockInspector } from './block-settings/block-inspector';
export { InspectorControls } from './block-settings/inspector-controls';
export { GridItemResizer } from './overlays/grid-item-resizer';
export { BlockPopover } from './overlays/block-popover';
export { InserterLibrary } from './sidebars/inserter-library';
export { ListView } from './sidebars/list-view';
export { BlockToolbar } from './toolbar/block-toolbar';
export { BlockSettingsMenu, BlockSettingsMenuControls } from './toolbar/block-settings-menu';
export {
	RichTextInputEvent as __unstableRichTextInputEvent,
	RichTextShortcut,
} from './toolbar/rich-text-keys';
export { RichTextToolbarButton } from './toolbar/rich-text-toolbar-button';
export type { ParsedPattern } from '../store/selectors/patterns';
export type { Layout } from '../styles/layout';
