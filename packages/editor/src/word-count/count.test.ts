import { expect, it } from 'vitest';
import { count } from './count';
import { countHTML } from './count-post';

it.each<[string, words: number, characters: number, withoutSpaces: number]>([
	['', 0, 0, 0],
	[
		'<!-- vt:paragraph {"a":"b > c"} -->\n<p>Two w<b>or</b>ds</p>\n<!-- /vt:paragraph -->',
		...([2, 9, 8] as const),
	],
	['<ul><li>a</li><li>b</li></ul>', 2, 2, 2],
	['<p>don’t stop – or&nbsp;do &amp; go…</p>', 5, 24, 18],
	['😀 ça', 2, 4, 3],
	['a - well-known', 2, 14, 12],
	['<style>b { c: d }</style><p title="e > f g">a</p><script>h(i)</script>', 1, 1, 1],
])('counts %s', (text, words, characters, withoutSpaces) => {
	expect([
		count(text),
		count(text, 'characters_including_spaces'),
		count(text, 'characters_excluding_spaces'),
	]).toEqual([words, characters, withoutSpaces]);
});

it('leaves out the shortcodes that it is told of, for one count', () => {
	const text = 'a [gallery ids="1 2"] [other]';
	expect(count(text, 'words', { l10n: { shortcodes: ['gallery'] } })).toBe(2);
	expect(count(text, 'words', { l10n: {} })).toBe(5);
	expect(count(text)).toBe(5);
});

it('counts a post as a whole does, whatever it has counted before', () => {
	const item = (text: string) => `<!-- vt:list-item -->\n<li>${text}</li>\n<!-- /vt:list-item -->`;
	const post = (...texts: string[]) =>
		`Before<!-- vt:list --><ul>${texts.map(item).join('')}</ul><!-- /vt:list -->\n\nafter it`;
	for (const html of [post('a b', 'c'), post('a b', 'c d', 'a b'), post('c'), '']) {
		expect(countHTML(html)).toEqual({
			wordCount: count(html),
			characterCount: count(html, 'characters_including_spaces'),
		});
	}
});
