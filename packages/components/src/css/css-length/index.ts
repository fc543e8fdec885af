export { getPxFromCssUnit } from './get-px-from-css-unit';
export type { LengthOptions } from './get-px-from-css-unit';
