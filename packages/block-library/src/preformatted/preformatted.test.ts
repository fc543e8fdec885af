import { parse, pasteHandler, rawHandler, serialize, switchToBlockType } from '@veltrane/blocks';
import { expect, test } from 'vitest';
import { rewrite } from '../testing';

const saved = (html: string, comment = '', attributes = ' class="vt-block-preformatted"') =>
	`<!-- vt:preformatted ${comment && `${comment} `}-->\n<pre${attributes}>${html}</pre>\n<!-- /vt:preformatted -->`;

test.each([
	['white space of all kinds', saved('a\n\tb  c\n\n   d &lt;e&gt; \n')],
	['line breaks as elements', saved('a<br>b <strong>c\td</strong>')],
	['empty lines at the start', saved('\n\n  a')],
	['nothing', saved('')],
	[
		'everything',
		saved(
			'a',
			'{"className":"big","style":{"spacing":{"padding":{"top":"1em"}},"typography":{"lineHeight":"2"}},"backgroundColor":"white","fontSize":"small"}',
			' id="x" class="vt-block-preformatted big has-white-background-color has-background has-small-font-size" style="padding-top:1em;line-height:2"',
		),
	],
])('writes %s as it was read', (_name, post) => {
	expect(rewrite(post)).toBe(post);
});

test.each([
	['<pre>a\n  b\t<em>c</em></pre>', saved('a\n  b\t<em>c</em>')],
	['<pre>\n <code>a\n  b</code></pre>', saved(' <code>a\n  b</code>')],
])('takes %s in', (html, expected) => {
	expect(serialize(rawHandler({ HTML: html }))).toBe(expected);
	expect(serialize(pasteHandler({ HTML: html, mode: 'BLOCKS' }) as [])).toBe(expected);
});

test('turns into a paragraph and back, line by line', () => {
	const [block] = parse(saved('a\n<em>b\n  c</em>\n'));
	const [paragraph] = switchToBlockType(block!, 'core/paragraph')!;
	expect(String(paragraph!.attributes.content)).toBe('a<br><em>b<br>  c</em>');
	const [again] = switchToBlockType(paragraph!, 'core/preformatted')!;
	expect(String(again!.attributes.content)).toBe('a\n<em>b\n  c</em>');
});

test('a paragraph whose HTML was laid out reads as before', () => {
	const [paragraph] = parse('<!-- vt:paragraph -->\n<p>a\n\t\tb</p>\n<!-- /vt:paragraph -->');
	const [block] = switchToBlockType(paragraph!, 'core/preformatted')!;
	expect(String(block!.attributes.content)).toBe('a b');
});
