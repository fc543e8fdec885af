export { getDefaultPosition } from './default-position';
export { toFixed, toLatinDigits } from './number-text';
export { RangeCell } from './range-cell';
export type { RangeCellProps } from './range-cell';
export { RangeTextInput } from './range-text-input';
export { useCurrentValue } from './use-current-value';
