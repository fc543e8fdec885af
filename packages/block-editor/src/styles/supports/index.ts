// What block types need to read and save posts: it loads without any view.
import './register';

export type { PresetColor } from '../../store/settings';
export { getBorderClassesAndStyles } from './border';
export {
	getColorClassName,
	getElementClassName,
	getFontSizeClass,
	getGradientClass,
} from './class-names';
export { cleanEmptyObject } from './clean-empty-object';
export { getColorClassesAndStyles } from './color';
export {
	getColorObjectByAttributeValues,
	getColorObjectByClassName,
	getColorObjectByColorValue,
	getFontSize,
	getFontSizeObjectByValue,
	getGradientObjectByGradientValue,
	getGradientSlugByValue,
	getGradientValueBySlug,
} from './presets';
export { getShadowClassesAndStyles, getSpacingClassesAndStyles } from './spacing-and-shadow';
export {
	type SpacingSize,
	getCustomValueFromPreset,
	getSpacingPresetCssVar,
	isValueSpacingPreset,
} from './spacing-presets';
