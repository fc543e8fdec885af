import { ChildrenStyles, type MergedStyle } from '@veltrane/block-editor';
import { useContext } from 'react';

/**
 * Returns the theme's text colour, which suits the theme's background. Returns undefined within a container
 * that sets a text colour, such as a cover.
 */
export function useThemeTextColor({ baseColors }: MergedStyle): string | undefined {
	return useContext(ChildrenStyles) ? undefined : baseColors?.color?.text;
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
