// The parts of the block supports that are needed to read and save posts. They load without any view.
import './register';

export type { PresetColor } from '../../store/settings';
export { getBorderClassesAndStyles } from './features/border';
export {
	getColorClassName,
	getElementClassName,
	getFontSizeClass,
	getGradientClass,
} from './presets/class-names';
export { cleanEmptyObject } from './clean-empty-object';
export { getColorClassesAndStyles } from './features/color';
export {
	getColorObjectByAttributeValues,
	getColorObjectByClassName,
	getColorObjectByColorValue,
	getGradientSlugByValue,
	getGradientValueBySlug,
} from './presets/find';
/** @public */
export {
	getFontSize,
	getFontSizeObjectByValue,
	getGradientObjectByGradientValue,
} from './presets/find';
export { getShadowClassesAndStyles, getSpacingClassesAndStyles } from './features/dimensions';
export {
	type SpacingSize,
	getCustomValueFromPreset,
	getSpacingPresetCssVar,
	isValueSpacingPreset,
} from './presets/spacing';
