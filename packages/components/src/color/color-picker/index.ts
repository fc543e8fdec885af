export { ColorPicker } from './color-picker';
export type { ColorPickerProps } from './color-picker';
