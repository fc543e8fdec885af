import { type Block, createBlock, pasteHandler, rawHandler, serialize } from '@veltrane/blocks';
import { expect, test } from 'vitest';
import { initBlock } from '../registration/block-model';
import { rewrite } from '../testing';
import * as table from '.';

initBlock(table);

const saved = (html: string, comment = '') =>
	`<!-- vt:table ${comment && `${comment} `}-->\n${html}\n<!-- /vt:table -->`;
const figure = (attributes: string, rest = '', rows = BODY) =>
	`<figure class="vt-block-table"><table${attributes && ` ${attributes}`}>${rows}</table>${rest}</figure>`;
const BODY = '<tbody><tr><td>A</td></tr></tbody>';
const FIXED = 'class="has-fixed-layout"';

test.each([
	saved(figure(FIXED)),
	saved(
		figure(
			'class="has-red-color has-text-color has-fixed-layout" style="border-width:2px"',
			'<figcaption class="vt-element-caption"><em>Tides</em></figcaption>',
			'<thead><tr><th class="has-text-align-center" data-align="center" scope="col" colspan="2">A &amp; B</th></tr></thead><tbody><tr><td rowspan="2"></td><td><strong>C</strong></td></tr><tr></tr></tbody><tfoot><tr><td>D</td></tr></tfoot>',
		),
		'{"style":{"border":{"width":"2px"}},"textColor":"red"}',
	),
])('writes a table as it was read (%#)', (post) => {
	expect(rewrite(post)).toBe(post);
});

test('a table without rows is a comment alone', () => {
	expect(serialize(createBlock('core/table', { hasFixedLayout: false, caption: 'A' }))).toBe(
		'<!-- vt:table {"hasFixedLayout":false} /-->',
	);
});

test.each([
	[
		'columns that took their widths',
		saved(figure('')),
		saved(figure(''), '{"hasFixedLayout":false}'),
	],
	[
		'a caption without a class',
		saved(figure(FIXED, '<figcaption>B</figcaption>'), '{"hasFixedLayout":true}'),
		saved(figure(FIXED, '<figcaption class="vt-element-caption">B</figcaption>')),
	],
	[
		'a palette of its own',
		saved(
			figure('class="has-subtle-pale-blue-background-color has-background"'),
			'{"backgroundColor":"subtle-pale-blue"}',
		),
		saved(
			figure('class="has-background" style="background-color:#e7f5fe"'),
			'{"hasFixedLayout":false,"style":{"color":{"background":"#e7f5fe"}}}',
		),
	],
	[
		'no figure',
		saved(
			`<table class="vt-block-table has-subtle-light-gray-background-color has-fixed-layout has-background">${BODY}</table>`,
			'{"hasFixedLayout":true,"backgroundColor":"subtle-light-gray"}',
		),
		saved(
			figure('class="has-subtle-light-gray-background-color has-background has-fixed-layout"'),
			'{"backgroundColor":"subtle-light-gray"}',
		),
	],
])('brings a table up to date that had %s', (_name, post, expected) => {
	expect(rewrite(post)).toBe(expected);
});

test.each([
	[
		`<table><tbody><tr><td>A<table>${BODY}</table></td></tr></tbody></table>`,
		saved(figure(FIXED, '', BODY.replace('A', 'A<br>A'))),
	],
	[
		'<table><tbody><tr><td>A<figure><figcaption>A</figcaption></figure></td><td>B</td></tr></tbody></table>',
		saved(figure(FIXED, '', BODY.replace('A', 'A<br>A</td><td>B'))),
	],
	[
		'<table><caption>A</caption></table>',
		'<!-- vt:paragraph -->\n<p>A</p>\n<!-- /vt:paragraph -->',
	],
])('leaves a table as it is if the block could not hold all of %s', (HTML, expected) => {
	expect(serialize(rawHandler({ HTML }))).toBe(`<!-- vt:html -->${HTML}<!-- /vt:html -->`);
	expect(serialize(pasteHandler({ HTML, mode: 'BLOCKS' }) as Block[])).toBe(expected);
});

test('takes in every row of a table from elsewhere, its caption, and the spans that count', () => {
	const HTML =
		'<table id="a"><caption>Tides in <em>May</em></caption><thead></thead><tbody><tr><td colspan="1" rowspan="3.7">A</td><td colspan="-2" rowspan="x">B</td></tr><tr></tr></tbody><tbody><tr><th colspan="0">C</th></tr></tbody></table>';
	const rows =
		'<tbody><tr><td rowspan="3">A</td><td>B</td></tr><tr><th colspan="0">C</th></tr></tbody>';
	const caption = '<figcaption class="vt-element-caption">Tides in <em>May</em></figcaption>';
	for (const blocks of [rawHandler({ HTML }), pasteHandler({ HTML, mode: 'BLOCKS' }) as Block[]]) {
		const expected = saved(figure(FIXED, caption, rows)).replace('<figure', '<figure id="a"');
		expect(serialize(blocks)).toBe(expected);
	}
});

test.each([
	[
		'rows without the tag of their table',
		'\n<col width="64"><tr><td>A</td><td>B</td></tr>',
		'A\tB',
		saved(figure(FIXED, '', BODY.replace('A', 'A</td><td>B'))),
	],
	[
		'a single cell as its text',
		'<style>td { color: red }</style><table><tr><td>A<br>*B*</td></tr></table>',
		'"A\n*B*"',
		'A<br>*B*',
	],
])('pastes from a spreadsheet %s', (_name, HTML, plainText, expected) => {
	const pasted = pasteHandler({ HTML, plainText });
	expect(typeof pasted === 'string' ? pasted : serialize(pasted)).toBe(expected);
});
