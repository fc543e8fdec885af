import { store } from '@veltrane/block-editor/store';
import { createBlock, parse, serialize, switchToBlockType } from '@veltrane/blocks';
import { dispatch } from '@veltrane/data';
import { expect, it, test } from 'vitest';
import { rewrite } from '../testing';

const pullquote = (html: string, comment = '') =>
	`<!-- vt:pullquote ${comment && `${comment} `}-->\n${html}\n<!-- /vt:pullquote -->`;

it.each([
	[
		'a pullquote',
		pullquote('<figure class="vt-block-pullquote"><blockquote><p>a</p></blockquote></figure>'),
	],
	[
		'a pullquote with everything',
		pullquote(
			'<figure class="vt-block-pullquote alignwide has-text-align-left has-border-color has-accent-border-color has-white-background-color has-background" id="x" style="border-width:2px"><blockquote><p>a<br>b</p><cite>c</cite></blockquote></figure>',
			'{"textAlign":"left","align":"wide","style":{"border":{"width":"2px"}},"borderColor":"accent","backgroundColor":"white"}',
		),
	],
])('writes %s as it was read', (_name, post) => {
	expect(rewrite(post)).toBe(post);
});

const solid = '"className":"is-style-solid-color"';

it.each([
	[
		'with paragraphs',
		'{"textAlign":"left"}',
		'<figure class="vt-block-pullquote has-text-align-left"><blockquote><p>a</p><p>b</p><cite>c</cite></blockquote></figure>',
		{ value: 'a<br>b', citation: 'c', textAlign: 'left' },
	],
	[
		'with paragraphs, and as much besides as one of today',
		'{"align":"left","backgroundColor":"red","style":{"border":{"width":"3px"}}}',
		'<figure class="vt-block-pullquote alignleft has-red-background-color has-background" id="x" style="border-width:3px"><blockquote><p>a <cite>b</cite></p><p>c</p></blockquote></figure>',
		{
			value: 'a <cite>b</cite><br>c',
			align: 'left',
			anchor: 'x',
			backgroundColor: 'red',
			style: { border: { width: '3px' } },
		},
	],
	[
		'filled with a colour of the theme',
		`{"align":"wide","mainColor":"red",${solid}}`,
		'<figure class="vt-block-pullquote alignwide has-background has-red-background-color is-style-solid-color"><blockquote><p>a</p><p>b</p></blockquote></figure>',
		{
			align: 'wide',
			value: 'a<br>b',
			backgroundColor: 'red',
			textAlign: 'left',
			className: 'is-style-solid-color',
		},
	],
	[
		'with colours of its own',
		'{"customMainColor":"#111111","customTextColor":"#222222"}',
		'<figure class="vt-block-pullquote" style="border-color:#111111"><blockquote class="has-text-color" style="color:#222222"><p>a</p></blockquote></figure>',
		{ value: 'a', style: { border: { color: '#111111' }, color: { text: '#222222' } } },
	],
	[
		'with a colour for its text alone',
		'{"customTextColor":"#222222"}',
		'<figure class="vt-block-pullquote"><blockquote class="has-text-color" style="color:#222222"><p>a</p></blockquote></figure>',
		{ value: 'a', style: { color: { text: '#222222' } } },
	],
	[
		'with the colour of its border in the figure',
		'{"mainColor":"red"}',
		'<figure class="vt-block-pullquote" style="border-color:#333333"><blockquote><p>a</p></blockquote></figure>',
		{ value: 'a', style: { border: { color: '#333333' } } },
	],
	[
		'filled, but not marked so',
		`{"mainColor":"red","customTextColor":"#222222",${solid}}`,
		'<figure class="vt-block-pullquote has-red-background-color is-style-solid-color"><blockquote class="has-text-color" style="color:#222222"><p>a</p></blockquote></figure>',
		{
			value: 'a',
			backgroundColor: 'red',
			textAlign: 'left',
			className: 'is-style-solid-color',
			style: { color: { text: '#222222' } },
		},
	],
	[
		'without a figure',
		'',
		'<blockquote class="vt-block-pullquote"><p class="x">a</p><p>b</p><cite>c</cite></blockquote>',
		{ value: 'a<br>b', citation: 'c' },
	],
	[
		'with a footer',
		'',
		'<blockquote class="vt-block-pullquote alignnone"><p>a</p><footer>b</footer></blockquote>',
		{ value: 'a', citation: 'b' },
	],
])('brings a pullquote up to date that was saved %s', (_name, comment, html, expected) => {
	const [block] = parse(pullquote(html, comment));
	expect(block).toMatchObject({ isValid: true });
	const { value, citation, ...others } = block!.attributes;
	const texts = {
		value: String(value),
		...(String(citation ?? '') && { citation: String(citation) }),
	};
	expect({ ...texts, ...others }).toEqual(expected);
	expect(parse(serialize(block!))[0]).toMatchObject({ isValid: true, validationIssues: [] });
});

test('a border whose colour the theme once named keeps that name', () => {
	dispatch(store).updateSettings({ colors: [{ name: 'Red', slug: 'red', color: '#ff0000' }] });
	const html =
		'<figure class="vt-block-pullquote" style="border-color:#ff0000"><blockquote><p>a</p></blockquote></figure>';
	expect(parse(pullquote(html, '{"mainColor":"red"}'))[0]).toMatchObject({ isValid: true });
});

test('a pullquote is made of texts and becomes texts', () => {
	const paragraph = (content: string) => createBlock('core/paragraph', { content });
	const [made] = switchToBlockType([paragraph('a'), paragraph('<b>b</b>')], 'core/pullquote')!;
	expect(String(made!.attributes.value)).toBe('a<br><b>b</b>');
	const contents = (attributes: object, name: string) =>
		switchToBlockType(createBlock('core/pullquote', attributes), name)!.map(
			({ attributes: { content } }) => String(content),
		);
	expect(contents({ value: 'a', citation: 'b' }, 'core/heading')).toEqual(['a', 'b']);
	expect(contents({ citation: 'b' }, 'core/heading')).toEqual(['b']);
	expect(contents({}, 'core/paragraph')).toEqual(['']);
});

test.each(['', 'Who'])(
	'a work that the text cites is not taken for the citation %j',
	(citation) => {
		const value = 'As <cite>Tides</cite> has it';
		const [read] = parse(serialize(createBlock('core/pullquote', { value, citation })));
		expect([read!.isValid, String(read!.attributes.citation ?? '')]).toEqual([true, citation]);
	},
);
