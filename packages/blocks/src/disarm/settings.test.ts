import type { HtmlElement } from '@veltrane/html';
import { expect, test } from 'vitest';
import { disarmAttributes, disarmText } from './settings';

test.each([
	// A browser applies the attributes of `body` and `html` tags to the page itself, wherever the tags stand.
	['Boats <body onload=ran()>at sea', 'Boats at sea'],
	['Boats <html onclick=ran()>at sea', 'Boats at sea'],
	['<svg><mi><td onclick=ran()>a</td></mi></svg>', '<svg><mi>a</mi></svg>'],
	// Without an end tag, or with an end tag too many, these captions would affect the markup after them.
	['<a href="//b.org">Boats', '<a href="//b.org">Boats</a>'],
	['</figcaption><textarea>', '<textarea></textarea>'],
	['1 <', '1 &lt;'],
	['<form><math><mtext></form><form>a', '<form><math><mtext>a</mtext></math></form>'],
	// A site would turn this comment into a block.
	['Boats <!-- vt:search {"label":"a"} /-->', 'Boats '],
	['<a href="#" ping="//b.org">a</a>', '<a href="#">a</a>'],
	['<svg><rect fill="u\\72l(//b.org)" id="a"/></svg>', '<svg><rect id="a"></rect></svg>'],
	['<svg STYLE="position:fixed"></svg>', '<svg></svg>'],
])('the caption %s becomes %s', (caption, harmless) => {
	expect(disarmText(caption)).toBe(harmless);
});

test('a caption that is read otherwise each time becomes its words', () => {
	const change = (element: HtmlElement) => {
		element.append('!');
		return true;
	};
	expect(disarmText('1 &lt; <b>2</b>', change)).toMatch(/^1 &lt; 2!+$/);
});

test.each([
	'Fish & chips > 1 < 2 "—" &copy;',
	'<i class="a">Boats</i> at <a href="//b.org/url(1)" title="url(b) https://c.org">sea</a><br>',
	'<q cite="https://b.org"><span itemprop="a" itemtype="https://schema.org/Place">a</span></q>',
])('the caption %s stays as it is', (caption) => {
	expect(disarmText(caption)).toBe(caption);
});

test.each([
	['a<b && c<d', true],
	["Map<String, List<Int>> or <textarea title='a\"b'>", true],
	['x <!-- a<b onclick=ran() -->', false],
	['x <b title="<b onclick=ran()>">', false],
	['x <body onload=ran()', false],
	// A quotation mark in the text that follows may end this attribute.
	['x <img src=x title="', false],
	[`${'<a '.repeat(5000)}>`, false],
])(
	'a pasted setting stays as it is where no reader finds a tag in it that runs (%#)',
	(text, stays) => {
		expect(disarmAttributes('acme/box', { text }).text === text).toBe(stays);
	},
);
