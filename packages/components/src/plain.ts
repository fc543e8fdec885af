// The exports of the kit that models may use, because they load without any view.
export { ALIGNMENT_BREAKPOINTS, WIDE_ALIGNMENTS } from './css/alignment';
/** @public */
export { alignmentHelpers } from './css/alignment';
export { parseColor, toNativeColor } from './color/parse-color';
export { hasSplitBorders } from './css/border';
export { getClipboard, readOwnMarkup, setClipboard } from './writing/clipboard';
export { getPxFromCssUnit } from './css/css-length';
export type { LengthOptions } from './css/css-length';
export { privateApis } from './private-apis';
export { convertUnitToMobile, getValueAndUnit } from './css/css-units/to-points';
export { parseQuantityAndUnitFromRawValue } from './css/css-units/quantity';
