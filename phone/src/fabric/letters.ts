/** Measures and breaks texts by the widths of their letters. */
import { device } from '../runtime/setup';
import type { Props } from './view';

/**
 * The widths of the characters from the space to the tilde, in hundredths of the font size. They are those of
 * the free Liberation fonts, which resemble the fonts of phones.
 */
const WIDTHS = {
	Sans: `28 28 35 56 56 89 67 19 33 33 39 58 28 33 28 28 56 56 56 56 56 56 56 56 56 56 28 28 58 58 58 56
		102 67 67 72 72 67 61 78 72 28 50 67 56 83 72 78 67 78 72 67 61 72 67 94 67 67 61 28 28 28 47 56
		33 56 56 50 56 56 28 56 56 22 22 50 22 83 56 56 56 56 33 50 28 56 50 72 50 50 50 33 26 33 58`,
	'Sans bold': `28 33 47 56 56 89 72 24 33 33 39 58 28 33 28 28 56 56 56 56 56 56 56 56 56 56 33 33 58 58 58 61
		98 72 72 72 72 67 61 78 72 28 56 72 61 83 72 78 67 78 72 67 61 72 67 94 67 67 61 33 28 33 58 56
		33 56 61 56 61 56 33 61 61 28 28 56 28 89 61 61 61 61 39 56 33 61 56 78 56 56 50 39 28 39 58`,
	Serif: `25 33 41 50 50 83 78 18 33 33 50 56 25 33 25 28 50 50 50 50 50 50 50 50 50 50 28 28 56 56 56 44
		92 72 67 67 72 61 56 72 72 33 39 72 61 89 72 72 56 72 67 56 61 72 72 94 72 72 61 33 28 33 47 50
		33 44 50 44 50 44 33 50 50 28 28 50 28 78 50 50 50 50 33 39 28 50 50 72 50 50 44 48 20 48 54`,
	'Serif bold': `25 33 56 50 50 100 83 28 33 33 50 57 25 33 25 28 50 50 50 50 50 50 50 50 50 50 33 33 57 57 57 50
		93 72 67 72 72 67 61 78 78 39 50 78 67 94 72 78 61 78 72 56 67 72 72 100 72 72 67 33 28 33 58 50
		33 50 56 44 56 44 33 50 56 28 33 56 28 83 56 50 56 56 44 39 33 56 50 72 50 50 44 39 22 39 52`,
};

const tables = new Map(
	Object.entries(WIDTHS).map(([font, widths]) => [font, widths.split(/\s+/).map(Number)]),
);

/** The width of every character of a font for code. */
const MONO = 60;
/** The width of a character that the table lacks, such as a Cyrillic or an Arabic letter. */
const FOREIGN = 50;
/** The characters that are as wide as the font size. */
const WIDE = '…→←—';

/** The layout engine rounds the width for which a text has asked by less than this. */
const ROUNDING = 0.01;

/** The font sizes of headings. The rich-text view makes a heading larger if it comes with the usual size. */
const HEADINGS: Record<string, number> = { h1: 28, h2: 24, h3: 21, h4: 18 };
const USUAL_SIZE = 16;

const tagOf = ({ text }: Props) => (text as { tag?: string } | undefined)?.tag ?? '';

/** Returns the font size of a text, scaled by the text size in the phone's settings. */
export function fontSizeOf(props: Props): number {
	const { fontSize, maxFontSizeMultiplier, allowFontScaling } = props;
	const size = (fontSize === USUAL_SIZE && HEADINGS[tagOf(props)]) || Number(fontSize) || 14;
	if (allowFontScaling === false) return size;
	return size * Math.min(device.textSize, Number(maxFontSizeMultiplier) || Infinity);
}

/** Returns the height of a text's lines. */
export function lineHeightOf(props: Props): number {
	const lineHeight = Number(props.lineHeight) || 1;
	const fontSize = fontSizeOf(props);
	// The rich-text view's `lineHeight` is a multiple of its font's line. That of all other texts is in
	// points.
	return lineHeight > 4
		? lineHeight * (fontSize / (Number(props.fontSize) || 14))
		: fontSize * 1.2 * lineHeight;
}

/** Returns which of the Liberation fonts is most like that of a text. */
export function fontOf({ fontFamily }: Props): 'Sans' | 'Serif' | 'Mono' {
	const family = String(fontFamily);
	if (/mono|menlo|courier/i.test(family)) return 'Mono';
	return /^(serif|georgia|noto)/i.test(family) ? 'Serif' : 'Sans';
}

/** Returns a function that measures words as a text with these styles shows them. */
function measureFor(props: Props): (word: string) => number {
	const { fontWeight, textTransform } = props;
	const isBold = fontWeight === 'bold' || Number(fontWeight) >= 600 || /^h\d/.test(tagOf(props));
	const widths = tables.get(fontOf(props) + (isBold ? ' bold' : ''));
	const scale = fontSizeOf(props) / 100;
	const spacing = Number(props.letterSpacing) || 0;
	const widthOf = (letter: string) => {
		if (!widths) return MONO;
		return widths[letter.charCodeAt(0) - 32] ?? (WIDE.includes(letter) ? 100 : FOREIGN);
	};
	return (word) => {
		const letters = plain(textTransform === 'uppercase' ? word.toUpperCase() : word);
		let sum = 0;
		for (let at = 0; at < letters.length; at++) {
			sum += widthOf(letters[at]!);
		}
		return sum * scale + letters.length * spacing;
	};
}

/** Removes the accents from letters, because an accented letter is as wide as the plain one. */
const plain = (word: string) =>
	/[^ -~]/.test(word) ? word.normalize('NFD').replace(/[\u0300-\u036f]/g, '') : word;

/**
 * Breaks a text between its words and after hyphens, and breaks a word that is wider than `room`. Returns the
 * width of each line.
 */
export function linesOf(text: string, props: Props, room: number): number[] {
	const measure = measureFor(props);
	const space = measure(' ');
	const most = room > 0 ? room : Infinity;
	const lines: number[] = [];
	for (const paragraph of text.split('\n')) {
		// The width of the line with and without the space at its end.
		let [line, shown] = [0, 0];
		for (const word of paragraph.match(/[^ -]*[ -]|[^ -]+/g) ?? []) {
			const end = word.endsWith(' ') ? space : 0;
			const width = measure(word) - end;
			if (line > 0 && line + width > most + ROUNDING) {
				lines.push(shown);
				line = 0;
			}
			shown = line + width;
			for (; shown > most + ROUNDING; shown -= most) lines.push(most);
			line = shown + end;
		}
		lines.push(shown);
	}
	return lines;
}
