// The steps by which earlier buttons become what buttons are today.
import type { BlockAttributeValues as Values } from '@veltrane/blocks';
import { clsx } from 'clsx';
import { moveCustomColorsToStyle } from '../containers/earlier-colors';

/** A radius was a number of pixels. One of 0 isn't carried over. */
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

/** The first buttons had their colours as values. Those that are names are dropped. */
export const convertLegacyColors = ({ color, textColor, ...attributes }: Values): Values =>
	moveCustomColorsToStyle({
		...attributes,
		customTextColor: asHex(textColor),
		customBackgroundColor: asHex(color),
	});

/** Where a button stands beside a text is told by its class alone. */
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
