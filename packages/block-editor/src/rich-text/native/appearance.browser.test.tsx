import { colord, extend } from 'colord';
import a11y from 'colord/plugins/a11y';
import { expect, test } from 'vitest';
import { getAppearance } from './appearance';

extend([a11y]);

/** Returns the contrast between a colour, which may be translucent, and the background behind it. */
function contrast(color: string, ground: string): number {
	const [top, under] = [colord(color).toRgb(), colord(ground).toRgb()];
	const mix = (part: 'r' | 'g' | 'b') => top.a * top[part] + (1 - top.a) * under[part];
	return colord({ r: mix('r'), g: mix('g'), b: mix('b') }).contrast(ground);
}

const theme = (text: string, background: string) => ({ color: { text, background } });
const filled = (backgroundColor: string, color?: string) => ({
	backgroundColor,
	color,
	padding: 12,
});

test.each<[string, string, Partial<Parameters<typeof getAppearance>[0]>]>([
	['a light page', '#fff', {}],
	['a dark page', '#000', { colorScheme: 'dark' }],
	['a dark theme on a light phone', '#1a1a1a', { baseGlobalStyles: theme('#eee', '#1a1a1a') }],
	['a theme of few contrasts', '#fff', { baseGlobalStyles: theme('#6a6a6a', '#fff') }],
	[
		'a dark block',
		'#28303d',
		{ style: filled('#28303d'), baseGlobalStyles: theme('#222', '#fff') },
	],
	['a coloured block', '#ffd24d', { style: filled('#ffd24d', '#14213d') }],
	[
		'a dark cover',
		'#222',
		{ parentBlockStyles: { color: '#fff' }, baseGlobalStyles: theme('#222', '#fff') },
	],
	['a light cover', '#eee', { parentBlockStyles: { color: '#000' }, colorScheme: 'dark' }],
])('the hint where to write can be read on %s, and is paler than a text', (_, ground, props) => {
	const { color, placeholderTextColor: hint } = getAppearance(
		{ colorScheme: 'light', isIOS: false, ...props },
		{ width: 300, height: 30 },
	);
	expect(contrast(hint, ground)).toBeGreaterThanOrEqual(4.5);
	expect(contrast(hint, ground)).toBeLessThan(contrast(color, ground));
});

test('a link can be read on a colour that neither usual colour of links fits', () => {
	const purple = '#9b51e0';
	const { linkTextColor } = getAppearance(
		{ colorScheme: 'light', isIOS: false, style: filled(purple) },
		{ width: 300, height: 30 },
	);
	expect(contrast(linkTextColor, purple)).toBeGreaterThan(3);
});

test.each([
	['block', { style: { ...filled('#111', '#fff'), linkColor: '#111' } }, '#111'],
	[
		'cover',
		{ style: { linkColor: '#111' }, parentBlockStyles: { color: '#fff' }, colorScheme: 'dark' },
		'#000',
	],
	['page', { style: { linkColor: '#111' }, colorScheme: 'dark' }, '#000'],
] as const)(
	'a link can be read on a dark %s, though the theme has black links',
	(_, props, ground) => {
		const { linkTextColor } = getAppearance(
			{ colorScheme: 'light', isIOS: false, ...props },
			{ width: 300, height: 30 },
		);
		expect(contrast(linkTextColor, ground)).toBeGreaterThan(3);
	},
);

test('a link has a colour that phones can read: Android crashes on "#fff", and takes "#00000099" for no colour', () => {
	for (const style of [filled('#9b51e0'), { linkColor: 'rgba(0, 0, 0, 0.6)' }]) {
		const { linkTextColor } = getAppearance(
			{ colorScheme: 'light', isIOS: false, style },
			{ width: 300, height: 30 },
		);
		expect(linkTextColor).toMatch(/^#[\da-f]{6}$/);
	}
});
