import { splitElements } from './split-elements';
import { apply, BLANKS, pattern, type Step } from './patterns';

/** The tags that are put on lines of their own. */
const BLOCKS =
	'blockquote|ul|ol|li|dl|dt|dd|table|thead|tbody|tfoot|tr|th|td|h[1-6]|fieldset|figure';

const LINE_BREAK = '<vt-line-break>';

const MARK_BREAKS_IN_PRE: readonly Step[] = [
	[/<br ?\/?>(?:\r\n|\n)?/g, LINE_BREAK],
	[/<\/?p(?: [^<>]*)?>(?:\r\n|\n)?/g, LINE_BREAK],
	[/\r?\n/g, LINE_BREAK],
];

const MARK_BREAKS_IN_CAPTION: readonly Step[] = [
	[/<br([^<>]*)>/g, '<vt-temp-br$1>'],
	[/[\r\n\t]+/, ''],
];

const PUT_BLOCKS_ON_LINES: readonly Step[] = [
	[pattern(`${BLANKS}</(${BLOCKS}|div|p)>\\s*`), '</$1>\n'],
	[pattern(`${BLANKS}<((?:${BLOCKS}|div|p)(?: [^<>]*)?)>`), '\n<$1>'],
];

const TURN_PARAGRAPHS_INTO_LINES: readonly Step[] = [
	[/<div( [^<>]*)?>\s*<p>/gi, '<div$1>\n\n'],
	[pattern(`${BLANKS}<p>`, 'gi'), ''],
	[pattern(`${BLANKS}</p>\\s*`, 'gi'), '\n\n'],
	[/\n\s+\n/g, '\n\n'],
];

const SEPARATE_LINES: readonly Step[] = [
	[pattern(`${BLANKS}<div`), '\n<div'],
	[/<\/div>\s*/g, '</div>\n'],
	[pattern(`${BLANKS}\\[caption([^[]+)\\[/caption\\]\\s*`, 'gi'), '\n\n[caption$1[/caption]\n\n'],
	[/caption\]\n\n+\[caption/g, 'caption]\n\n[caption'],
	[pattern(`${BLANKS}<((?:${BLOCKS}|pre)(?: [^<>]*(?=>))?)\\s*>`), '\n<$1>'],
	[pattern(`${BLANKS}</(${BLOCKS}|pre)>\\s*`), '</$1>\n'],
	[/<((?:li|dt|dd)[^<>]*)>/g, ' \t<$1>'],
];

const PUT_OPTIONS_ON_LINES: readonly Step[] = [
	[pattern(`${BLANKS}<option`), '\n<option'],
	[pattern(`${BLANKS}</select>`), '\n</select>'],
];

const SEPARATE_RULES: readonly Step[] = [
	[pattern(`${BLANKS}<hr( [^<>]*)?>\\s*`), '\n\n<hr$1>\n\n'],
];

/** Converts the HTML of classic content back to text in which blank lines separate paragraphs. */
export function removep(html: string | null | undefined): string {
	if (!html) return '';

	const kept: string[] = [];
	let text = changeElements(html, ['script', 'style'], (element) => {
		kept.push(element);
		return '<vt-preserve>';
	});
	text = changeElements(text, ['pre'], (element) => apply(element, MARK_BREAKS_IN_PRE));
	text = changeUpToLast(text, '[/caption]', (captions) =>
		captions.replace(/\[caption[^]+?\[\/caption\]/g, (caption) =>
			apply(caption, MARK_BREAKS_IN_CAPTION),
		),
	);

	text = apply(text, PUT_BLOCKS_ON_LINES);
	// A paragraph with attributes keeps its tags.
	text = changeUpToLast(text, '</p>', (paragraphs) =>
		paragraphs.replace(/(<p [^<>]+>[^]*?)<\/p>/g, '$1</p#>'),
	);
	text = apply(text, TURN_PARAGRAPHS_INTO_LINES).replace(
		pattern(`(${BLANKS})<br ?/?>\\s*`, 'gi'),
		(_, before: string) => (before.includes('\n') ? '\n\n' : '\n'),
	);
	text = apply(text, SEPARATE_LINES);
	if (text.includes('<option')) text = apply(text, PUT_OPTIONS_ON_LINES);
	text = apply(text, SEPARATE_RULES);
	text = changeElements(text, ['object'], (element) => element.replace(/[\r\n]+/g, ''));
	text = changeUpToLast(text.replaceAll('</p#>', '</p>\n'), '</p>', (paragraphs) =>
		paragraphs.replace(pattern(`${BLANKS}(<p [^<>]+>[^]*?</p>)`), '\n$1'),
	);

	return text
		.trim()
		.replaceAll(LINE_BREAK, '\n')
		.replace(/<vt-temp-br([^<>]*)>/g, '<br$1>')
		.replace(/<vt-preserve>/g, () => kept.shift() ?? '');
}

function changeElements(
	html: string,
	tagNames: readonly string[],
	change: (element: string) => string,
): string {
	return splitElements(html, tagNames)
		.map((piece, index) => (index % 2 ? change(piece) : piece))
		.join('');
}

/**
 * Applies the change to the text up to the last occurrence of `end`. The rest of the text is left out, as a
 * pattern that ends in `end` would search all of it again for each possible start.
 */
function changeUpToLast(text: string, end: string, change: (text: string) => string): string {
	const at = text.lastIndexOf(end) + end.length;
	return at < end.length ? text : change(text.slice(0, at)) + text.slice(at);
}
