// The exports of the kit in alphabetical order. Helpers that only the kit uses are not exported.
export { BlockQuotation, HorizontalRule } from '@veltrane/drawing';
/** @public */
export { Circle, G, Path, Polygon, Rect, SVG } from '@veltrane/drawing';
export { ALIGNMENT_BREAKPOINTS, alignmentHelpers, WIDE_ALIGNMENTS } from './css/alignment';
export { __unstableAutocompletionItemsSlot, Autocomplete } from './writing/autocomplete';
/** @public */
export { __unstableAutocompletionItemsFill } from './writing/autocomplete';
export type {
	AutocompleteProps,
	Completer,
	CompleterOption,
	Completion,
} from './writing/autocomplete';
export { Badge } from './basics/badge';
export { BaseControl } from './controls/base-control';
/** @public */
export { hasSplitBorders as __experimentalHasSplitBorders } from './css/border';
export { BottomSheet, BottomSheetContext, BottomSheetProvider } from './sheet/bottom-sheet';
export { SheetPage } from './sheet/bottom-sheet/sheet-page';
/** @public */
export { BottomSheetConsumer } from './sheet/bottom-sheet';
export type { BottomSheetProps, SheetContext, SheetListProps } from './sheet/bottom-sheet';
export {
	afterAllSheets,
	afterClosingSheets,
	beforeHostScreen,
	isKeyboardReturning,
} from './sheet/closing-sheets';
export { Button } from './toolbar/button';
export type { ButtonProps } from './toolbar/button';
export type { CellProps } from './controls/cell';
export { Chevron } from './controls/cell';
export { getClipboard, setClipboard, shareClipboard } from './writing/clipboard';
export { ColorIndicator } from './color/color-indicator';
export type { ColorIndicatorProps } from './color/color-indicator';
export { ColorPalette } from './color/color-palette';
export type { ColorPaletteProps, PaletteColor, PaletteGradient } from './color/color-palette';
export { ColorPicker } from './color/color-picker';
export type { ColorPickerProps } from './color/color-picker';
export { ColorSettings } from './color/color-settings';
export type { ColorSettingsParams } from './color/color-settings';
export { colorsUtils } from './color/color-kinds';
export { getPxFromCssUnit } from './css/css-length';
export type { LengthOptions } from './css/css-length';
export {
	convertUnitToMobile,
	CSS_UNITS,
	filterUnitsWithSettings,
	getValueAndUnit,
	useConvertUnitToMobile,
	useCustomUnits as __experimentalUseCustomUnits,
} from './css/css-units';
export type { CssUnit, RawLength } from './css/css-units';
export { Disabled } from './composition/disabled';
export { Draggable, DraggableTrigger } from './basics/draggable';
export type { DraggableProps, DraggableTriggerProps, DragPosition } from './basics/draggable';
export { Dropdown } from './toolbar/dropdown';
export type { DropdownArgs, DropdownProps } from './toolbar/dropdown';
export { DropdownMenu } from './toolbar/dropdown-menu';
export type { Controls, DropdownMenuProps, MenuControl } from './toolbar/dropdown-menu';
export { ExplanationSheet } from './sheet/explanation-sheet';
export { ExternalLink } from './link/external-link';
export {
	FocalPointPicker,
	FocalPointSettingsPanel,
	IMAGE_DEFAULT_FOCAL_POINT,
} from './media/focal-point-picker';
export type {
	FocalPoint,
	FocalPointPickerProps,
	FocalPointSettings,
} from './media/focal-point-picker';
export { FontSizePicker } from './controls/font-size-picker';
export type { FontSize, FontSizePickerProps } from './controls/font-size-picker';
export { FooterMessageLink } from './link/footer-message-link';
export {
	ColorControl,
	CycleSelectControl,
	FooterMessageControl,
	RadioControl,
	RangeControl,
	SelectControl,
	ToggleControl,
} from './controls/form-controls';
export { Gradient, getGradientColorGroup } from './color/gradient';
export type { GradientProps } from './color/gradient';
export { useFocusOutside, withFilters } from './composition/higher-order';
/** @public */
export {
	withConstrainedTabbing,
	withFallbackStyles,
	withFocusOutside,
	withFocusReturn,
	withNotices,
	withSpokenMessages,
} from './composition/higher-order';
export type { NoticesProps, SpokenMessagesProps } from './composition/higher-order';
export { HTMLTextInput } from './writing/html-text-input';
export { onceInBlocks } from './writing/once-in-blocks';
export { Icon } from './basics/icon';
/** @public */
export { Drelvin, Ortaglyphs } from './basics/icon';
export type { IconProps, IconSource } from './basics/icon';
export { Image, ImageEditingButton, UploadProblem, UploadProblemLine } from './media/image';
export type {
	ImageData,
	ImageEditingButtonProps,
	ImageProps,
	MediaEditOption,
} from './media/image';
export { openAddress } from './link/open-address';
export { LinkPickerScreen, readCopiedURL, useAddressInPicker } from './link/link-picker';
/** @public */
export { LinkPicker } from './link/link-picker';
export type { LinkPickerProps, PickedLink } from './link/link-picker';
export { LinkSettingsNavigation } from './link/link-settings';
/** @public */
export { LinkSettings, LinkSettingsScreen } from './link/link-settings';
export type {
	LinkAttributes,
	LinkSettingsNavigationProps,
	LinkSettingsOptions,
	LinkSettingsProps,
} from './link/link-settings';
export {
	KeyboardAvoidingView,
	KeyboardAwareList,
	NearRows,
	useIsNearScreen,
} from './writing/keyboard-aware-list';
/** @public */
export { KeyboardAwareFlatList } from './writing/keyboard-aware-list';
export type {
	RowCellProps,
	KeyboardAwareListHandle,
	KeyboardAwareListProps,
} from './writing/keyboard-aware-list';
export { NoticeList } from './basics/notice';
/** @public */
export { Notice } from './basics/notice';
export type { NoticeListProps, NoticeProps } from './basics/notice';
export { PanelActions } from './sheet/panel-actions';
export type { PanelAction } from './sheet/panel-actions';
/** @public */
export { privateApis } from './private-apis';
export { PanelBody } from './sheet/panel';
export { Picker } from './sheet/picker';
export type { PickerHandle, PickerOption, PickerProps } from './sheet/picker';
export { QueryControls } from './controls/query-controls';
export type { QueryControlsProps } from './controls/query-controls';
export { ResizableBox } from './media/resizable-box';
export { SandBox } from './media/sandbox';
export type { SandBoxProps } from './media/sandbox';
export { scrollRow } from './basics/scroll-row';
export { SearchControl } from './controls/text-fields/search-control';
export { SegmentedControl } from './controls/segmented-control';
/** @public */
export { SegmentedControl as SegmentedControls } from './controls/segmented-control';
export type { SegmentedControlProps } from './controls/segmented-control';
export { createSlotFill, Fill, Provider as SlotFillProvider, Slot } from './composition/slot-fill';
export { Spinner } from './basics/spinner';
/** @public */
export { StyleProvider as __experimentalStyleProvider } from './composition/style-provider';
export {
	BottomSheetSelectControl,
	BottomSheetTextControl,
	SubSheetRow,
} from './sheet/sub-sheet-controls';
export type {
	BottomSheetSelectControlProps,
	BottomSheetTextControlProps,
	SelectOption,
} from './sheet/sub-sheet-controls';
/** @public */
export { Text as __experimentalText } from './basics/text';
export { TextControl } from './controls/text-fields/text-control';
export type { TextControlProps } from './controls/text-fields/text-control';
export { TextareaControl } from './controls/text-fields/textarea-control';
export { toLatinDigits } from './controls/range-cell';
export { Toolbar, ToolbarButton, ToolbarDropdownMenu, ToolbarGroup } from './toolbar';
/** @public */
export { ToolbarContext as __experimentalToolbarContext, ToolbarItem } from './toolbar';
export type { ToolbarControl, ToolbarGroupProps, ToolbarProps } from './toolbar';
export { Tooltip } from './toolbar/tooltip';
export type { TooltipPosition, TooltipProps } from './toolbar/tooltip';
export { UnitControl } from './controls/unit-control';
export type { UnitControlProps } from './controls/unit-control';
export { warning } from './composition/warning';
