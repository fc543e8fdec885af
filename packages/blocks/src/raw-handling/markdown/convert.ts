import { escapeEditableHTML } from '@veltrane/markup';
import { isSafeAddress } from '@veltrane/url';
import MarkdownIt, { type Token } from 'markdown-it';
import {
	dropUsedDefinitions,
	keepFenceWords,
	keepOddNumbers,
	keepShortcodes,
	losesCells,
	readDefinition,
	readUnderlined,
} from './blocks';
import { keepBackslashes, keepSignsInWords, linkAddresses } from './inline';

/**
 * The deepest nesting that the converter reads; it leaves out everything deeper. Quotes count as one level,
 * lists as two.
 */
const MOST_LEVELS = 20;

/**
 * Creates a converter for pasted text, most of which was never meant as Markdown. So tags, character
 * references and indents stay text. Our own rules prevent all other cases in which visible characters would
 * be lost.
 */
function createConverter() {
	const converter = new MarkdownIt({ breaks: true, maxNesting: MOST_LEVELS });
	converter.disable(['autolink', 'code', 'entity', 'reference']);
	// A single word isn't accepted as an address. So code such as "handlers[i](event)" doesn't become a link.
	converter.validateLink = (address) => /[.:/#?]/.test(address) && isSafeAddress(address);
	converter.normalizeLink = (address) => address;
	converter.block.ruler.at('lheading', readUnderlined);
	converter.block.ruler.before('lheading', 'definition', readDefinition);
	converter.core.ruler.after('block', 'odd_numbers', keepOddNumbers);
	converter.core.ruler.after('block', 'fence_words', keepFenceWords);
	converter.core.ruler.after('odd_numbers', 'shortcodes', keepShortcodes);
	converter.core.ruler.after('inline', 'used_definitions', dropUsedDefinitions);
	converter.inline.ruler.before('escape', 'backslashes', keepBackslashes);
	converter.inline.ruler.before('backticks', 'signs_in_words', keepSignsInWords);
	converter.inline.ruler.push('addresses', linkAddresses);
	return converter;
}

let converter: ReturnType<typeof createConverter> | undefined;

const isTooDeep = ({ level, nesting }: Token): boolean => nesting > 0 && level >= MOST_LEVELS - 1;

const toPlainParagraphs = (text: string): string =>
	text
		.split(/\n[ \t]*\n/)
		.map((paragraph) => `<p>${escapeEditableHTML(paragraph.trim()).replaceAll('\n', '<br>')}</p>`)
		.join('');

/** Converts Markdown to HTML. The time that it takes grows linearly with the text's length. */
export function convertMarkdown(plainText: string, { isInline = false } = {}): string {
	converter ??= createConverter();
	const text = plainText.replace(/\r\n?/g, '\n');
	const prepared = text
		.replace(/^\u2022( +)/gm, '*$1')
		.replace(/^```([^\n`]+)```$/gm, '```\n$1\n```');
	// A single line never becomes a list or a heading, whatever it begins with.
	if (!prepared.trim().includes('\n')) {
		return `<p>${converter.renderInline(text.trim())}</p>`;
	}
	const environment = { isInline };
	const tokens = converter.parse(prepared, environment);
	if (tokens.some(isTooDeep) || losesCells(tokens, prepared)) {
		return toPlainParagraphs(text);
	}
	const html = converter.renderer.render(tokens, converter.options, environment);
	return html.replaceAll('\n</code></pre>', '</code></pre>').trimEnd();
}
