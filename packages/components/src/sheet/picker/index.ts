export { Picker } from './picker';
export type { PickerHandle, PickerOption, PickerProps } from './picker';
export { PickerCell } from './picker-cell';
export type { PickerCellProps } from './picker-cell';
