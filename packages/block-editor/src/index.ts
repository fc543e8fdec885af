import './styles/block-look';
import './inspector/support-controls';

export { getPxFromCssUnit } from '@veltrane/components';
export {
	AlignmentControl,
	AlignmentToolbar,
	BlockAlignmentControl,
	BlockAlignmentToolbar,
	BlockVerticalAlignmentToolbar,
} from './toolbar/alignment-control';
/** @public */
export { BlockVerticalAlignmentControl } from './toolbar/alignment-control';
/** @public */
export { DefaultBlockAppender } from './canvas/appender';
/** @public */
export { BlockInvalidWarning } from './canvas/block/invalid-warning';
export { BlockControls, BlockIcon } from './toolbar/block-controls';
/** @public */
export { BlockFormatControls } from './toolbar/block-controls';
export {
	BlockContextProvider,
	BlockEdit,
	RecursionProvider,
	Warning,
	mayDisplayParentControlsKey,
	useBlockEditContext,
	useHasRecursion,
	useSettings,
} from './edit-context';
/** @public */
export {
	DeprecatedRecursionProvider as __experimentalRecursionProvider,
	useBlockEditingMode,
	useDeprecatedHasRecursion as __experimentalUseHasRecursion,
	useSetting,
} from './edit-context';
export { announceLostColumns } from './toolbar/announce-change';
export { detachPattern } from './toolbar/detach-pattern';
export { ChildrenStyles } from './edit-context/children-styles';
export { IsInPage } from './edit-context/is-in-page';
/** @public */
export { BlockMover } from './toolbar/block-mover';
export { BottomSheetSettings, blockSettingsScreens } from './inspector/block-settings-sheet';
export { BlockStyles } from './inspector/block-styles';
export { announceBlock, announceSelectedBlock } from './toolbar/announce-selected-block';
export { BlockToolbar } from './toolbar/block-toolbar';
export { useEnteredTools } from './toolbar/enter-tools';
export { BlockVariationPicker } from './inserter/variation-picker/block-variation-picker';
export { useFirstLayout } from './inserter/variation-picker/use-first-layout';
export { HeadingLevelDropdown } from './toolbar/heading-level';
export { BlockList, useEditorWrapperStyles } from './canvas/block-list';
export { FloatingToolbar, useFloatingToolbarHeight } from './toolbar/floating-toolbar';
export type { BaseStyles, MergedStyle, ThemeSettings } from './styles/global-styles';
export {
	getBackground,
	getColorsAndGradients,
	getGlobalStyles,
	GlobalStylesContext,
	OnBackground,
	useGlobalStyles,
	useLabelColor,
	useMobileGlobalStylesColors,
	useMultipleOriginColorsAndGradients,
} from './styles/global-styles';
export { getPageColors } from './styles/global-styles/merged-styles';
export { getOwnValue } from './styles/global-styles/own-values';
export { InnerBlocks, MAX_NESTING_DEPTH, useInnerBlocksProps } from './canvas/inner-blocks';
export { Inserter, InserterButton } from './inserter';
export { InspectorAdvancedControls, InspectorControls } from './inspector/inspector-controls';
export { JustifyContentControl } from './toolbar/alignment-control/justify-content-control';
/** @public */
export { JustifyToolbar } from './toolbar/alignment-control/justify-content-control';
/** @public */
export { LineHeightControl } from './inspector/line-height';
export {
	AudioPlayer,
	BlockCaption,
	Caption,
	getCaptionText,
	MEDIA_TYPE_ANY,
	MEDIA_TYPE_AUDIO,
	MEDIA_TYPE_IMAGE,
	MEDIA_TYPE_VIDEO,
	MediaPlaceholder,
	MediaUpload,
	MediaUploadProgress,
	PlaceholderAction,
	PlaceholderTitle,
	VIDEO_ASPECT_RATIO,
	VideoPlayer,
	addMedia,
	createMediaBlock,
	getFileAttributes,
	insertAfterSelected,
	askAboutUpload,
	explainStop,
	offerUploadOptions,
	useUploadState,
} from './media';
/** @public */
export {
	BlockMediaUpdateProgress,
	MEDIA_UPLOAD_STATE_FAILED,
	MEDIA_UPLOAD_STATE_PAUSED,
	MEDIA_UPLOAD_STATE_RESET,
	MEDIA_UPLOAD_STATE_SUCCEEDED,
	MEDIA_UPLOAD_STATE_UPLOADING,
	MediaReplaceFlow,
	URLInput,
} from './media';
export {
	useBorderProps as __experimentalUseBorderProps,
	useColorProps as __experimentalUseColorProps,
	useSpacingSizes,
} from './styles/preset-attributes';
/** @public */
export {
	createCustomColorsHOC,
	FontSizePicker,
	useGradient as __experimentalUseGradient,
	withColors,
	withFontSizes,
	withGradient,
} from './styles/preset-attributes';
export { privateApis } from './private-apis';
export { ExperimentalBlockEditorProvider as BlockEditorProvider } from './provider';
export { PlainText, RichText, RichTextToolbarButton } from './rich-text';
export { readOwn, selectLastText } from './rich-text/paste';
/** @public */
export {
	// By this name, plug-ins offer what can be inserted into a text, such as a small picture. On the phone it
	// becomes one more button beside bold and italic.
	RichTextToolbarButton as RichTextInserterItem,
	RichTextShortcut,
	__unstableRichTextInputEvent,
} from './rich-text';
export { store } from './store';
/** @public */
export { storeConfig } from './store';
export {
	UnsupportedBlockDetails,
	useUnsupportedEditorCapabilities,
} from './canvas/unsupported-block';
/** @public */
export { SETTINGS_DEFAULTS } from './store/settings';
export {
	PanelColorGradientSettings as __experimentalPanelColorGradientSettings,
	PanelColorSettings,
} from './inspector/style-panels';
/** @public */
export { ContrastChecker } from './inspector/style-panels';
export {
	getColorObjectByAttributeValues,
	getColorObjectByColorValue,
	getGradientSlugByValue,
	getGradientValueBySlug,
} from './styles/supports';
/** @public */
export {
	getBorderClassesAndStyles as __experimentalGetBorderClassesAndStyles,
	getColorClassesAndStyles as __experimentalGetColorClassesAndStyles,
	getColorClassName,
	getCustomValueFromPreset,
	getElementClassName as __experimentalGetElementClassName,
	getFontSize,
	getFontSizeClass,
	getFontSizeObjectByValue,
	getGradientClass as __experimentalGetGradientClass,
	getGradientObjectByGradientValue as __experimentalGetGradientObjectByGradientValue,
	getShadowClassesAndStyles as __experimentalGetShadowClassesAndStyles,
	getSpacingClassesAndStyles as __experimentalGetSpacingClassesAndStyles,
	getSpacingPresetCssVar,
	isValueSpacingPreset,
} from './styles/supports';
export { useBlockProps } from './edit-context/use-block-props';
/** @public */
export { useCachedTruthy } from './toolbar/use-cached-truthy';
export { useDerivedAttributes } from './edit-context/use-derived-attributes';
export {
	getHintColor,
	getReadableColor,
	getSchemeOn,
	getVisibleColor,
} from './styles/global-styles/readable-colors';
export type { FormatEditProps, PasteEvent, RichTextProps } from './rich-text';
export type { InnerBlocksOptions } from './canvas/inner-blocks';
export type { BlockEditorSettings } from './store/settings';
/** @public */
export { BlockSettingsButton } from './toolbar/block-settings-button';
export type { BlockEditProps } from './canvas/block/edit-props';
