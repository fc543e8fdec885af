export { filterUnitsWithSettings, getUnitsWithCurrentUnit, useCustomUnits } from './offered-units';
export { parseQuantityAndUnitFromRawValue } from './quantity';
export type { RawLength } from './quantity';
export { convertUnitToMobile, getValueAndUnit } from './to-points';
export { CSS_UNITS, getAccessibleLabelForUnit } from './units';
export type { CssUnit } from './units';
export { useConvertUnitToMobile } from './use-convert-unit-to-mobile';
