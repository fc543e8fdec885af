// Before blocks had a style, colours that aren't the theme's had attributes of their own.
import { getColorClassName } from '@veltrane/block-editor/supports';
import type { BlockAttributeValues } from '@veltrane/blocks';
import { clsx } from 'clsx';

export const earlierColors = {
	backgroundColor: { type: 'string' },
	customBackgroundColor: { type: 'string' },
	textColor: { type: 'string' },
	customTextColor: { type: 'string' },
} as const;

type EarlierColors = Partial<Record<keyof typeof earlierColors | 'customGradient', string>>;

/** How such colours were saved: those of the theme as classes, all others as a style. */
export function getEarlierColorProps(colors: EarlierColors) {
	const { backgroundColor, customBackgroundColor, textColor, customTextColor } = colors;
	return {
		className: clsx(
			getColorClassName('background-color', backgroundColor),
			getColorClassName('color', textColor),
			(textColor || customTextColor) && 'has-text-color',
			(backgroundColor || customBackgroundColor) && 'has-background',
		),
		style: {
			backgroundColor: backgroundColor ? undefined : customBackgroundColor,
			color: textColor ? undefined : customTextColor,
		},
	};
}

/** The attributes with a style that holds these colours and nothing else; the same without any. */
export function moveCustomColorsToStyle(attributes: BlockAttributeValues): BlockAttributeValues {
	const { customTextColor, customBackgroundColor, customGradient, ...others } = attributes;
	const color = {
		...(customTextColor && { text: customTextColor }),
		...(customBackgroundColor && { background: customBackgroundColor }),
		...(customGradient && { gradient: customGradient }),
	};
	return Object.keys(color).length > 0 ? { ...others, style: { color } } : attributes;
}
