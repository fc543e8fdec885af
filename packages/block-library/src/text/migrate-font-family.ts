import { cleanEmptyObject } from '@veltrane/block-editor/supports';
import type { SupportAttributes } from '@veltrane/blocks';

/** Moves a font of the theme from the block's style to `fontFamily`, which is an attribute of its own now. */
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
