import { createBody } from '@veltrane/html';
import { beforeAll, expect, it } from 'vitest';
import { create } from '../create';
import { isFormatEqual } from '../formats/normalise-formats';
import { registerCommonFormats } from '../testing/marked';
import { createRandom, randomValue } from '../testing/random-value';
import type { RichTextValue } from '../value';
import { toHTMLString } from './to-html-string';

beforeAll(registerCommonFormats);

const seeds = Array.from({ length: 150 }, (_, index) => index + 1);

function expectSound({ text, formats, replacements }: RichTextValue): void {
	expect([formats.length, replacements.length]).toEqual([text.length, text.length]);
	for (let at = 1; at < text.length; at++) {
		formats[at]?.forEach((format, place) => {
			const before = formats[at - 1]?.[place];
			expect(before !== undefined && before !== format && isFormatEqual(before, format)).toBe(
				false,
			);
		});
	}
}

it('reads from its own HTML the value that it wrote, after any edits', () => {
	for (const seed of seeds) {
		const value = randomValue(createRandom(seed), expectSound);
		for (const preserveWhiteSpace of [false, true]) {
			const html = toHTMLString({ value, preserveWhiteSpace });
			const read = create({ html, preserveWhiteSpace });
			expect(read, `seed ${seed}: ${html}`).toEqual(value);
			expectSound(read);
		}
	}
});

const PIECES = [
	...[
		'a',
		'b c',
		' ',
		'\n',
		'\r\n',
		'\t',
		'&amp;',
		'&lt;',
		'&nbsp;',
		'&copy',
		'&',
		'<',
		'>',
		'"',
		'\0',
	],
	...['<strong>', '</strong>', '<em>', '</em>', '<STRONG>', '<b', '<span class="x y">', '</span>'],
	...[
		'<a href="?a=1&amp;b=2">',
		'<a href="?a=1&copy=2">',
		'</a>',
		"<a href='x'>",
		'<a id="x" id="y">',
	],
	...['<mark class="has-inline-color" style="color:red">', '</mark>', '<a url="x">'],
	...['<br>', '<br/>', '<br class="clear">', '</br>', '<img src="a.png" alt="">', '<img>', '<wbr>'],
	...[
		'<p>',
		'</p>',
		'<ul>',
		'<li>',
		'</ul>',
		'<table>',
		'<td>',
		'</table>',
		'<h2>',
		'<pre>',
		'<svg>',
	],
	...['<!-- c -->', '<!--', '-->', '<script>', '</script>', '<!x>', '</>', '<sup>', '</sup>'],
];

function randomHTML(seed: number): string {
	const random = createRandom(seed);
	let html = '';
	for (let left = 1 + random(12); left > 0; left--) {
		html += PIECES[random(PIECES.length)];
	}
	return html;
}

it('settles any HTML at the first writing', () => {
	for (let seed = 1; seed <= 5000; seed++) {
		const html = createBody(randomHTML(seed)).innerHTML;
		if (createBody(html).innerHTML !== html) {
			// For a link in a table in a link, even a document doesn't read back the HTML that it wrote.
			continue;
		}
		const once = toHTMLString({ value: create({ html }) });
		expect(toHTMLString({ value: create({ html: once }) }), `seed ${seed}: ${html}`).toBe(once);
	}
});

it.each(['a\n', 'a<br>', '<b>x</b>y', '<span class="a">', '<', '<a "'])(
	'takes no longer than it must for a megabyte of %j',
	(piece) => {
		const html = piece.repeat(1_000_000 / piece.length);
		expect(toHTMLString({ value: create({ html }) }).length).toBeGreaterThan(100_000);
	},
);
