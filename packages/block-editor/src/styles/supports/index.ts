// What block types need to read and save posts: it loads without any view.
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
	getFontSize,
	getFontSizeObjectByValue,
	getGradientObjectByGradientValue,
	getGradientSlugByValue,
	getGradientValueBySlug,
} from './presets/find';
export { getShadowClassesAndStyles, getSpacingClassesAndStyles } from './features/dimensions';
export {
	type SpacingSize,
	getCustomValueFromPreset,
	getSpacingPresetCssVar,
	isValueSpacingPreset,
} from './presets/spacing';
