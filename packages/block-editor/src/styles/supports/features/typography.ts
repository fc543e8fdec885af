import { hasBlockSupport } from '@veltrane/blocks';
import { getFontFamilyClass, getFontSizeClass, joinClasses } from '../presets/class-names';
import { type BlockSupportFeature, declareAttributes } from '../feature';
import { shouldSkipSerialization } from '../skip-serialization';

/**
 * Makes a feature for a typography preset of the theme. A value that is no preset is in the attribute `style`
 * instead.
 */
const named = (
	key: string,
	support: string,
	getClass: (slug: string) => string | undefined,
): BlockSupportFeature => ({
	hasSupport: (type) => hasBlockSupport(type, ['typography', support]),
	attributeKeys: [key],
	addAttribute: (type) => declareAttributes(type, { [key]: { type: 'string' } }),
	addSaveProps(props, type, attributes) {
		if (shouldSkipSerialization(type, 'typography', key)) return;
		props.className = joinClasses(props.className, getClass(attributes[key]));
	},
});

export const fontFamily = named('fontFamily', '__experimentalFontFamily', getFontFamilyClass);
export const fontSize = named('fontSize', 'fontSize', getFontSizeClass);
