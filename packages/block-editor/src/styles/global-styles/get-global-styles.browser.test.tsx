import { expect, test } from 'vitest';
import { getGlobalStyles } from './get-global-styles';

const features = {
	color: {
		palette: {
			custom: null,
			theme: [
				{ slug: 'base', color: 'var(--vt--custom--color--base)' },
				{ slug: 'page', color: 'var(--vt--preset--color--base)' },
				{ slug: 'loop', color: 'var(--vt--preset--color--loop)' },
			],
		},
	},
	typography: {
		fontSizes: { theme: [{ slug: 'big', size: '3rem' }], custom: [{ slug: 'own', size: '9px' }] },
	},
	custom: { color: { base: '#fafafa' }, lineHeight: { body: 1.7 } },
};

test.each([
	['fontSize', 'var(--vt--preset--font-size--big)', '48px'],
	['fontSize', '2rem', '32px'],
	['lineHeight', 'var(--vt--custom--line-height--body)', '1.7'],
	['text', 'var:preset|color|page', '#fafafa'],
	['border', '1px solid var(--vt--preset--color--base)', '1px solid #fafafa'],
	['text', 'var(--vt--preset--color--loop)', 'undefined'],
	['text', 'var(--vt--preset--constructor--base)', 'undefined'],
])("a theme's %s of %s is %s on a phone", (key, value, expected) => {
	const styles = JSON.stringify({ [key]: value }, null, 2);
	const settings = getGlobalStyles(styles, JSON.stringify(features));
	expect(settings.__experimentalGlobalStylesBaseStyles).toEqual({ [key]: expected });
	expect(settings.__experimentalFeatures).toMatchObject({
		color: { palette: { theme: [{ color: '#fafafa' }, { color: '#fafafa' }, {}] } },
	});
});

test('a theme takes values from elsewhere in its styles, and loses those that lead nowhere', () => {
	const path = (ref: string) => ({ ref: `styles.${ref}` });
	const color = {
		text: '#123456',
		background: path('color.gone'),
		link: path('color'),
		border: path('color.background'),
	};
	const button = { color: { background: path('color.text') } };
	const styles = JSON.stringify({ color, blocks: { 'core/button': button } });
	expect(getGlobalStyles(styles, '{}').__experimentalGlobalStylesBaseStyles).toEqual({
		color: { text: '#123456' },
		blocks: { 'core/button': { color: { background: '#123456' } } },
	});
});

const UNREADABLE = 'color(display-p3 0.1 0.1 0.2)';
const GRADIENT = `linear-gradient(${UNREADABLE},#fff)`;

test.each([
	// A phone reads these, or has never taken them for colours.
	[{ text: 'rgb(0 0 0)', background: 'hsl(210, 50%, 90%)' }, 'hsl(210, 50%, 90%)', 'rgb(0 0 0)'],
	[{ text: '#000000', background: 'var:preset|color|gone' }, 'undefined', '#000000'],
	[{ text: 'inherit', background: 'none', gradient: GRADIENT }, 'none', 'inherit'],
	// Only browsers read these.
	[{ text: '#fff', background: 'hsl(210deg 50% 20%)' }, '#1a334d', '#fff'],
	[{ text: 'oklch(90% 0.05 260)', background: 'oklch(20% 0.05 260)' }, '#08152c', '#cbdfff'],
	[{ text: UNREADABLE, background: '#fff' }, '#fff', undefined],
	[{ text: '#fff', background: UNREADABLE }, undefined, undefined],
])('a theme with %o has the background %s and text %s on a phone', (color, background, text) => {
	const link = { color: { text: '#fff' } };
	const part = { color, elements: { link } };
	const styles = JSON.stringify({ ...part, blocks: { 'core/button': part } });
	const expected = {
		color: { ...color, background, text },
		elements: { link: background ? link : {} },
	};
	expect(getGlobalStyles(styles, '{}').__experimentalGlobalStylesBaseStyles).toEqual({
		...expected,
		blocks: { 'core/button': expected },
	});
});

test('a theme whose values name each other twice is read at once, and makes no endless text', () => {
	const lines = Array.from({ length: 31 }, (_, line) =>
		line ? `var(--vt--custom--${line - 1}) `.repeat(2) : 'word',
	);
	const styles = JSON.stringify({ text: 'var(--vt--custom--30)', few: 'var(--vt--custom--2)' });
	const settings = getGlobalStyles(styles, JSON.stringify({ custom: lines }));
	const { text, few } = settings.__experimentalGlobalStylesBaseStyles as Record<string, string>;
	expect(few).toBe('word word  word word  ');
	expect(text!.length).toBeLessThan(10_000);
});
