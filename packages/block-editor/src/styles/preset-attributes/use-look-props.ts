import type { BlockAttributeValues } from '@veltrane/blocks';
import { getBorderClassesAndStyles } from '../supports/features/border';
import { getColorClassesAndStyles } from '../supports/features/color';
import { getGradientValueBySlug } from '../supports/presets/find';
import { useGradients, usePalette } from './use-presets';

interface LookProps {
	className: string | undefined;
	style: Record<string, unknown>;
}

/**
 * Returns the class and style for a block that shows its colours on an inner element, with presets replaced
 * by their values.
 */
export function useColorProps(attributes: BlockAttributeValues): LookProps {
	const { backgroundColor, gradient, textColor } = attributes;
	const palette = usePalette();
	const gradients = useGradients();
	const colorOf = (slug: string) => palette.find((color) => color.slug === slug)?.color;
	const { className, style } = getColorClassesAndStyles(attributes);
	if (backgroundColor) style.backgroundColor = colorOf(backgroundColor);
	if (gradient) style.background = getGradientValueBySlug(gradients, gradient);
	if (textColor) style.color = colorOf(textColor);
	return { className, style };
}

/** Returns the class and style for a block that shows its border on an inner element. */
export function useBorderProps(attributes: BlockAttributeValues): LookProps {
	const { borderColor } = attributes;
	const palette = usePalette();
	const { className, style } = getBorderClassesAndStyles(attributes);
	if (borderColor) {
		style.borderColor = palette.find(({ slug }) => slug === borderColor)?.color;
	}
	return { className, style };
}
