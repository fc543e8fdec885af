import { cleanEmptyObject } from '@veltrane/block-editor/supports';
import type { SupportAttributes } from '@veltrane/blocks';

/** Fonts of the theme, which used to stand in a block's style, have an attribute of their own. */
export function migrateFontFamilyToAttribute<Attributes extends SupportAttributes>(
	attributes: Attributes,
): Attributes {
	const fontFamily: string | undefined = attributes.style?.typography?.fontFamily;
	if (!fontFamily) {
		return attributes;
	}
	const { style, ...others } = attributes;
	const { fontFamily: _fontFamily, ...typography } = style!.typography;
	const cleaned = cleanEmptyObject({ ...style, typography });
	return {
		...others,
		...(cleaned && { style: cleaned }),
		fontFamily: fontFamily.split('|').at(-1),
	} as Attributes;
}
