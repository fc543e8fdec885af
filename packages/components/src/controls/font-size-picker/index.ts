export { FontSizePicker } from './font-size-picker';
export type { FontSize, FontSizePickerProps } from './font-size-picker';
