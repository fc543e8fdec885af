// The kit's names, one folder after the other. Helpers that only the kit itself uses stay inside.
export {
	BlockQuotation,
	Circle,
	G,
	HorizontalRule,
	Path,
	Polygon,
	Rect,
	SVG,
} from '@veltrane/drawing';
export { ALIGNMENT_BREAKPOINTS, alignmentHelpers, WIDE_ALIGNMENTS } from './alignment';
export {
	__unstableAutocompletionItemsFill,
	__unstableAutocompletionItemsSlot,
	Autocomplete,
} from './autocomplete';
export type { AutocompleteProps, Completer, CompleterOption, Completion } from './autocomplete';
export { Badge } from './badge';
export { BaseControl } from './base-control';
export { hasSplitBorders as __experimentalHasSplitBorders } from './border';
export {
	BottomSheet,
	BottomSheetConsumer,
	BottomSheetContext,
	BottomSheetProvider,
} from './bottom-sheet';
export type { BottomSheetProps, SheetContext, SheetListProps } from './bottom-sheet';
export { Button } from './button';
export type { ButtonProps } from './button';
export type { CellProps } from './cell';
export { getClipboard, setClipboard } from './clipboard';
export { ColorIndicator } from './color-indicator';
export type { ColorIndicatorProps } from './color-indicator';
export { ColorPalette } from './color-palette';
export type { ColorPaletteProps, PaletteColor, PaletteGradient } from './color-palette';
export { ColorPicker } from './color-picker';
export type { ColorPickerProps } from './color-picker';
export { ColorSettings } from './color-settings';
export type { ColorSettingsParams } from './color-settings';
export { colorsUtils } from './colors-utils';
export { getPxFromCssUnit } from './css-length';
export type { LengthOptions } from './css-length';
export {
	convertUnitToMobile,
	CSS_UNITS,
	filterUnitsWithSettings,
	getValueAndUnit,
	useConvertUnitToMobile,
	useCustomUnits as __experimentalUseCustomUnits,
} from './css-units';
export type { CssUnit, RawLength } from './css-units';
export { Disabled } from './disabled';
export { Draggable, DraggableTrigger } from './draggable';
export type { DraggableProps, DraggableTriggerProps, DragPosition } from './draggable';
export { Dropdown } from './dropdown';
export type { DropdownArgs, DropdownProps } from './dropdown';
export { DropdownMenu } from './dropdown-menu';
export type { Controls, DropdownMenuProps, MenuControl } from './dropdown-menu';
export { ExternalLink } from './external-link';
export {
	FocalPointPicker,
	FocalPointSettingsPanel,
	IMAGE_DEFAULT_FOCAL_POINT,
} from './focal-point-picker';
export type { FocalPoint, FocalPointPickerProps, FocalPointSettings } from './focal-point-picker';
export { FontSizePicker } from './font-size-picker';
export type { FontSize, FontSizePickerProps } from './font-size-picker';
export { FooterMessageLink } from './footer-message-link';
export {
	ColorControl,
	CycleSelectControl,
	FooterMessageControl,
	RadioControl,
	RangeControl,
	SelectControl,
	ToggleControl,
} from './form-controls';
export { Gradient } from './gradient';
export type { GradientProps } from './gradient';
export {
	useFocusOutside,
	withConstrainedTabbing,
	withFallbackStyles,
	withFilters,
	withFocusOutside,
	withFocusReturn,
	withNotices,
	withSpokenMessages,
} from './higher-order';
export type { NoticesProps, SpokenMessagesProps } from './higher-order';
export { HTMLTextInput } from './html-text-input';
export { Drelvin, Icon, Ortaglyphs } from './icon';
export type { IconProps, IconSource } from './icon';
export { Image, ImageEditingButton } from './image';
export type { ImageData, ImageEditingButtonProps, ImageProps, MediaEditOption } from './image';
export { LinkPicker, LinkPickerScreen, readCopiedURL } from './link-picker';
export type { LinkPickerProps, PickedLink } from './link-picker';
export { LinkSettings, LinkSettingsNavigation, LinkSettingsScreen } from './link-settings';
export type {
	LinkAttributes,
	LinkSettingsNavigationProps,
	LinkSettingsOptions,
	LinkSettingsProps,
} from './link-settings';
export {
	KeyboardAvoidingView,
	KeyboardAwareList as KeyboardAwareFlatList,
} from './keyboard-aware-list';
export type { KeyboardAwareListHandle, KeyboardAwareListProps } from './keyboard-aware-list';
export { Notice, NoticeList } from './notice';
export type { NoticeListProps, NoticeProps } from './notice';
export { PanelActions } from './panel-actions';
export type { PanelAction } from './panel-actions';
export { privateApis } from './private-apis';
export { PanelBody } from './panel';
export { Picker } from './picker';
export type { PickerHandle, PickerOption, PickerProps } from './picker';
export { QueryControls } from './query-controls';
export type { QueryControlsProps } from './query-controls';
export { ResizableBox } from './resizable-box';
export { SandBox } from './sandbox';
export type { SandBoxProps } from './sandbox';
export { SearchControl } from './search-control';
export { SegmentedControl, SegmentedControl as SegmentedControls } from './segmented-control';
export type { SegmentedControlProps } from './segmented-control';
export { createSlotFill, Fill, Provider as SlotFillProvider, Slot } from './slot-fill';
export { Spinner } from './spinner';
export { StyleProvider as __experimentalStyleProvider } from './style-provider';
export { BottomSheetSelectControl, BottomSheetTextControl } from './sub-sheet-controls';
export type {
	BottomSheetSelectControlProps,
	BottomSheetTextControlProps,
	SelectOption,
} from './sub-sheet-controls';
export { Text as __experimentalText } from './text';
export { TextControl } from './text-control';
export type { TextControlProps } from './text-control';
export { TextareaControl } from './textarea-control';
export {
	Toolbar,
	ToolbarButton,
	ToolbarContext as __experimentalToolbarContext,
	ToolbarDropdownMenu,
	ToolbarGroup,
	ToolbarItem,
} from './toolbar';
export type { ToolbarControl, ToolbarGroupProps, ToolbarProps } from './toolbar';
export { Tooltip } from './tooltip';
export type { TooltipPosition, TooltipProps } from './tooltip';
export { UnitControl } from './unit-control';
export type { UnitControlProps } from './unit-control';
export { warning } from './warning';
