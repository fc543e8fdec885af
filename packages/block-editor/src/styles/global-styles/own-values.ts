import type { PresetColor, PresetFontSize, PresetGradient } from '../../store/settings';
import { getValueFromVariable } from '../config/references';

interface Presets {
	colors?: readonly PresetColor[];
	gradients?: readonly PresetGradient[];
	fontSizes?: readonly PresetFontSize[];
}

/**
 * A value of a block's own style as native views can take it: what it refers to among the presets where it
 * is a reference, as in patterns, and nothing where the theme has no such preset.
 */
export function getOwnValue<Value>(
	value: Value,
	{ colors, gradients, fontSizes }: Presets,
): Value | undefined {
	const isReference = (text: unknown) => typeof text === 'string' && /^var[:(]/.test(text);
	if (!isReference(value)) return value;
	const settings = {
		color: { palette: { theme: colors }, gradients: { theme: gradients } },
		typography: { fontSizes: { theme: fontSizes } },
	};
	const found = getValueFromVariable({ settings }, '', value);
	return isReference(found) ? undefined : (found as Value);
}
