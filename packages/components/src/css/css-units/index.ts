export { filterUnitsWithSettings, getUnitsWithCurrentUnit, useCustomUnits } from './offered-units';
export {
	getParsedQuantityAndUnit,
	getValidParsedQuantityAndUnit,
	parseQuantityAndUnitFromRawValue,
} from './quantity';
export type { RawLength } from './quantity';
export { convertUnitToMobile, getValueAndUnit } from './to-points';
export {
	ALL_CSS_UNITS,
	CSS_UNITS,
	DEFAULT_UNIT,
	getAccessibleLabelForUnit,
	hasUnits,
} from './units';
export type { CssUnit } from './units';
export { useConvertUnitToMobile } from './use-convert-unit-to-mobile';
