import { type BlockAttributeValues, getBlockType, registerBlockType } from '@veltrane/blocks';
import { beforeAll, expect, test } from 'vitest';
import { getLook, type Look } from './look';

const all = {
	color: true,
	spacing: true,
	__experimentalBorder: true,
	typography: { fontSize: true },
};

beforeAll(() => {
	const type = { title: 'Text', category: 'text', save: () => null };
	registerBlockType('test/text', { ...type, supports: all });
	registerBlockType('test/plain', { ...type, supports: {} });
	const color = { __experimentalSkipSerialization: ['text'] };
	registerBlockType('test/button', { ...type, supports: { ...all, color } });
});

const presets = {
	color: [{ slug: 'accent2', value: '#123456' }],
	'font-size': [{ slug: 'large', value: '2rem' }],
};

const custom = { color: { text: '#111111', background: '#eeeeee' } };

test.each<[string, string, BlockAttributeValues, Look]>([
	['values', 'text', { style: custom }, { color: '#111111', backgroundColor: '#eeeeee' }],
	[
		'names',
		'text',
		{ textColor: 'accent2', borderColor: 'accent2', fontSize: 'large' },
		{ color: '#123456', borderColor: '#123456', fontSize: '2rem' },
	],
	[
		'a name before a value',
		'text',
		{ fontSize: 'large', style: { typography: { fontSize: '12px' } } },
		{ fontSize: '2rem' },
	],
	[
		'a value where the theme no longer knows the name',
		'text',
		{ fontSize: 'gone', style: { typography: { fontSize: '12px' } } },
		{ fontSize: '12px' },
	],
	['nothing for a name that the theme lost', 'text', { textColor: 'gone', fontSize: 'gone' }, {}],
	[
		'references, but none that lead nowhere',
		'text',
		{
			style: {
				color: { text: 'var:preset|color|accent2', background: 'var:preset|color|gone' },
				spacing: { padding: { top: 'var:preset|spacing|20' } },
			},
		},
		{ color: '#123456' },
	],
	[
		'a colour as native views know it',
		'text',
		{ style: { color: { text: 'rgb(1 2 3 / 50%)', background: 'hwb(0 0% 0%)' } } },
		{ color: '#01020380', backgroundColor: '#ff0000' },
	],
	[
		'no colour that a native view can’t read',
		'text',
		{
			style: {
				color: {
					text: 'constructor',
					background: 'color-mix(in srgb, red, blue)',
					gradient: 'linear-gradient(red, blue), url(https://a.test)',
				},
			},
		},
		{},
	],
	['nothing that its type doesn’t support', 'plain', { style: custom, textColor: 'accent2' }, {}],
	[
		'nothing that a view inside shows',
		'button',
		{ style: custom, textColor: 'accent2' },
		{ backgroundColor: '#eeeeee' },
	],
])('gives a block %s', (_name, type, attributes, look) => {
	const given = getLook(getBlockType(`test/${type}`)!, attributes, () => presets);
	expect(given).toStrictEqual(look);
});
