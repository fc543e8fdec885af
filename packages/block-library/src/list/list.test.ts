import {
	type Block,
	createBlock,
	getBlockTransforms,
	parse,
	pasteHandler,
	rawHandler,
	serialize,
	switchToBlockType,
} from '@veltrane/blocks';
import { expect, it, test } from 'vitest';
import { rewrite } from '../testing';

/** Describes blocks as a short text. Lists are in brackets, with a hash before numbered ones. */
const outline = (blocks: readonly Block[] | string): string =>
	typeof blocks === 'string'
		? blocks
		: blocks
				.map(({ name, attributes, innerBlocks }) =>
					name === 'core/list'
						? `${attributes.ordered ? '#' : ''}[${outline(innerBlocks)}]`
						: `${name === 'core/list-item' ? '' : name.replace('core/', '')}${[attributes.content, outline(innerBlocks)].filter(String).join(' ')}`,
				)
				.join(', ');

const item = (content: string, nested = '') =>
	`<!-- vt:list-item -->\n<li>${content}${nested}</li>\n<!-- /vt:list-item -->`;
const list = (items: string[], comment = '', tag = 'ul', attributes = ' class="vt-block-list"') =>
	`<!-- vt:list ${comment && `${comment} `}-->\n<${tag}${attributes}>${items.join('\n\n')}</${tag}>\n<!-- /vt:list -->`;

it.each([
	['bullets', list([item('a'), item('b', list([item('<em>c</em>')]))])],
	['two lists in one item', list([item('a', `${list([item('b')])}\n\n${list([item('c')])}`)])],
	[
		'numbers with everything',
		list(
			[item('a')],
			'{"ordered":true,"type":"lower-roman","start":3,"reversed":true,"className":"big","style":{"spacing":{"margin":{"top":"1em"}}},"backgroundColor":"white","fontSize":"small"}',
			'ol',
			' reversed start="3" style="margin-top:1em;list-style-type:lower-roman" id="x" class="vt-block-list big has-white-background-color has-background has-small-font-size"',
		),
	],
	[
		'plain numbers of a list that was turned into another one and back',
		list([item('a')], '{"ordered":true,"type":"decimal"}', 'ol'),
	],
	[
		'items with everything',
		list([
			'<!-- vt:list-item {"placeholder":"Say it","className":"x","style":{"typography":{"lineHeight":"2"}},"fontSize":"large"} -->\n<li class="x has-large-font-size" style="line-height:2">a</li>\n<!-- /vt:list-item -->',
		]),
	],
])('writes %s as they were read', (_name, post) => {
	expect(rewrite(post)).toBe(post);
});

it.each([
	[
		'without a class',
		list(
			[item('a')],
			'{"ordered":true,"type":"lower-roman"}',
			'ol',
			' style="list-style-type:lower-roman"',
		),
		list(
			[item('a')],
			'{"ordered":true,"type":"lower-roman"}',
			'ol',
			' style="list-style-type:lower-roman" class="vt-block-list"',
		),
	],
	[
		'with a letter for the numbering',
		list([item('a')], '{"ordered":true,"type":"A","start":2}', 'ol', ' type="A" start="2"'),
		list(
			[item('a')],
			'{"ordered":true,"type":"upper-alpha","start":2}',
			'ol',
			' start="2" style="list-style-type:upper-alpha" class="vt-block-list"',
		),
	],
	[
		'with items as markup',
		list(
			['<li>a</li><li>b <strong>c</strong> <em>d</em><ul><li>e</li></ul></li>'],
			'{"ordered":true,"start":3,"type":"i","textColor":"red"}',
			'ol',
			' type="i" start="3" class="has-red-color has-text-color"',
		),
		list(
			[item('a'), item('b <strong>c</strong> <em>d</em>', list([item('e')]))],
			'{"ordered":true,"type":"lower-roman","start":3,"textColor":"red"}',
			'ol',
			' start="3" style="list-style-type:lower-roman" class="vt-block-list has-red-color has-text-color"',
		),
	],
	['with nothing but an empty item', list(['<li></li>'], '', 'ul', ''), list([item('')])],
	[
		'with a picture and a caption that looks like a block',
		list(['<li>a <img src="b.jpg"> [caption]<b>c</b>[/caption] d</li><li>e</li>'], '', 'ul', ''),
		list([item('a <img src="b.jpg"> [caption]<b>c</b>[/caption] d'), item('e')]),
	],
])('brings lists up to date that were saved %s', (_name, post, expected) => {
	expect(rewrite(post)).toBe(expected);
});

it.each([
	['<ul><li>a</li><li>b<ol start="4x" reversed type="a"><li>c</li></ol></li></ul>', '[a, b #[c]]'],
	['<ul><li>a<ul><li>b</li></ul>c</li></ul>', '[a<ul><li>b</li></ul>c]'],
	[
		'<ul><li><b>a</b> <i>b</i> &lt;\n<ul><li>c</li></ul>\n</li></ul>',
		'[<b>a</b> <i>b</i> &lt; [c]]',
	],
	['<ul><li>a</li><ul><li>b</li></ul></ul>', '[a [b]]'],
])('makes blocks of %s', (html, expected) => {
	expect(outline(rawHandler({ HTML: html }))).toBe(expected);
});

test('pasted lists keep their levels and numbers, and no style of another page', () => {
	const html =
		'<p>x</p><ol class="y" start="5" type="I"><li style="color:red">a<ul><li><p>b</p></li></ul></li></ol>';
	const blocks = pasteHandler({ HTML: html }) as Block[];
	expect(outline(blocks)).toBe('paragraphx, #[a [b]]');
	expect(blocks[1]!.attributes).toMatchObject({ ordered: true, start: 5, type: 'upper-roman' });
});

const paragraph = (content: string, attributes = {}) =>
	createBlock('core/paragraph', { content, ...attributes });

it.each([
	['the lines of a paragraph', [paragraph('a<br><b>b<br>c</b>')], '[a, <b>b</b>, <b>c</b>]'],
	[
		'paragraphs and headings',
		[paragraph('a<br>b'), paragraph('c', { anchor: 'd' }), createBlock('core/heading')],
		'[a<br>b, c, ]',
	],
])('makes items of %s', (_name, blocks, expected) => {
	const lists = switchToBlockType(blocks, 'core/list');
	expect(outline(lists!)).toBe(expected);
});

test('a list becomes texts, an item a text with the lists below it', () => {
	const [block] = parse(list([item('a', list([item('b')])), item('c')]));
	expect(outline(switchToBlockType(block!, 'core/heading')!)).toBe('headinga, headingb, headingc');
	expect(outline(switchToBlockType(block!.innerBlocks[0]!, 'core/paragraph')!)).toBe(
		'paragrapha, [b]',
	);
});

test('an item that holds paragraphs is a text that a post can hold when it leaves its list', () => {
	const [block] = parse(list([item('<p>a <b>b</b></p><p>c</p>')]));
	for (const left of [block!, block!.innerBlocks[0]!]) {
		const post = serialize(switchToBlockType(left, 'core/paragraph')!);
		expect(outline(parse(post))).toBe('paragrapha <b>b</b><br>c');
		expect(rewrite(post)).toBe(post);
	}
});

test('what else a site put into an item stays there when the list becomes texts', () => {
	const [a, b] = ['a', 'b'].map((content) =>
		createBlock('core/list-item', { content }, [createBlock('core/more')]),
	);
	const texts = switchToBlockType(createBlock('core/list', {}, [a!, b!]), 'core/paragraph')!;
	expect(outline(texts)).toBe('paragrapha, more, paragraphb, more');
});

test('phones don’t turn "- " into a list', () => {
	expect(getBlockTransforms('from', 'core/list').map(({ type }) => type)).toEqual(['block', 'raw']);
});
