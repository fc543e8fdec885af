import type { PresetColor, PresetFontSize, PresetGradient } from '../../store/settings';
import { toNativeColor } from '../config/parse-color';
import { getValueFromVariable } from '../config/references';

interface Presets {
	colors?: readonly PresetColor[];
	gradients?: readonly PresetGradient[];
	fontSizes?: readonly PresetFontSize[];
}

/**
 * A value of a block's own style as native views can take it: what it refers to among the presets where it
 * is a reference, as in patterns. Nothing where the theme has no such preset, or where a colour or gradient is
 * asked for and the text is none: views would leave it out, and nobody would see to a readable text.
 */
export function getOwnValue<Value>(
	value: Value,
	{ colors, gradients, fontSizes }: Presets,
): Value | undefined {
	const isReference = (text: unknown) => typeof text === 'string' && /^var[:(]/.test(text);
	const settings = {
		color: { palette: { theme: colors }, gradients: { theme: gradients } },
		typography: { fontSizes: { theme: fontSizes } },
	};
	const found = isReference(value) ? getValueFromVariable({ settings }, '', value) : value;
	if (isReference(found)) return undefined;
	if (colors) return toNativeColor(found) as Value;
	if (gradients && !String(found).includes('gradient(')) return undefined;
	return found as Value;
}
