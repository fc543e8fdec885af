import {
	defaultTreeAdapter,
	html as standard,
	parseFragment,
	type DefaultTreeAdapterTypes,
} from 'parse5';
import { expect, test } from 'vitest';

import { createBody, createElement, isElement, isText, type HtmlNode } from '..';

test.each<[string, string, string]>([
	['text', 'a < b & c &amp; d', 'a &lt; b &amp; c &amp; d'],
	['void elements', 'a<br/>b<img src=x>c', 'a<br>b<img src="x">c'],
	['paragraphs without end', '<p>a<p>b<div>c</div>', '<p>a</p><p>b</p><div>c</div>'],
	[
		'items without end',
		'<ul><li>a<ul><li>b</ul><li>c</ul>',
		'<ul><li>a<ul><li>b</li></ul></li><li>c</li></ul>',
	],
	['end tags that end nothing', 'a</div></b>b', 'ab'],
	['a format round blocks', '<b>a<p>b</b>c</p>', '<b>a</b><p><b>b</b>c</p>'],
	['a format left open', '<p><b>a</p><p>b</p>', '<p><b>a</b></p><p><b>b</b></p>'],
	['formats that cross', '<b>a<i>b</b>c</i>', '<b>a<i>b</i></b><i>c</i>'],
	['a link within a link', '<a href=1>a<a href=2>b</a>', '<a href="1">a</a><a href="2">b</a>'],
	[
		'rows and cells without end',
		'<table><tr><td>a<td>b<tr><th>c</table>',
		'<table><tbody><tr><td>a</td><td>b</td></tr><tr><th>c</th></tr></tbody></table>',
	],
	[
		'text between rows',
		'<table><tr><td>a</td></tr>b</table>',
		'b<table><tbody><tr><td>a</td></tr></tbody></table>',
	],
	[
		'elements that hold text alone',
		'<style>a > b</style><textarea>&lt;<b></textarea>',
		'<style>a > b</style><textarea>&lt;&lt;b&gt;</textarea>',
	],
	['the first of two attributes', '<p ID=a id="b" hidden>', '<p id="a" hidden=""></p>'],
	[
		'references in attributes',
		'<a href="?a=1&copy=2&amp;b">x</a>',
		'<a href="?a=1&amp;copy=2&amp;b">x</a>',
	],
	[
		'drawings',
		'<svg viewBox="0 0 1 1"><path d=""/><a/>b</svg>c',
		'<svg viewBox="0 0 1 1"><path d=""></path><a></a>b</svg>c',
	],
	['line breaks before text', '<pre>\n\na\r\nb</pre>', '<pre>\n\na\nb</pre>'],
	['comments', 'a<!--b--><!c>d', 'a<!--b--><!--c-->d'],
	[
		'a choice with formatted text',
		'<select><option><b>a</b><option>b',
		'<select><option><b>a</b></option><option>b</option></select>',
	],
	// Browsers drop such a tag with all that follows it.
	['a tag that never ends', '<p>a <b c</p', '<p>a &lt;b c&lt;/p</p>'],
])('reads %s', (_, html, read) => {
	const written = createBody(html).innerHTML;
	expect(written).toBe(read);
	expect(createBody(written).innerHTML).toBe(read);
});

test.each([
	['tr', '<td>a<td>b', '<td>a</td><td>b</td>'],
	['table', '<tr><td>a', '<tbody><tr><td>a</td></tr></tbody>'],
	['p', '<p>a</p></p>b', '<p>a</p><p></p>b'],
	['textarea', '<b>&amp;', '&lt;b&gt;&amp;'],
	['style', 'a > b', 'a > b'],
])('reads the contents of %s', (tagName, html, read) => {
	const element = createElement(tagName);
	element.innerHTML = html;
	expect(element.innerHTML).toBe(read);
});

type Parsed = DefaultTreeAdapterTypes.ChildNode;

const ours = (node: HtmlNode): unknown => {
	if (isText(node)) return node.data;
	if (!isElement(node)) return { comment: node.nodeValue };
	const attributes = node.attributes.map(({ name, value }) => `${name}=${value}`);
	return [node.localName, ...attributes, node.childNodes.map(ours)];
};

const theirs = (node: Parsed): unknown => {
	if ('value' in node) return node.value;
	if ('data' in node) return { comment: node.data };
	if (!('attrs' in node)) return node.nodeName;
	const attributes = node.attrs.map(({ name, value }) => `${name}=${value}`);
	return [node.tagName, ...attributes, node.childNodes.map(theirs)];
};

/** Numbers from 0 up to `below`, the same ones for the same seed. */
function randomFrom(seed: number) {
	return (below: number) => {
		seed = (seed + 0x6d2b79f5) | 0;
		let mixed = Math.imul(seed ^ (seed >>> 15), 1 | seed);
		mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
		return ((mixed ^ (mixed >>> 14)) >>> 0) % below;
	};
}

const tagsOf = (names: string) =>
	names.split(' ').flatMap((name) => [`<${name}>`, `<${name}>`, `</${name}>`, ' a', 'b']);

test.each([
	['formats', tagsOf('a b i em strong span code p div br img')],
	[
		'blocks',
		tagsOf('p div ul ol li blockquote h2 h3 figure figcaption b a hr pre dl dt dd section'),
	],
	['tables', tagsOf('table tbody tr td th caption p b div a ul li')],
	[
		'characters',
		'< > / = " \' & ; a B \n ! - ? <!-- --> <p </p <a <b> x= amp; &lt &copy &#65 &#x'
			.split(/ /)
			.concat(' '),
	],
])('reads any %s as browsers do', (_, pieces) => {
	const body = defaultTreeAdapter.createElement('body', standard.NS.HTML, []);
	for (let seed = 1; seed <= 3000; seed++) {
		const random = randomFrom(seed);
		let html = '';
		for (let left = 1 + random(12); left > 0; left--) html += pieces[random(pieces.length)];
		// Ends whatever is open: a quote, a tag, a comment.
		html += `"'>"'>-->`;
		const expected = parseFragment(body, html, { scriptingEnabled: false });
		expect(createBody(html).childNodes.map(ours), html).toEqual(expected.childNodes.map(theirs));
	}
});
