import { expect, test } from 'vitest';
import { getGlobalStylesChanges } from './changes';
import { type FluidSize, getTypographyFontSizeValue } from './fluid-typography';
import { getPresetVariableFromValue, getValueFromVariable } from './references';
import { maskSettings } from './settings-tree';
import { setThemeFileUris } from './theme-files';
import type { SettingsTree } from './types';

const color = (slug: string, value: string) => ({ name: slug, slug, color: value });
const settings = {
	color: {
		palette: {
			theme: [
				color('brand', 'red'),
				color('accent2', 'var:custom|deep|seaBlue'),
				color('loop', 'var:preset|color|loop'),
			],
			custom: [color('brand', 'green')],
		},
	},
	custom: { deep: { seaBlue: 'navy' } },
	blocks: { 'core/quote': { color: { palette: { theme: [color('brand', 'gray')] } } } },
};
const styles = { color: { text: 'var:preset|color|brand', background: { ref: 'styles.x' } } };

test.each([
	['var:preset|color|brand', '', 'green'],
	['var:preset|color|brand', 'core/quote', 'gray'],
	['var(--vt--preset--color--accent-2)', '', 'navy'],
	['var:preset|color|loop', '', 'var:preset|color|loop'],
	['var:preset|color|gone', '', 'var:preset|color|gone'],
	[{ ref: 'styles.color.text' }, '', 'green'],
	[{ ref: 'styles.color.background' }, '', { ref: 'styles.x' }],
])('resolves %j in "%s"', (value, block, expected) => {
	expect(getValueFromVariable({ settings, styles }, block, value)).toEqual(expected);
});

test.each([
	['color.text', 'green', 'var:preset|color|brand'],
	['color.text', 'red', 'red'],
	['border.color', 'green', 'green'],
])('stores at %s %s as %s', (path, value, expected) => {
	expect(getPresetVariableFromValue(settings, '', path, value)).toBe(expected);
});

const fluid = { typography: { fluid: true } };

test.each<[FluidSize, SettingsTree, unknown]>([
	[{ size: '16px' }, fluid, 'clamp(14px, 0.875rem + ((1vw - 3.2px) * 0.156), 16px)'],
	[{ size: '1.5rem' }, fluid, 'clamp(0.984rem, 0.984rem + ((1vw - 0.2rem) * 0.645), 1.5rem)'],
	[
		{ size: 16 },
		{ ...fluid, layout: { wideSize: '1320px' } },
		'clamp(14px, 0.875rem + ((1vw - 3.2px) * 0.2), 16px)',
	],
	[
		{ size: '12px', fluid: { min: 12, max: '12px' } },
		fluid,
		'clamp(12px, 0.75rem + ((1vw - 3.2px) * 1), 12px)',
	],
	[{ size: '12px' }, fluid, '12px'],
	[{ size: '4vw' }, fluid, '4vw'],
	[{ size: '20px', fluid: false }, fluid, '20px'],
	[{ size: '20px' }, { typography: { fluid: {} } }, '20px'],
	[{ size: '20px' }, { typography: { fluid: { maxViewportWidth: '320px' } } }, '20px'],
])('writes the font size %j under %j', (size, theme, expected) => {
	expect(getTypographyFontSizeValue(size, theme)).toBe(expected);
});

test('switches off what a block does not support, and names the sides that it does', () => {
	const tree = {
		color: { text: true, link: true },
		spacing: { padding: true, margin: true },
		shadow: {},
	};
	const masked = maskSettings(tree, ['color', 'padding'], { spacing: { padding: ['top'] } });
	expect(masked).toMatchObject({
		color: { text: true, link: false, gradients: [] },
		spacing: { padding: { sides: ['top'] }, margin: false },
		shadow: false,
	});
	expect(tree.spacing).toEqual({ padding: true, margin: true });
});

test("gives the theme's files their addresses in a copy", () => {
	const config = { styles: { background: { url: 'file:./a.png' } } };
	const link = { name: 'file:./a.png', href: '/a.png', target: 'styles.background.url' };
	expect(setThemeFileUris(config, [link]).styles).toEqual({ background: { url: '/a.png' } });
	expect(config.styles.background.url).toBe('file:./a.png');
	expect(setThemeFileUris(config, [{ ...link, name: 'other' }])).toBe(config);
});

test('tells what has changed, a sentence for each group', () => {
	const red = { color: { text: 'red' } };
	const next = {
		styles: { ...red, spacing: {}, blocks: { 'a/b': red }, elements: { link: red, h1: red } },
		settings: { color: { link: true }, spacing: { margin: true } },
	};
	expect(getGlobalStylesChanges(next, {})).toEqual([
		'Colors styles.',
		'a/b block.',
		'Link, H1 elements.',
		'Color settings.',
	]);
	expect(getGlobalStylesChanges(next, {}, { maxResults: 1 })).toEqual(['Colors styles.']);
	expect(getGlobalStylesChanges(next, structuredClone(next))).toEqual([]);
});
