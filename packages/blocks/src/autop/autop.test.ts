import { describe, expect, it } from 'vitest';

import { processorTime } from '../testing/processor-time';
import { autop, removep } from '.';

describe('autop', () => {
	it.each([
		['white space alone', ' \n\n ', ''],
		['lines and paragraphs', 'a\nb\n\nc', '<p>a<br />\nb</p>\n<p>c</p>\n'],
		['line breaks of other systems', 'a\r\rb\r\nc', '<p>a</p>\n<p>b<br />\nc</p>\n'],
		['two line breaks in a row', 'a<br><br/>b', '<p>a</p>\n<p>b</p>\n'],
		['block elements', 'a<ul><li>b</li></ul>c', '<p>a</p>\n<ul>\n<li>b</li>\n</ul>\n<p>c</p>\n'],
		['a quote', '<blockquote>a</blockquote>', '<blockquote><p>a</p></blockquote>\n'],
		['a line break inside a tag', '<b\nid="x">a</b>', '<p><b\nid="x">a</b></p>\n'],
		['preformatted text', '<pre>a\n\n$& $1 <p></pre>', '<pre>a\n\n$& $1 <p></pre>\n'],
		[
			'scripts that hold blank lines',
			'a\n\n<script>\nf();\n\n<p>\n</script>',
			'<p>a</p>\n<p><script>\nf();\n\n<p>\n</script></p>\n',
		],
		['a comment over lines', '<!-- a\n\nb -->c', '<p><!-- a\n\nb -->c</p>\n'],
	])('%s', (_, text, html) => {
		expect(autop(text)).toBe(html);
	});
});

describe('removep', () => {
	it.each([
		['nothing', undefined, ''],
		['paragraphs', '<p>a</p>\n<p>b</p>', 'a\n\nb'],
		['line breaks', '<p>a<br />\nb</p>', 'a\nb'],
		['a paragraph with attributes', '<p class="x">a</p>\n<p>b</p>', '<p class="x">a</p>\nb'],
		['lists', '<ul>\n<li>a</li>\n</ul>', '<ul>\n \t<li>a</li>\n</ul>'],
		['code', '<p>a</p><script>\n<p>b</p>\n\n</script>', 'a\n\n<script>\n<p>b</p>\n\n</script>'],
		['preformatted text', '<pre>a<br>b\n\nc</pre>', '<pre>a\nb\n\nc</pre>'],
	])('%s', (_, html, text) => {
		expect(removep(html)).toBe(text);
	});

	it('gives back what paragraphs were made of', () => {
		const text = 'a\nb\n\nc <em>d</em>\n<pre>e\n\n  f</pre>\ng';
		expect(removep(autop(text))).toBe(text);
	});
});

describe('time grows with the length of the text alone', () => {
	const long = (piece: string) => piece.repeat(50_000);
	it.each([
		['blanks', `a${long(' ')}b`],
		['blanks and line breaks', `a${long(' \n')}b`],
		['opened paragraphs', long('<p class="x">')],
		['opened code', long('<script><pre>')],
		['tags without an end', long('<p <td ')],
		['captions', long('[caption]')],
	])('%s', (_, text) => {
		expect(processorTime(() => removep(autop(text)))).toBeLessThan(3000);
	});
});
