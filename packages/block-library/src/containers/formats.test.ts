import {
	type Block,
	createBlock,
	getBlockType,
	parse,
	serialize,
	switchToBlockType,
} from '@veltrane/blocks';
import { expect, test } from 'vitest';
import { rewrite } from '../testing';

const block = (name: string, comment: object, html: string) =>
	`<!-- vt:${name} ${Object.keys(comment).length > 0 ? `${JSON.stringify(comment)} ` : ''}-->\n${html}\n<!-- /vt:${name} -->`;
const text = (content: string, className?: string) =>
	block(
		'paragraph',
		className ? { className } : {},
		`<p${className ? ` class="${className}"` : ''}>${content}</p>`,
	);
const A = text('A');
/** Returns the markup of a container. `start` is the part of its tag after the container's own class. */
const box = (name: string, comment: object, start = '"', inside = A) =>
	block(name, comment, `<div class="vt-block-${name}${start}>${inside}</div>`);
const inner = `<div class="vt-block-group__inner-container">${A}</div>`;
const button = (comment: object, link: string, start = '"') =>
	box('button', comment, start, `<a class="vt-block-button__link${link}>Go</a>`);

test.each([
	block(
		'group',
		{ tagName: 'section', templateLock: 'contentOnly', allowedBlocks: ['core/paragraph'] },
		`<section class="vt-block-group">${A}</section>`,
	),
	box(
		'columns',
		{ verticalAlignment: 'center', isStackedOnMobile: false, align: 'wide' },
		' alignwide are-vertically-aligned-center is-not-stacked-on-mobile"',
		box(
			'column',
			{ verticalAlignment: 'top', width: `${100 / 3}%` },
			' is-vertically-aligned-top" style="flex-basis:33.333333333333%"',
		),
	),
	box('column', { width: 'auto' }),
	box(
		'buttons',
		{ layout: { type: 'flex', justifyContent: 'center' } },
		'"',
		button(
			{ textAlign: 'left', gradient: 'dusk', width: 25, style: { border: { radius: '2px' } } },
			' has-dusk-gradient-background has-background has-text-align-left vt-element-button" href="/a" style="border-radius:2px" target="_blank" rel="me"',
			' has-custom-width vt-block-button__width-25"',
		),
	),
	box(
		'button',
		{ tagName: 'button' },
		'"',
		'<button type="button" class="vt-block-button__link vt-element-button">Go</button>',
	),
])('writes what it read: %s', (post) => {
	expect(rewrite(post)).toBe(post);
});

const own = { customBackgroundColor: '#111', customTextColor: '#eee' };
const ownMarkup = ' has-text-color has-background" style="background-color:#111;color:#eee"';
const ownStyle = { style: { color: { text: '#eee', background: '#111' } } };
const radius = { style: { border: { radius: '5px' } } };

test.each<[string, string, object]>([
	[
		'a group that inherits its layout',
		box('group', { templateLock: 'contentOnly', allowedBlocks: [], layout: { inherit: true } }),
		{
			templateLock: 'contentOnly',
			allowedBlocks: [],
			layout: { inherit: true, type: 'constrained' },
		},
	],
	[
		'a row whose markup lacks a part of its look',
		box(
			'group',
			{ ...ownStyle, fontSize: 'large', layout: { type: 'flex' } },
			' has-large-font-size mine"',
		),
		{ ...ownStyle, fontSize: 'large', layout: { type: 'flex' }, className: 'mine' },
	],
	[
		'a group with an inner container',
		box('group', { align: 'full' }, ' alignfull"', inner),
		{ align: 'full' },
	],
	['a group with its own colours', box('group', own, ownMarkup, inner), ownStyle],
	[
		'a group without a class for its text',
		box('group', { textColor: 'red' }, ' has-text-color"', inner),
		{ textColor: 'red' },
	],
	[
		'the first group',
		box(
			'group',
			{ customBackgroundColor: '#111' },
			' has-background" style="background-color:#111"',
		),
		{ style: { color: { background: '#111' } } },
	],
	['columns with their own colours', box('columns', own, ownMarkup), ownStyle],
	[
		'columns that were counted',
		box('columns', { columns: 3 }, ' has-3-columns"'),
		{ className: 'has-3-columns' },
	],
	[
		'a column with a number',
		box('column', { width: 50 }, '" style="flex-basis:50%"'),
		{ width: '50%' },
	],
	[
		'justified buttons',
		box(
			'buttons',
			{ contentJustification: 'right', orientation: 'vertical' },
			' is-content-justification-right is-vertical"',
		),
		{ layout: { type: 'flex', justifyContent: 'right', orientation: 'vertical' } },
	],
	[
		'aligned buttons',
		box('buttons', { align: 'center' }, ' aligncenter"'),
		{ layout: { type: 'flex', justifyContent: 'center' } },
	],
	[
		'a button that was no element',
		button({ width: 50 }, '"', ' has-custom-width vt-block-button__width-50"'),
		{ width: 50 },
	],
	[
		'a button with a font in its style',
		button(
			{ style: { typography: { fontFamily: 'var:preset|font-family|serif' } } },
			'"',
			'" style="font-family:var(--vt--preset--font-family--serif)"',
		),
		{ fontFamily: 'serif' },
	],
	[
		'a button with a number in its style',
		button({ style: { border: { radius: 5 } } }, '" style="border-radius:5px"'),
		radius,
	],
	['a button with a radius', button({ borderRadius: 5 }, '" style="border-radius:5px"'), radius],
	[
		'a button without a wrapper',
		block(
			'button',
			{ borderRadius: 5 },
			'<a class="vt-block-button vt-block-button__link" style="border-radius:5px">Go</a>',
		),
		radius,
	],
	[
		'a button with its own gradient',
		button(
			{ customGradient: 'linear-gradient(red,blue)', align: 'left' },
			' has-background" style="background:linear-gradient(red,blue)"',
			' alignleft"',
		),
		{ className: 'alignleft', style: { color: { gradient: 'linear-gradient(red,blue)' } } },
	],
	[
		'an aligned button with a colour in its style',
		button(
			{ align: 'right', style: { color: { background: '#111' } } },
			' has-background" style="background-color:#111"',
			' alignright"',
		),
		{ className: 'alignright', style: { color: { background: '#111' } } },
	],
	[
		'the first button beside a text',
		box(
			'button',
			{ color: '#111', textColor: '#eee', align: 'right' },
			' alignright" style="background-color:#111"',
			'<a style="color:#eee">Go</a>',
		),
		{ ...ownStyle, className: 'alignright' },
	],
	[
		'a squared button',
		button(
			{ className: 'is-style-squared is-style-fill' },
			'"',
			' is-style-squared is-style-fill"',
		),
		{ className: 'is-style-fill' },
	],
	['a button with its own colours', button(own, ownMarkup), ownStyle],
	[
		'a button with colour values',
		button(
			{ color: '#111', textColor: 'red' },
			'" style="background-color:#111;color:red"',
			' alignnone"',
		),
		{ style: { color: { background: '#111' } } },
	],
	[
		'the first button',
		box(
			'button',
			{ color: '#111', textColor: '#eee' },
			' alignnone" style="background-color:#111"',
			'<a style="color:#eee">Go</a>',
		),
		ownStyle,
	],
])('brings up to date %s', (_name, post, expected) => {
	const written = rewrite(post);
	const [{ attributes, name }] = parse(written) as [Block];
	const { text: _text, ...all } = {
		...createBlock(name).attributes,
		...expected,
	} as Block['attributes'];
	expect({ ...attributes, text: undefined }).toEqual(all);
	expect(written).toMatch(/>(A|Go)</);
	expect(rewrite(written)).toBe(written);
});

test('sorts the blocks of the first columns by their classes', () => {
	const inside = [text('C', 'layout-column-3'), text('B', 'layout-column-1'), A].join('\n');
	const [columns] = parse(rewrite(box('columns', {}, ' has-2-columns"', inside)));
	expect(
		columns!.innerBlocks.map((column) =>
			column.innerBlocks.map(({ attributes }) => String(attributes.content)),
		),
	).toEqual([['B', 'A'], ['C']]);
});

const paragraphs = (...texts: string[]) =>
	texts.map((content) => createBlock('core/paragraph', { content }));

test('a group is as wide as its widest block', () => {
	const blocks = ['wide', 'full'].map((align) => createBlock('core/separator', { align }));
	expect(switchToBlockType(blocks, 'core/group')).toMatchObject([
		{ attributes: { align: 'full', layout: { type: 'constrained' } }, innerBlocks: { length: 2 } },
	]);
});

test('up to six blocks become columns, and come out again', () => {
	const blocks = paragraphs('A', 'B', 'C');
	const [{ attributes, innerBlocks }] = switchToBlockType(blocks, 'core/columns') as [Block];
	expect(innerBlocks.map((column) => column.attributes.width)).toEqual(Array(3).fill('33.33%'));
	const ungrouped = getBlockType('core/columns')!.transforms!.ungroup!(attributes, innerBlocks);
	expect(serialize(ungrouped)).toBe(serialize(blocks));
	expect(switchToBlockType(paragraphs(...'1234567'), 'core/columns')).toBeFalsy();
});

test('short paragraphs become buttons with their links and no markup of their text', () => {
	const { isMatch, transform } = getBlockType('core/buttons')!.transforms!.from![1] as unknown as {
		isMatch(attributes: object[]): boolean;
		transform(attributes: object[]): Block;
	};
	expect(isMatch([{ content: 'x'.repeat(31) }])).toBe(false);
	expect(isMatch([{ content: '<a>1</a><a>2</a>' }])).toBe(false);
	expect(serialize(transform([{ content: '<a href="/a"><b>1</b></a> &lt;i>' }]))).toMatch(
		/href="\/a">1 &lt;i(>|&gt;)<\/a>/,
	);
});
