// The steps that convert earlier versions of a button to the current one.
import type { BlockAttributeValues as Values } from '@veltrane/blocks';
import { clsx } from 'clsx';
import { moveCustomColorsToStyle } from '../containers/earlier-colors';

/** Moves the border radius, which was a number of pixels, to the style. A radius of 0 is dropped. */
export function moveBorderRadiusToStyle({ borderRadius, ...attributes }: Values): Values {
	const { style } = attributes;
	const radius = [borderRadius, style?.border?.radius].find(
		(each) => typeof each === 'number' && each !== 0,
	);
	return radius
		? { ...attributes, style: { ...style, border: { ...style?.border, radius: `${radius}px` } } }
		: attributes;
}

const asHex = (color?: string) => (color?.startsWith('#') ? color : undefined);

/**
 * Moves the colours of the first versions to the style. Hex values are kept, and names of colours are
 * dropped.
 */
export const convertLegacyColors = ({ color, textColor, ...attributes }: Values): Values =>
	moveCustomColorsToStyle({
		...attributes,
		customTextColor: asHex(textColor),
		customBackgroundColor: asHex(color),
	});

/** Replaces the alignment by a class name, which is how buttons are aligned now. */
export function moveAlignToClassName({ align, ...attributes }: Values): Values {
	if (!align || align === 'none') return attributes;
	const names = new Set([...(attributes.className?.split(' ') ?? []), `align${align}`]);
	return { ...attributes, className: clsx([...names]) };
}

export const dropSquaredStyle = ({ className, ...attributes }: Values): Values =>
	moveCustomColorsToStyle({
		...attributes,
		className: className?.replace(/is-style-squared\s?/, '').trim() || undefined,
	});
