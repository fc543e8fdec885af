import { ChildrenStyles, type MergedStyle } from '@veltrane/block-editor';
import { useContext } from 'react';

/** The theme's text colour, which suits its page: none in a container that colours its texts, such as a cover. */
export function useThemeTextColor({ baseColors }: MergedStyle): string | undefined {
	return useContext(ChildrenStyles) ? undefined : baseColors?.color?.text;
}

/** The look of a text: the theme's colours where the block has none of its own. */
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
