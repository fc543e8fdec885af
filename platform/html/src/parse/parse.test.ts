/*
 * Checks the parser through the markup it writes back. The first table reads whole bodies with
 * `createBody`, where missing or crossing end tags must be repaired. The second assigns
 * `innerHTML` on a single element, whose own tag decides how the contents are read.
 */
import { expect, test } from 'vitest';

import { createBody, createElement } from '..';

// Each row holds a name, the input and the markup expected after reading. In the `<pre>` row
// "\r\n" becomes "\n" and the first line break is dropped, so the content is "\na\nb"; writing
// puts one line break in front again.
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
		'choices without end',
		'<select><option><b>a</b><option>b<input>',
		'<select><option><b>a</b></option><option>b</option></select><input>',
	],
	[
		'a form within a form and round a table',
		'<form>a<form>b<table><tr><td>c</form>d</table>e',
		'<form>ab<table><tbody><tr><td>cd</td></tr></tbody></table>e</form>',
	],
	// The parser keeps a tag without an end as text, while browsers drop the tag and all text after it.
	['a tag that never ends', '<p>a <b c</p', '<p>a &lt;b c&lt;/p</p>'],
])('reads %s', (_, html, read) => {
	const written = createBody(html).innerHTML;
	expect(written).toBe(read);
	// Reading the written markup once more must change nothing, so what is stored and opened again
	// stays the same.
	expect(createBody(written).innerHTML).toBe(read);
});

// The element itself is the root, so `</p>` can't end it: in the `p` row the first one ends the
// inner paragraph, and the second adds an empty one. A `textarea` takes "<b>" as text and decodes
// "&amp;", while `style` keeps its text as written.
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
