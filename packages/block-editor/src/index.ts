import './styles/block-look';
import './inspector/support-controls';

export { getPxFromCssUnit } from '@veltrane/components';
export {
	AlignmentControl,
	AlignmentToolbar,
	BlockAlignmentControl,
	BlockAlignmentToolbar,
	BlockVerticalAlignmentControl,
	BlockVerticalAlignmentToolbar,
} from './toolbar/alignment-control';
export { DefaultBlockAppender } from './canvas/appender';
export { BlockInvalidWarning } from './canvas/block/invalid-warning';
export { BlockControls, BlockFormatControls, BlockIcon } from './toolbar/block-controls';
export {
	BlockContextProvider,
	BlockEdit,
	RecursionProvider,
	Warning,
	DeprecatedRecursionProvider as __experimentalRecursionProvider,
	useBlockEditContext,
	useBlockEditingMode,
	useDeprecatedHasRecursion as __experimentalUseHasRecursion,
	useHasRecursion,
	useSetting,
	useSettings,
} from './edit-context';
export { announceLostColumns } from './toolbar/announce-change';
export { detachPattern } from './toolbar/detach-pattern';
export { ChildrenStyles } from './edit-context/children-styles';
export { IsInPage } from './edit-context/is-in-page';
export { BlockMover } from './toolbar/block-mover';
export { BottomSheetSettings, blockSettingsScreens } from './inspector/block-settings-sheet';
export { BlockStyles } from './inspector/block-styles';
export { announceSelectedBlock } from './toolbar/announce-change';
export { BlockToolbar } from './toolbar/block-toolbar';
export { BlockVariationPicker } from './inserter/variation-picker/block-variation-picker';
export { useFirstLayout } from './inserter/variation-picker/use-first-layout';
export { HeadingLevelDropdown } from './toolbar/heading-level';
export { BlockList, useEditorWrapperStyles } from './canvas/block-list';
export { FloatingToolbar } from './toolbar/floating-toolbar';
export type { BaseStyles, MergedStyle, ThemeSettings } from './styles/global-styles';
export {
	getColorsAndGradients,
	getGlobalStyles,
	useGlobalStyles,
	useMobileGlobalStylesColors,
	useMultipleOriginColorsAndGradients,
} from './styles/global-styles';
export { getOwnValue } from './styles/global-styles/own-values';
export { InnerBlocks, MAX_NESTING_DEPTH, useInnerBlocksProps } from './canvas/inner-blocks';
export { Inserter, InserterButton } from './inserter';
export { InspectorAdvancedControls, InspectorControls } from './inspector/inspector-controls';
export {
	JustifyContentControl,
	JustifyToolbar,
} from './toolbar/alignment-control/justify-content-control';
export { LineHeightControl } from './inspector/line-height';
export {
	AudioPlayer,
	BlockCaption,
	BlockMediaUpdateProgress,
	Caption,
	getCaptionText,
	MEDIA_TYPE_ANY,
	MEDIA_TYPE_AUDIO,
	MEDIA_TYPE_IMAGE,
	MEDIA_TYPE_VIDEO,
	MEDIA_UPLOAD_STATE_FAILED,
	MEDIA_UPLOAD_STATE_PAUSED,
	MEDIA_UPLOAD_STATE_RESET,
	MEDIA_UPLOAD_STATE_SUCCEEDED,
	MEDIA_UPLOAD_STATE_UPLOADING,
	MediaPlaceholder,
	MediaReplaceFlow,
	MediaUpload,
	MediaUploadProgress,
	PlaceholderAction,
	PlaceholderTitle,
	URLInput,
	VIDEO_ASPECT_RATIO,
	VideoPlayer,
	addMedia,
	offerUploadOptions,
	useUploadState,
} from './media';
export {
	createCustomColorsHOC,
	FontSizePicker,
	useBorderProps as __experimentalUseBorderProps,
	useColorProps as __experimentalUseColorProps,
	useGradient as __experimentalUseGradient,
	useSpacingSizes,
	withColors,
	withFontSizes,
	withGradient,
} from './styles/preset-attributes';
export { privateApis } from './private-apis';
export { ExperimentalBlockEditorProvider as BlockEditorProvider } from './provider';
export {
	PlainText,
	RichText,
	// A phone has no inserter for what stands within a text: that is offered beside the formats.
	RichTextToolbarButton as RichTextInserterItem,
	RichTextShortcut,
	RichTextToolbarButton,
	__unstableRichTextInputEvent,
} from './rich-text';
export { store, storeConfig } from './store';
export {
	UnsupportedBlockDetails,
	useUnsupportedEditorCapabilities,
} from './canvas/unsupported-block';
export { SETTINGS_DEFAULTS } from './store/settings';
export {
	ContrastChecker,
	PanelColorGradientSettings as __experimentalPanelColorGradientSettings,
	PanelColorSettings,
} from './inspector/style-panels';
export {
	getBorderClassesAndStyles as __experimentalGetBorderClassesAndStyles,
	getColorClassesAndStyles as __experimentalGetColorClassesAndStyles,
	getColorClassName,
	getColorObjectByAttributeValues,
	getColorObjectByColorValue,
	getCustomValueFromPreset,
	getElementClassName as __experimentalGetElementClassName,
	getFontSize,
	getFontSizeClass,
	getFontSizeObjectByValue,
	getGradientClass as __experimentalGetGradientClass,
	getGradientObjectByGradientValue as __experimentalGetGradientObjectByGradientValue,
	getGradientSlugByValue,
	getGradientValueBySlug,
	getShadowClassesAndStyles as __experimentalGetShadowClassesAndStyles,
	getSpacingClassesAndStyles as __experimentalGetSpacingClassesAndStyles,
	getSpacingPresetCssVar,
	isValueSpacingPreset,
} from './styles/supports';
export { useBlockProps } from './edit-context/use-block-props';
export { useCachedTruthy } from './toolbar/use-cached-truthy';
export { useDerivedAttributes } from './edit-context/use-derived-attributes';
export {
	getReadableColor,
	getSchemeOn,
	getVisibleColor,
} from './styles/global-styles/readable-colors';
export type { FormatEditProps, PasteEvent, RichTextProps } from './rich-text';
export type { InnerBlocksOptions } from './canvas/inner-blocks';
export type { BlockEditorSettings } from './store/settings';
export { BlockSettingsButton } from './toolbar/block-settings-button';
export type { BlockEditProps } from './canvas/block/edit-props';
