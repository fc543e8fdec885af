// Before blocks had a `style`, each custom colour had an attribute of its own.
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

/**
 * Returns the classes and styles by which these colours were saved: colours of the theme as classes, custom
 * ones as styles.
 */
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

/**
 * Moves custom colours to a `style` that contains nothing else. If there are none, returns the attributes as
 * they are.
 */
export function moveCustomColorsToStyle(attributes: BlockAttributeValues): BlockAttributeValues {
	const { customTextColor, customBackgroundColor, customGradient, ...others } = attributes;
	const color = {
		...(customTextColor && { text: customTextColor }),
		...(customBackgroundColor && { background: customBackgroundColor }),
		...(customGradient && { gradient: customGradient }),
	};
	return Object.keys(color).length > 0 ? { ...others, style: { color } } : attributes;
}
