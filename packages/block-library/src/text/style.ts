import type { MergedStyle } from '@veltrane/block-editor';

/** The look of a text: the theme's colours where the block has none of its own. */
export function getTextStyle(style: MergedStyle = {}): MergedStyle {
	const { baseColors, ...own } = style;
	const color = baseColors?.color?.text;
	return baseColors
		? {
				color,
				placeholderColor: own.color || color,
				linkColor: baseColors.elements?.link?.color?.text,
				...own,
			}
		: own;
}
