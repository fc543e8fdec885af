export { ColorCell as ColorControl } from '../choice-cells';
export { FooterMessageControl } from './footer-message-control';
export { RadioControl } from './radio-control';
export { RangeControl } from './range-control';
export { CycleSelectControl, SelectControl } from './select-control';
export type { SelectControlProps } from './select-control';
export { ToggleControl } from './toggle-control';
