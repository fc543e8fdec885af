import { expect, test } from 'vitest';

import { createBody } from '.';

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
	['a paragraph that never began', 'a</p>b', 'a<p></p>b'],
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
		'raw text',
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
	['a tag that never ends', '<p>a <b c</p', '<p>a &lt;b c&lt;/p</p>'],
])('reads %s', (_, html, read) => {
	const written = createBody(html).innerHTML;
	expect(written).toBe(read);
	expect(createBody(written).innerHTML).toBe(read);
});
