import './block-look';
import './support-controls';

export { getPxFromCssUnit } from '@veltrane/components';
export {
	AlignmentControl,
	AlignmentToolbar,
	BlockAlignmentControl,
	BlockAlignmentToolbar,
	BlockVerticalAlignmentControl,
	BlockVerticalAlignmentToolbar,
} from './alignment-control';
export { DefaultBlockAppender } from './appender';
export { BlockInvalidWarning } from './block/invalid-warning';
export { BlockControls, BlockFormatControls, BlockIcon } from './block-controls';
export {
	BlockContextProvider,
	BlockEdit,
	RecursionProvider,
	Warning,
	DeprecatedRecursionProvider as __experimentalRecursionProvider,
	useBlockEditContext,
	useDeprecatedHasRecursion as __experimentalUseHasRecursion,
	useHasRecursion,
	useSetting,
	useSettings,
} from './block-edit';
export { BlockMover } from './block-mover';
export { BottomSheetSettings, blockSettingsScreens } from './block-settings-sheet';
export { BlockStyles } from './block-styles';
export { BlockToolbar } from './block-toolbar';
export { BlockVariationPicker } from './block-variation-picker';
export { HeadingLevelDropdown } from './heading-level';
export { BlockList, useEditorWrapperStyles } from './block-list';
export { FloatingToolbar } from './floating-toolbar';
export type { BaseStyles, MergedStyle, ThemeSettings } from './global-styles';
export {
	getColorsAndGradients,
	getGlobalStyles,
	useGlobalStyles,
	useMobileGlobalStylesColors,
	useMultipleOriginColorsAndGradients,
} from './global-styles';
export { InnerBlocks, MAX_NESTING_DEPTH, useInnerBlocksProps } from './inner-blocks';
export { Inserter, InserterButton } from './inserter';
export {
	BlockSettingsButton,
	InspectorAdvancedControls,
	InspectorControls,
} from './inspector-controls';
export { JustifyContentControl, JustifyToolbar } from './justify-content-control';
export { LineHeightControl } from './line-height';
export {
	BlockCaption,
	BlockMediaUpdateProgress,
	Caption,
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
	URLInput,
} from './media';
export {
	createCustomColorsHOC,
	FontSizePicker,
	useBorderProps as __experimentalUseBorderProps,
	useColorProps as __experimentalUseColorProps,
	useGradient as __experimentalUseGradient,
	withColors,
	withFontSizes,
	withGradient,
} from './preset-attributes';
export { privateApis } from './private-apis';
export { ExperimentalBlockEditorProvider as BlockEditorProvider } from './provider';
export {
	PlainText,
	RichText,
	RichTextShortcut,
	RichTextToolbarButton,
	__unstableRichTextInputEvent,
} from './rich-text';
export { store, storeConfig } from './store';
export { UnsupportedBlockDetails, useUnsupportedEditorCapabilities } from './unsupported-block';
export { SETTINGS_DEFAULTS } from './store/settings';
export {
	ContrastChecker,
	PanelColorGradientSettings as __experimentalPanelColorGradientSettings,
	PanelColorSettings,
} from './style-panels';
export {
	getBorderClassesAndStyles as __experimentalGetBorderClassesAndStyles,
	getColorClassesAndStyles as __experimentalGetColorClassesAndStyles,
	getColorClassName,
	getColorObjectByAttributeValues,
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
} from './supports';
export { useBlockProps } from './use-block-props';
export { useCachedTruthy } from './use-cached-truthy';
export { useDerivedAttributes } from './use-derived-attributes';
export type { FormatEditProps, RichTextProps } from './rich-text';
export type { InnerBlocksOptions } from './inner-blocks';
export type { BlockEditorSettings } from './store/settings';
