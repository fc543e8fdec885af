import type { BaseStyles } from '@veltrane/block-editor';

interface MergedStyle {
	baseColors?: Pick<BaseStyles, 'color' | 'elements'>;
	color?: string;
	[property: string]: unknown;
}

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
