import { toNativeColor } from '@veltrane/components/plain';
import type { PresetColor, PresetFontSize, PresetGradient } from '../../store/settings';
import { getValueFromVariable } from '../config/references';

interface Presets {
	colors?: readonly PresetColor[];
	gradients?: readonly PresetGradient[];
	fontSizes?: readonly PresetFontSize[];
}

/**
 * Returns a value of a block's own style in a form that native views accept. A reference, as patterns have
 * them, is replaced by the preset's value. Returns nothing if the theme lacks the preset, or if a colour or
 * gradient is expected and the text is none: a native view would ignore such a colour, and no readable text
 * colour would be chosen.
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
