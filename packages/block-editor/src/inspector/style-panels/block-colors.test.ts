import type { BlockAttributeValues } from '@veltrane/blocks';
import { expect, test } from 'vitest';
import {
	colorAttributesToStyle,
	colorStyleToAttributes,
} from '../../styles/supports/presets/panel-value';
import { type ColorPart, getShownColor, toStoredColors, withColors } from './block-colors';

const SUNSET = 'linear-gradient(#f00,#ff0)';
const color = (slug: string, value: string) => ({ name: slug, slug, color: value });
const palette = {
	theme: [color('sea', '#0000ff'), color('same', '#0000ff'), color('brand', '#aa0000')],
	custom: [color('brand', '#00aa00')],
	default: [color('pink', '#ffc0cb')],
};
const gradients = { theme: [{ name: 'Sunset', slug: 'sunset', gradient: SUNSET }] };
const settings = { color: { palette, gradients, defaultPalette: false } };
const offered = [...palette.theme, ...palette.custom, ...gradients.theme];
const text = (value: unknown) => ({ style: { color: { text: value } } });

test.each<[string, BlockAttributeValues, ColorPart, string | undefined]>([
	['a name', { textColor: 'sea' }, 'text', '#0000ff'],
	['a name that the theme lost', { textColor: 'gone' }, 'text', undefined],
	['a name that is no longer offered', { textColor: 'pink' }, 'text', '#ffc0cb'],
	['a name that the user took over', { textColor: 'brand' }, 'text', '#00aa00'],
	['a colour', { style: { color: { background: '#123456' } } }, 'background', '#123456'],
	[
		'a colour for browsers',
		text('color-mix(in srgb, red, blue)'),
		'text',
		'color-mix(in srgb, red, blue)',
	],
	['a reference', text('var:preset|color|sea'), 'text', '#0000ff'],
	['a reference in CSS', text('var(--vt--preset--color--sea)'), 'text', '#0000ff'],
	['a reference that leads nowhere', text('var(--gone)'), 'text', undefined],
	['no text', text(7), 'text', undefined],
	['no colour', text('undefined'), 'text', undefined],
	['a gradient', { gradient: 'sunset' }, 'gradient', SUNSET],
	['nothing', {}, 'text', undefined],
])('reads %s', (_name, attributes, part, expected) => {
	expect(getShownColor(colorAttributesToStyle(attributes), part, settings)).toBe(expected);
});

const style = { color: { text: '#111111', background: '#222222' }, spacing: { margin: '0' } };

test.each<[string, BlockAttributeValues, Parameters<typeof toStoredColors>[0], object]>([
	[
		'a colour of the theme by its name',
		{ style },
		{ text: '#0000ff' },
		{ textColor: 'sea', style: { color: { background: '#222222' }, spacing: { margin: '0' } } },
	],
	['any other as it is', { textColor: 'sea' }, { text: '#0000FF' }, text('#0000FF')],
	['one whose name means another as it is', {}, { text: '#aa0000' }, text('#aa0000')],
	[
		'a gradient in place of a background, beside a name that the theme lost',
		{ textColor: 'gone', style: { color: { background: '#222222' } } },
		{ background: undefined, gradient: SUNSET },
		{ textColor: 'gone', gradient: 'sunset' },
	],
])('holds %s', (_name, attributes, chosen, expected) => {
	const stored = toStoredColors(chosen, offered, settings);
	const changed = withColors(colorAttributesToStyle(attributes), stored);
	expect({ ...attributes, ...colorStyleToAttributes(changed) }).toEqual(expected);
});
