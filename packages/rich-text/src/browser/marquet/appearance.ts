import type { MarquetAppearance } from '@veltrane/host/marquet';
import type { CSSProperties } from 'react';
import { PixelRatio } from 'react-native';

/** The font size that the editor passes if the user has chosen none. */
const BASE_SIZE = 16;
const headingSizes: Record<string, number> = { h1: 28, h2: 24, h3: 21, h4: 18 };

const SERIF = "'Noto Serif', Georgia, serif";
const pageFonts: Partial<Record<string, string>> = {
	serif: SERIF,
	Georgia: SERIF,
	Menlo: 'Menlo, monospace',
};

/**
 * Returns the page's font for a phone's font family, so that all views of the page show a family in the same
 * letters.
 */
export const toPageFont = (family: string | undefined): string | undefined =>
	family && (pageFonts[family] ?? family);

/** The styles of the text and its placeholder. */
export function textStyle(props: MarquetAppearance): CSSProperties {
	const tag = props.text.tag ?? '';
	const isHeading = /^h[1-6]$/.test(tag);
	const { fontSize = BASE_SIZE, fontFamily, lineHeight } = props;
	const ownSize = fontSize === BASE_SIZE && !props.blockUseDefaultFont && headingSizes[tag];
	return {
		color: props.color,
		caretColor: props.selectionColor,
		fontFamily: toPageFont(fontFamily),
		fontSize: (ownSize || fontSize) * PixelRatio.getFontScale(),
		fontStyle: props.fontStyle,
		fontWeight: props.fontWeight ?? (isHeading ? 'bold' : undefined),
		// For the editor, a `lineHeight` of 1 is the height of the font's line. In CSS it is the font size,
		// which is smaller, so the value must be at least 1.2.
		lineHeight: Math.max(lineHeight ?? 1.5, 1.2),
		textAlign: props.textAlign as CSSProperties['textAlign'],
		'--link-color': props.text.linkTextColor,
		'--images-width': `${props.maxImagesWidth ?? 200}px`,
	} as CSSProperties;
}
