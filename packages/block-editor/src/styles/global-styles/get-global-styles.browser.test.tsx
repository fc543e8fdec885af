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
