import { splitElements } from './split-elements';
import { apply, BLANKS, pattern, type Step } from './patterns';

/** The tags of elements that can't stand inside a paragraph. */
const BLOCKS =
	'(?:table|thead|tfoot|caption|col|colgroup|tbody|tr|td|th|div|dl|dd|dt|ul|ol|li|pre|form|map|area|blockquote|' +
	'address|math|style|p|h[1-6]|hr|fieldset|legend|section|article|aside|hgroup|header|footer|nav|figure|' +
	'figcaption|details|menu|summary)';

const SEPARATE_BLOCKS: readonly Step[] = [
	[/<br\s*\/?>\s*<br\s*\/?>/g, '\n\n'],
	[pattern(`(<${BLOCKS}[\\s/>])`), '\n\n$1'],
	[pattern(`(</${BLOCKS}>)`), '$1\n\n'],
	[/\r\n?/g, '\n'],
];

/**
 * Removes the white space around the parts of some elements, such as the options of a `select` element, as
 * `autop` would turn it into line breaks.
 */
const JOIN_PARTS: readonly (readonly [holds: RegExp, steps: readonly Step[]])[] = [
	[
		/<option/,
		[
			[pattern(`${BLANKS}<option`), '<option'],
			[/<\/option>\s*/g, '</option>'],
		],
	],
	[
		/<\/object>/,
		[
			[/(<object[^<>]*>)\s*/g, '$1'],
			[pattern(`${BLANKS}</object>`), '</object>'],
			[pattern(`${BLANKS}(</?(?:param|embed)[^<>]*>)\\s*`), '$1'],
		],
	],
	[
		/<source|<track/,
		[
			[/([<[](?:audio|video)[^<>\]]*[>\]])\s*/g, '$1'],
			[pattern(`${BLANKS}([<[]/(?:audio|video)[>\\]])`), '$1'],
			[pattern(`${BLANKS}(<(?:source|track)[^<>]*>)\\s*`), '$1'],
		],
	],
	[
		/<figcaption/,
		[
			[pattern(`${BLANKS}(<figcaption[^<>]*>)`, ''), '$1'],
			[/<\/figcaption>\s*/, '</figcaption>'],
		],
	],
];

const UNWRAP_BLOCKS: readonly Step[] = [
	[/<p>\s*<\/p>/g, ''],
	[/<p>([^<]+)<\/(div|address|form)>/g, '<p>$1</p></$2>'],
	[pattern(`<p>\\s*(</?${BLOCKS}[^<>]*>)\\s*</p>`), '$1'],
	[/<p>(<li.+?)<\/p>/g, '$1'],
	[/<p><blockquote([^<>]*)>/gi, '<blockquote$1><p>'],
	[/<\/blockquote><\/p>/g, '</p></blockquote>'],
	[pattern(`<p>\\s*(</?${BLOCKS}[^<>]*>)`), '$1'],
	[pattern(`(</?${BLOCKS}[^<>]*>)\\s*</p>`), '$1'],
];

const TIDY_LINE_BREAKS: readonly Step[] = [
	[pattern(`(</?${BLOCKS}[^<>]*>)\\s*<br />`), '$1'],
	[/<br \/>(\s*<\/?(?:p|li|div|dl|dd|dt|th|pre|td|ul|ol)[^<>]*>)/g, '$1'],
	[/\n<\/p>$/, '</p>'],
];

/** The placeholder for a line break inside a tag. */
const BREAK_IN_TAG = ' <!-- vtnl --> ';

/**
 * Converts classic text, in which blank lines separate paragraphs, to HTML with paragraphs and line breaks.
 * `pre`, `script` and `style` elements stay as they are.
 */
export function autop(text: string): string {
	if (text.trim() === '') return '';

	const kept: string[] = [];
	let html = splitElements(`${text}\n`, ['pre', 'script', 'style'])
		.map((piece, index) => (index % 2 ? standIn(piece, kept) : piece))
		.join('');

	html = markBreaksInTags(apply(html, SEPARATE_BLOCKS));
	for (const [holds, steps] of JOIN_PARTS) if (holds.test(html)) html = apply(html, steps);
	html = html
		.split(/\n\s*\n/)
		.filter(Boolean)
		.map((paragraph) => `<p>${withoutOuterBreaks(paragraph)}</p>\n`)
		.join('');
	html = apply(html, UNWRAP_BLOCKS)
		.replace(/<br\/?>/g, '<br />')
		.replace(/<br \/>\s*\n|(?<!\s)\s*\n/g, (end) => (end.startsWith('<') ? end : '<br />\n'));
	return apply(html, TIDY_LINE_BREAKS)
		.replace(/\s?<!-- vtnl -->\s?/g, '\n')
		.replace(/<\w+ vt-kept-(\d+)><\/\w+>/g, (_, index: string) => kept[Number(index)]!);
}

/**
 * Stores the element in `kept`, and returns an empty element with the same tag in its place. So `autop`
 * treats the text around the element as if the element were still there.
 */
function standIn(element: string, kept: string[]): string {
	const tag = /\w+/.exec(element)![0];
	return `<${tag} vt-kept-${kept.push(element) - 1}></${tag}>`;
}

function markBreaksInTags(html: string): string {
	let marked = '';
	let at = 0;
	for (let tag = html.indexOf('<'); tag >= 0; tag = html.indexOf('<', at)) {
		const end = endOfTag(html, tag);
		marked += html.slice(at, tag) + html.slice(tag, end).replaceAll('\n', BREAK_IN_TAG);
		at = end;
	}
	return marked + html.slice(at);
}

function endOfTag(html: string, tag: number): number {
	let end = '>';
	if (html.startsWith('<!--', tag)) end = '-->';
	else if (html.startsWith('<![CDATA[', tag)) end = ']]>';
	const at = html.indexOf(end, tag);
	return at < 0 ? html.length : at + end.length;
}

function withoutOuterBreaks(text: string): string {
	let [from, to] = [0, text.length];
	while (text.charAt(from) === '\n') from++;
	while (to > from && text.charAt(to - 1) === '\n') to--;
	return text.slice(from, to);
}
