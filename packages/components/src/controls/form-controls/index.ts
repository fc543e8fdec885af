/** A row that leads to the settings of a colour. */
export { ColorCell as ColorControl } from '../choice-cells';
export type { ColorCellProps as ColorControlProps } from '../choice-cells';
export { FooterMessageControl } from './footer-message-control';
export type { FooterMessageControlProps } from './footer-message-control';
export { RadioControl } from './radio-control';
export type { RadioControlProps } from './radio-control';
export { RangeControl } from './range-control';
export type { RangeControlProps } from './range-control';
export { CycleSelectControl, SelectControl } from './select-control';
export type { CycleSelectControlProps, SelectControlProps } from './select-control';
export { ToggleControl } from './toggle-control';
export type { ToggleControlProps } from './toggle-control';
