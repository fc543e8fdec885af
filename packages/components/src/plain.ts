// What of the kit models may use: it loads without any view.
export { ALIGNMENT_BREAKPOINTS, alignmentHelpers, WIDE_ALIGNMENTS } from './alignment';
export { getClipboard, setClipboard } from './clipboard';
export { getPxFromCssUnit } from './css-length';
export type { LengthOptions } from './css-length';
export { privateApis } from './private-apis';
