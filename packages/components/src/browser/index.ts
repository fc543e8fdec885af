// The component kit for browsers. Its components must be inside a `KitProvider`. Slots, higher-order
// components and the helpers for CSS lengths are the same as on a phone.
export {
	hasSplitBorders as __experimentalHasSplitBorders,
	isDefinedBorder as __experimentalIsDefinedBorder,
} from '../css/border';
export type { AnyBorder, Border, SplitBorders } from '../css/border';
export { parseQuantityAndUnitFromRawValue as __experimentalParseQuantityAndUnitFromRawValue } from '../css/css-units';
export { useAutocompleteProps as __unstableUseAutocompleteProps } from './autocomplete/use-autocomplete-props';
export { KitProvider } from './provider';

export { Button, ButtonGroup, type ButtonProps } from './basics/button';
export { Disabled } from './basics/disabled';
export { Icon } from './basics/icon';
export {
	AnimatePresence as __unstableAnimatePresence,
	Motion as __unstableMotion,
} from './basics/motion';
export { Notice, Spinner } from './basics/status';
export { useAnnounceResults } from './basics/use-announce-results';
export {
	ExternalLink,
	Heading as __experimentalHeading,
	Text as __experimentalText,
	Truncate as __experimentalTruncate,
	VisuallyHidden,
} from './basics/text';

export { BaseControl, type FieldProps } from './fields/base-control';
export {
	CheckboxControl,
	Radio as __experimentalRadio,
	RadioControl,
	RadioGroup as __experimentalRadioGroup,
	ToggleControl,
	ToggleGroupControl as __experimentalToggleGroupControl,
	ToggleGroupControlOption as __experimentalToggleGroupControlOption,
	ToggleGroupControlOption as __experimentalToggleGroupControlOptionIcon,
} from './fields/choices';
export { DateTimePicker, type DateTimePickerProps } from './fields/date-time-picker';
export { DropZone } from './fields/drop-zone';
export { enterField } from './fields/enter-field';
export { FormTokenField } from './fields/form-token-field';
export {
	NumberControl as __experimentalNumberControl,
	RangeControl,
	UnitControl as __experimentalUnitControl,
	type UnitControlProps,
} from './fields/number-fields';
export { CustomSelectControl, SelectControl, TreeSelect } from './fields/selects';
export { InputControl as TextControl, SearchControl, TextareaControl } from './fields/text-fields';
/** @public */
export { InputControl as __experimentalInputControl } from './fields/text-fields';

export {
	Flex,
	FlexBlock,
	HStack as __experimentalHStack,
	VStack as __experimentalVStack,
	ZStack as __experimentalZStack,
} from './layout/box';
/** @public */
export { FlexItem, Spacer as __experimentalSpacer, View as __experimentalView } from './layout/box';
export { ListBox, ListBoxItem } from './layout/list-box';
export {
	NavigatorBackButton as __experimentalNavigatorBackButton,
	NavigatorButton as __experimentalNavigatorButton,
	NavigatorProvider as __experimentalNavigatorProvider,
	NavigatorScreen as __experimentalNavigatorScreen,
} from './layout/navigator';
export {
	ItemGroup as __experimentalItemGroup,
	Panel,
	PanelBody,
	type PanelBodyProps,
	PanelRow,
	Placeholder,
} from './layout/panels';
/** @public */
export { Card, CardBody, CardHeader, Item as __experimentalItem } from './layout/panels';
export { ResizableBox, type ResizableBoxProps, type ResizeDirection } from './layout/resizable-box';
export { Tabs } from './layout/tabs';

export {
	MODIFIER,
	TYPING,
	isClicked,
	isTapped,
	keepSelected,
	wantsFocus,
} from './overlays/beside-text';
export {
	Dropdown,
	type DropdownArgs,
	DropdownContentWrapper as __experimentalDropdownContentWrapper,
} from './overlays/dropdown';
export {
	DropdownMenu,
	type DropdownMenuProps,
	Menu,
	MenuGroup,
	MenuItem,
	type MenuItemProps,
} from './overlays/menu';
export {
	ConfirmDialog as __experimentalConfirmDialog,
	Modal,
	type ModalProps,
} from './overlays/modal';
export { PinnedPopover, type PinnedPopoverProps } from './overlays/pinned-popover';
export { Popover, type PopoverProps } from './overlays/popover';
export { Tooltip } from './overlays/tooltip';

export { BorderBoxControl as __experimentalBorderBoxControl } from './style-editors/border-box-control';
export {
	BoxControl as __experimentalBoxControl,
	type BoxValues,
} from './style-editors/box-control';
export { ColorPalette, type PaletteColors } from './style-editors/color-palette';
export { type Duotone, DuotonePicker, DuotoneSwatch } from './style-editors/duotone-picker';
export { FocalPointPicker } from './style-editors/focal-point-picker';
export { FontSizePicker } from './style-editors/font-size-picker';
export { GradientPicker, type GradientPickerProps } from './style-editors/gradient-picker';
export { ColorIndicator } from './style-editors/swatches';
export {
	ToolsPanel as __experimentalToolsPanel,
	ToolsPanelItem as __experimentalToolsPanelItem,
	type ToolsPanelItemProps,
	type ToolsPanelProps,
} from './style-editors/tools-panel';
