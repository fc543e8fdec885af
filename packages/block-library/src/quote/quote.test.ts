import {
	type Block,
	createBlock,
	getPossibleBlockTransformations,
	rawHandler,
	switchToBlockType,
} from '@veltrane/blocks';
import { expect, it, test } from 'vitest';
import { rewrite } from '../testing';

const paragraph = (text: string) => `<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;
const quote = (html: string, comment = '') =>
	`<!-- vt:quote ${comment && `${comment} `}-->\n${html}\n<!-- /vt:quote -->`;

it.each([
	['a quote', quote(`<blockquote class="vt-block-quote">${paragraph('a')}</blockquote>`)],
	[
		'a quote with everything',
		quote(
			`<blockquote class="vt-block-quote has-text-align-center is-style-plain has-text-color has-large-font-size" id="x" style="color:#112233">${paragraph('a')}\n\n${paragraph('b')}<cite><em>c</em></cite></blockquote>`,
			'{"textAlign":"center","className":"is-style-plain","style":{"color":{"text":"#112233"},"spacing":{"blockGap":"2em"}},"fontSize":"large","layout":{"type":"constrained"}}',
		),
	],
])('writes %s as it was read', (_name, post) => {
	expect(rewrite(post)).toBe(post);
});

const current = (content: string, comment = '', classes = '') =>
	quote(`<blockquote class="vt-block-quote${classes}">${content}</blockquote>`, comment);

it.each([
	[
		'with the former name of its alignment',
		quote(
			`<blockquote class="vt-block-quote has-text-align-right">${paragraph('a')}<cite>b</cite></blockquote>`,
			'{"align":"right"}',
		),
		current(`${paragraph('a')}<cite>b</cite>`, '{"textAlign":"right"}', ' has-text-align-right'),
	],
	[
		'with its text as markup',
		quote(
			'<blockquote class="vt-block-quote"><p>a <cite>x</cite></p><p><b>b</b></p><cite>c</cite></blockquote>',
		),
		current(`${paragraph('a <cite>x</cite>')}\n\n${paragraph('<b>b</b>')}<cite>c</cite>`),
	],
	[
		'with paragraphs that links lead to, of a look and a place of their own',
		quote(
			'<blockquote class="vt-block-quote"><p id="x" class="y" style="text-align:right">a</p></blockquote>',
		),
		current(
			'<!-- vt:paragraph {"align":"right","className":"y"} -->\n<p class="has-text-align-right y" id="x">a</p>\n<!-- /vt:paragraph -->',
		),
	],
	[
		'with an alignment in its style',
		quote(
			'<blockquote class="vt-block-quote x" style="text-align:center"><p>a</p></blockquote>',
			'{"align":"center","className":"x"}',
		),
		current(paragraph('a'), '{"textAlign":"center","className":"x"}', ' has-text-align-center x'),
	],
	[
		'with a number for a large look',
		quote('<blockquote class="vt-block-quote is-large"><p>a</p></blockquote>', '{"style":2}'),
		current(paragraph('a'), '{"className":"is-style-large"}', ' is-style-large'),
	],
	[
		'with a number for another look',
		quote('<blockquote class="vt-block-quote"><p>a</p></blockquote>', '{"style":3}'),
		current(paragraph('a')),
	],
	[
		'with a footer',
		quote(
			'<blockquote class="vt-block-quote blocks-quote-style-1"><p></p><footer>b</footer></blockquote>',
		),
		current(`${paragraph('')}<cite>b</cite>`),
	],
])('brings a quote up to date that was saved %s', (_name, post, expected) => {
	expect(rewrite(post)).toBe(expected);
});

const text = (content: string) => createBlock('core/paragraph', { content });
const isText = (value: string) => value !== '' && value !== 'undefined';
const outline = (blocks: readonly Block[] | null): unknown =>
	blocks?.map(({ name, attributes, innerBlocks }) => [
		name.replace('core/', ''),
		...[attributes.value, attributes.content, attributes.citation].map(String).filter(isText),
		...(outline(innerBlocks) as unknown[]),
	]);

test('a quote and its text turn into each other', () => {
	const quoted = createBlock('core/quote', { citation: 'c' }, [text('a'), text('b')]);
	expect(outline(switchToBlockType(quoted, 'core/pullquote'))).toEqual([
		['pullquote', 'a<br>b', 'c'],
	]);
	expect(outline(switchToBlockType(quoted, 'core/paragraph'))).toEqual([
		['paragraph', 'a'],
		['paragraph', 'b'],
		['paragraph', 'c'],
	]);
	const pullquote = createBlock('core/pullquote', { value: 'a', citation: 'b' });
	expect(outline(switchToBlockType(pullquote, 'core/quote'))).toEqual([
		['quote', 'b', ['paragraph', 'a']],
	]);
	expect(outline(switchToBlockType([text('a'), text('b')], 'core/quote'))).toEqual([
		['quote', ['paragraph', 'a'], ['paragraph', 'b']],
	]);
	const canQuote = (...blocks: Block[]) =>
		getPossibleBlockTransformations(blocks).some(({ name }) => name === 'core/quote');
	expect([canQuote(text('a')), canQuote(text('a'), quoted), canQuote(quoted)]).toEqual([
		true,
		false,
		false,
	]);
});

test('a quotation of another page becomes blocks', () => {
	const HTML = '<blockquote id="d"><h2>a</h2><ul><li>b</li></ul>c</blockquote>';
	const blocks = rawHandler({ HTML });
	expect(outline(blocks)).toMatchObject([
		['quote', ['heading', 'a'], ['list', ['list-item', 'b']], ['paragraph', 'c']],
	]);
	expect(blocks[0]!.attributes.anchor).toBe('d');
});
