// What of the kit models may use: it loads without any view.
export { getPxFromCssUnit } from './css-length';
export type { LengthOptions } from './css-length';
