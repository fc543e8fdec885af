import { loadsFile } from '@veltrane/url';

/** An address without quotes; a text in quotes; any other character that can't end a value. */
const PIECE =
	/(?<![^ \t\n\r\f,(])url\([ \t\n\r\f]*[^\s"'()\\]*[ \t\n\r\f]*\)|(?!url\([ \t\n\r\f]*[^ \t\n\r\f"']|\/\*)(?:"(?:[^"\\\n\r\f]|\\[^])*"|'(?:[^'\\\n\r\f]|\\[^])*'|[^"'\\;{}])/giy;

const CLOSINGS: Readonly<Record<string, string>> = { '(': ')', '[': ']' };

/** Whether a text is one value of CSS, and says nothing beyond it as "1px; color: red" would. */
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
 * Declarations as CSS text. Others may have written their values, and a sheet holds for the whole page: what
 * isn't one value is left out, and so is a file that would be loaded for anything but a picture.
 */
export const toDeclarations = (values: readonly (readonly [property: string, value: unknown])[]) =>
	values
		.map(([property, value]) => [property, String(value)] as const)
		.filter(([property, text]) => property === 'background-image' || !loadsFile(text))
		.filter(([, text]) => isOneValue(text))
		.map(([property, text]) => `${property}: ${text}`);
