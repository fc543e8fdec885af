import type { MarquetAppearance } from '@veltrane/host/marquet';
import type { CSSProperties } from 'react';

import { getTextScale, toPageFont } from '../text';

/** What the editor asks for where nobody has chosen a size. */
const BASE_SIZE = 16;
const headingSizes: Record<string, number> = { h1: 28, h2: 24, h3: 21, h4: 18 };

/** The styles of the text itself, placeholder included. */
export function textStyle(props: MarquetAppearance): CSSProperties {
	const tag = props.text.tag ?? '';
	const isHeading = /^h[1-6]$/.test(tag);
	const { fontSize = BASE_SIZE, fontFamily, lineHeight } = props;
	const ownSize = fontSize === BASE_SIZE && !props.blockUseDefaultFont && headingSizes[tag];
	return {
		color: props.color,
		caretColor: props.selectionColor,
		fontFamily: toPageFont(fontFamily),
		fontSize: (ownSize || fontSize) * getTextScale(),
		fontStyle: props.fontStyle,
		fontWeight: props.fontWeight ?? (isHeading ? 'bold' : undefined),
		// The editor counts in lines of the font, which are taller than its letters.
		lineHeight: Math.max(lineHeight ?? 1.5, 1.2),
		textAlign: props.textAlign as CSSProperties['textAlign'],
		'--link-color': props.text.linkTextColor,
		'--images-width': `${props.maxImagesWidth ?? 200}px`,
	} as CSSProperties;
}
