import { beforeAll, expect, it } from 'vitest';
import { create } from './create';
import { toHTMLString } from './html/to-html-string';
import { insert } from './editing/insert';
import { RichTextData } from './rich-text-data';
import { registerCommonFormats } from './testing/marked';

beforeAll(registerCommonFormats);

it('gives back the HTML it was made of, letter for letter', () => {
	const html = 'a  <em class="x">b</em><br />&nbsp;<img src="a.png"/>\n';
	const data = RichTextData.fromHTMLElement({ innerHTML: html });
	expect([String(data), data.toHTMLString(), JSON.parse(JSON.stringify(data))]).toEqual([
		html,
		html,
		html,
	]);
	expect([data.text, data.length, data.toPlainText()]).toEqual([
		'a  b\n\u00A0\uFFFC',
		7,
		'a  b\n\u00A0',
	]);
	expect(new RichTextData(data)).toEqual(data);
});

it.each([
	['a<em>b', 'a<em>b</em>'],
	['a<!-- b', 'a<!-- b-->'],
	['a</p>b', 'a<p></p>b'],
	['a < b', 'a &lt; b'],
])('mends %s, which would break the post round it', (html, mended) => {
	expect(RichTextData.fromHTMLString(html).toString()).toBe(mended);
});

it('writes the value it is made of', () => {
	const value = insert(create({ html: '<em>a</em>' }), '\n<');
	expect(String(new RichTextData(value))).toBe('<em>a</em><br>&lt;');
	expect([new RichTextData().length, RichTextData.empty().toString()]).toEqual([0, '']);
});

it('keeps lines where white space counts', () => {
	const html = 'if\n\tso<br>end';
	const data = RichTextData.fromHTMLElement({ innerHTML: html }, { preserveWhiteSpace: true });
	expect(data.text).toBe('if\n\tso\nend');
	expect(create({ html: data }).text).toBe(data.text);
	expect(data.toHTMLString({ preserveWhiteSpace: true })).toBe(html);
	expect(RichTextData.fromHTMLString(html).toHTMLString({ preserveWhiteSpace: true })).toBe(
		'if\n\tso\nend',
	);
	expect(toHTMLString({ value: data, preserveWhiteSpace: true })).toBe('if\n\tso\nend');
});
