import type { BlockAttributeValues } from '@veltrane/blocks';
import { expect, test } from 'vitest';
import { type ColorPart, getBlockColor, setBlockColors } from './block-colors';

const SUNSET = 'linear-gradient(#f00,#ff0)';
const presets = {
	colors: [
		{ name: 'Sea', slug: 'sea', color: '#0000ff' },
		{ name: 'Same as sea', slug: 'same', color: '#0000ff' },
	],
	gradients: [{ name: 'Sunset', slug: 'sunset', gradient: SUNSET }],
};

test.each<[string, BlockAttributeValues, ColorPart, string | undefined]>([
	['a name', { textColor: 'sea' }, 'text', '#0000ff'],
	['a name that the theme lost', { textColor: 'gone' }, 'text', undefined],
	['a colour', { style: { color: { background: '#123456' } } }, 'background', '#123456'],
	['a reference', { style: { color: { text: 'var:preset|color|sea' } } }, 'text', '#0000ff'],
	['a gradient', { gradient: 'sunset' }, 'gradient', SUNSET],
	['nothing', {}, 'text', undefined],
])('reads %s', (_name, attributes, part, expected) => {
	expect(getBlockColor(attributes, part, presets)).toBe(expected);
});

const style = { color: { text: '#111111', background: '#222222' }, spacing: { margin: '0' } };

test.each<[string, BlockAttributeValues, Parameters<typeof setBlockColors>[1], object]>([
	[
		'a colour of the theme by its name',
		{ style },
		{ text: '#0000ff' },
		{ textColor: 'sea', style: { color: { background: '#222222' }, spacing: { margin: '0' } } },
	],
	[
		'any other as it is',
		{ textColor: 'sea' },
		{ text: '#0000FF' },
		{ textColor: undefined, style: { color: { text: '#0000FF' } } },
	],
	[
		'a gradient in place of a background',
		{ style: { color: { background: '#222222' } } },
		{ background: undefined, gradient: SUNSET },
		{ backgroundColor: undefined, gradient: 'sunset', style: undefined },
	],
])('holds %s', (_name, attributes, chosen, expected) => {
	expect(setBlockColors(attributes, chosen, presets)).toStrictEqual(expected);
});
