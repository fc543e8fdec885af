import { expect, test } from 'vitest';
import { getDarknessChanges } from './darkness';

const url = 'a.jpg';

test.each<[string, object, string | undefined, boolean | 'as stored']>([
	['a dark colour', {}, '#123', true],
	['a light colour', {}, '#eee', false],
	['a picture under a thick light colour', { url, dimRatio: 60 }, '#eee', false],
	['a picture under thick black', { url, dimRatio: 60 }, undefined, true],
	['black alone', {}, undefined, true],
	['a picture that shines through', { url, dimRatio: 50 }, '#123', 'as stored'],
	['the featured picture', { useFeaturedImage: true, dimRatio: 20 }, undefined, 'as stored'],
	['a gradient', { customGradient: 'linear-gradient(red, blue)' }, undefined, 'as stored'],
	['a colour of another theme', { overlayColor: 'sand' }, undefined, 'as stored'],
	['a colour that only the site knows', {}, 'var(--sand)', 'as stored'],
])('judges %s', (_name, cover, color, expected) => {
	for (const isDark of [true, false]) {
		expect(getDarknessChanges({ ...cover, isDark }, color, false)?.isDark ?? isDark).toBe(
			expected === 'as stored' ? isDark : expected,
		);
	}
});

test('a dark cover has no class that says otherwise, and then it is left alone', () => {
	const changes = getDarknessChanges({ className: 'is-light is-lighter' }, '#123', false);
	expect(changes).toEqual({
		isDark: true,
		className: 'is-lighter',
	});
	expect(getDarknessChanges(changes!, '#123', false)).toBeUndefined();
});
