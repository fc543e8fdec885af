import { marked, registerCommonFormats } from '@veltrane/rich-text/testing';
import { toHTMLString } from '@veltrane/rich-text';
import { beforeAll, expect, it } from 'vitest';
import { applyHighlight, applyTextColors, getActiveColors } from './colors';

const palette = [
	{ name: 'Vivid red', slug: 'vivid-red', color: '#cf2e2e' },
	{ name: 'Accent', slug: 'accent1', color: '#123456' },
];
const type = 'core/text-color';

beforeAll(registerCommonFormats);

it.each([
	['color:red;background-color:rgba(0,0,0,0)', '', { color: 'red' }],
	[
		'background-color: rgba(0, 0, 0, 0); color: rgb(1 2 3 / 50%)',
		'',
		{ color: 'rgb(1 2 3 / 50%)' },
	],
	['background-color:#ff0', ' has-accent-1-color', { color: '#123456', backgroundColor: '#ff0' }],
	['color:#111', ' has-vivid-red-color', { color: '#cf2e2e' }],
	// The palette has no such colour, as after a change of theme, or the class is that of a background.
	['color:#111', ' has-old-color has-vivid-red-background-color', { color: '#111' }],
])('reads the colours of style "%s" and class "%s"', (style, className, expected) => {
	const value = marked(`<mark style="${style}" class="has-inline-color${className}">[a]</mark>`);
	expect(getActiveColors(value, type, palette)).toEqual(expected);
});

const RED =
	'style="background-color:rgba(0, 0, 0, 0);color:#cf2e2e" class="has-inline-color has-vivid-red-color"';

it.each<[before: string, color: string | undefined, after: string]>([
	['a[b]c', '#cf2e2e', `a[<mark ${RED}>b</mark>]c`],
	[
		'a[b]c',
		'#CF2E2E',
		'a[<mark style="background-color:rgba(0, 0, 0, 0);color:#CF2E2E" class="has-inline-color">b</mark>]c',
	],
	[
		'<mark id="i" style="color:#111;background-color:#ff0;background-image:url(data:a;b)" class="has-inline-color has-old-color own">a|b</mark>',
		'#cf2e2e',
		'<mark id="i" style="background-color:#ff0;color:#cf2e2e;background-image:url(data:a;b)" class="has-inline-color has-vivid-red-color own">a|b</mark>',
	],
	[`a<mark ${RED}>b|c</mark>`, undefined, 'ab|c'],
])('gives %s the colour %s', (before, color, after) => {
	expect(applyTextColors(marked(before), type, palette, color)).toMatchObject(marked(after));
});

const mark = (style: string, className = '') =>
	`<mark style="background-color:${style}" class="has-inline-color${className}">a</mark>`;
const CLEAR = 'rgba(0, 0, 0, 0)';

it.each([
	['a', { color: '#cf2e2e' }, mark(CLEAR, ' has-vivid-red-color')],
	[mark('#ff0', ' has-vivid-red-color'), { color: '#111' }, mark('#ff0;color:#111')],
	[mark('#ff0;color:#111'), { color: undefined }, mark('#ff0')],
	[mark('#ff0', ' has-old-color'), { backgroundColor: undefined }, mark(CLEAR, ' has-old-color')],
	[mark('#ff0'), { backgroundColor: undefined }, 'a'],
])('highlights %s with %o', (html, change, expected) => {
	const value = marked(html.replace(/^a$|(?<=>)a(?=<)/, '[a]'));
	expect(toHTMLString({ value: applyHighlight(value, type, palette, change) })).toBe(expected);
});
