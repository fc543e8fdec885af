import { hasBlockSupport } from '@veltrane/blocks';
import { getFontFamilyClass, getFontSizeClass, joinClasses } from '../presets/class-names';
import { type BlockSupportFeature, declareAttributes } from '../feature';
import { shouldSkipSerialization } from '../skip-serialization';

/** Something of a block's text that has a name in the theme. Without one it is in the style. */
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
