export { IMAGE_DEFAULT_FOCAL_POINT } from './focal-point';
export type { FocalPoint } from './focal-point';
export { FocalPointPicker } from './focal-point-picker';
export type { FocalPointPickerProps } from './focal-point-picker';
export { FocalPointSettingsPanel } from './focal-point-settings-panel';
export type { FocalPointSettings } from './focal-point-settings-panel';
