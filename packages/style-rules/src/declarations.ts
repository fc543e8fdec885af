import { loadsFile } from '@veltrane/url';

/**
 * Matches one piece of a CSS value: an address without quotes, a text in quotes, or any other character that
 * can't end the value.
 */
const PIECE =
	/(?<![^ \t\n\r\f,(])url\([ \t\n\r\f]*[^\s"'()\\]*[ \t\n\r\f]*\)|(?!url\([ \t\n\r\f]*[^ \t\n\r\f"']|\/\*)(?:"(?:[^"\\\n\r\f]|\\[^])*"|'(?:[^'\\\n\r\f]|\\[^])*'|[^"'\\;{}])/giy;

const CLOSINGS: Readonly<Record<string, string>> = { '(': ')', '[': ']' };

/** Whether a text is exactly one CSS value. "1px; color: red" isn't, because it adds another declaration. */
export function isOneValue(text: string): boolean {
	const open: string[] = [];
	let end = 0;
	for (const [piece] of text.matchAll(PIECE)) {
		end += piece.length;
		if (piece in CLOSINGS) open.push(CLOSINGS[piece]!);
		else if ((piece === ')' || piece === ']') && open.pop() !== piece) return false;
	}
	return end === text.length && open.length === 0;
}

/**
 * Returns declarations as CSS text. Their values may come from others, and a style sheet applies to the whole
 * page. So a text that isn't exactly one value is left out, and so is a value that would load a file, except
 * for a background image.
 */
export const toDeclarations = (values: readonly (readonly [property: string, value: unknown])[]) =>
	values
		.map(([property, value]) => [property, String(value)] as const)
		.filter(([property, text]) => property === 'background-image' || !loadsFile(text))
		.filter(([, text]) => isOneValue(text))
		.map(([property, text]) => `${property}: ${text}`);
