import { createBlock, registerBlockType } from '@veltrane/blocks';
import { expect, it, onTestFinished, vi } from 'vitest';
import { count } from './count';
import { countAhead, countBlocks, countHTML } from './count-post';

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

it('counts a few blocks at a time while nothing else is to do, until it is stopped', () => {
	const waiting = new Set<() => void>();
	vi.stubGlobal('requestIdleCallback', (run: () => void) => waiting.add(run) && run);
	vi.stubGlobal('cancelIdleCallback', (run: () => void) => waiting.delete(run));
	onTestFinished(() => void vi.unstubAllGlobals());
	const idle = () => [...waiting].forEach((run) => waiting.delete(run) && run());
	const save = vi.fn<() => string>(() => 'two words');
	registerBlockType('test/words', { title: 'Words', save });
	const blocks = Array.from({ length: 25 }, () => createBlock('test/words'));

	const stop = countAhead(() => blocks);
	idle();
	idle();
	stop();
	idle();
	expect(save).toHaveBeenCalledTimes(20);

	countAhead(() => blocks);
	for (let turn = 0; turn < 3; turn++) idle();
	expect([save.mock.calls.length, waiting.size]).toEqual([25, 0]);
	expect(countBlocks(blocks).wordCount).toBe(50);
});
