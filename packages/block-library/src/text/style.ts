import { ChildrenStyles, type MergedStyle, getReadableColor } from '@veltrane/block-editor';
import { useContext } from 'react';

/**
 * Returns the theme's text colour; black or white on a background where that can't be read. Returns undefined
 * within a container that sets a text colour, such as a cover.
 */
export function useThemeTextColor(style: MergedStyle = {}): string | undefined {
	const text = style.baseColors?.color?.text;
	const isSetAround = useContext(ChildrenStyles) !== undefined;
	return isSetAround || !text ? undefined : getReadableColor(text, style.backgroundColor);
}

/** Returns the style of a text. Colours that the block doesn't set are the theme's. */
export function useTextStyle(style: MergedStyle = {}): MergedStyle {
	const { baseColors, ...own } = style;
	const color = useThemeTextColor(style);
	return baseColors
		? {
				color,
				linkColor: baseColors.elements?.link?.color?.text,
				...own,
			}
		: own;
}
