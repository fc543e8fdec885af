import { expect, test } from 'vitest';

import {
	createBody,
	getPhrasingContentSchema,
	isEmpty,
	isPhrasingContent,
	isTextContent,
	removeInvalidHTML,
	replaceTag,
	unwrap,
	wrap,
	createElement,
	type ContentSchema,
} from '..';

const phrasing = getPhrasingContentSchema();
const image = { img: { attributes: ['src'], classes: ['left', /^vt-image-\d+$/] } };
const blocks: ContentSchema = {
	p: { children: phrasing },
	h2: { attributes: ['id'], children: phrasing },
	blockquote: { children: '*' },
	figure: {
		require: ['img'],
		children: {
			...image,
			a: { attributes: ['href'], children: image },
			figcaption: { children: phrasing },
		},
	},
	td: { allowEmpty: true, children: phrasing },
	'vt-block': { attributes: ['data-block'] },
	div: { isMatch: (element) => element.id === 'kept', children: phrasing },
};

test.each([
	[
		'attributes',
		'<p style="x" id="y">a</p><h2 id="y" class="z">b</h2>',
		'<p>a</p><h2 id="y">b</h2>',
	],
	[
		'classes',
		'<figure><img class="left b vt-image-4 vt-image-x" src="a" alt=""></figure>',
		'<figure><img src="a" class="left vt-image-4"></figure>',
	],
	[
		'elements round others',
		'<section><p>a <span>b</span> <font><b>c</b></font></p></section>',
		'<p>a b <b>c</b></p>',
	],
	[
		'anything within "*"',
		'<blockquote class="a"><x y="z">b</x></blockquote>',
		'<blockquote><x y="z">b</x></blockquote>',
	],
	['what lacks its content', '<figure><figcaption>a</figcaption></figure>', 'a'],
	['empty elements', '<p> <b></b><br></p><h2><b>a</b><i> </i>b</h2>', '<h2><b>a</b> b</h2>'],
	[
		'elements without contents of their own',
		'<vt-block data-block="core/more"></vt-block>',
		'<vt-block data-block="core/more"></vt-block>',
	],
	['what no rule is for', '<div>a</div><div id="kept">b</div>', 'a<div>b</div>'],
	['comments and blanks between blocks', '<p>a</p>\n<!--b-->\n<p>c</p>', '<p>a</p><p>c</p>'],
	['blocks within text', '<p>a</p><h2><div>b</div><div>c</div></h2>', '<p>a</p><h2>b<br>c</h2>'],
	['names that every object has', '<constructor>a</constructor>', 'a'],
])('cleans %s', (_, html, clean) => {
	expect(removeInvalidHTML(html, blocks)).toBe(clean);
});

test.each([
	['<p>a</p><p>b <b>c</b></p>', 'a<br>b <b>c</b>'],
	['a<div><p>b</p></div>c<p></p>\n<p>d</p>', 'a<br>b<br>c\n<br>d'],
	['<ul><li>a</li><li>b</li></ul><div><p>c</p></div>', 'a<br>b<br>c'],
	['a<p></p>b<div></div><u>c</u>', 'a<br>b<br>c'],
	[
		'<a href="x" class="y" onclick="z">a</a><u>b</u><table><tr><td>c</table>',
		'<a href="x">a</a>b<br>c',
	],
	[
		'<mark class="has-inline-color has-red-color other" style="color:red">a</mark>',
		'<mark style="color:red" class="has-inline-color has-red-color">a</mark>',
	],
])('keeps only inline content of %s', (html, clean) => {
	expect(removeInvalidHTML(html, getPhrasingContentSchema('paste'), { inline: true })).toBe(clean);
});

test.each([
	['text', 'a', { empty: false, phrasing: true, text: true }],
	['blank text', ' \n', { empty: true, phrasing: true, text: true }],
	['a format', '<span>a</span>', { empty: false, phrasing: true, text: true }],
	['an image', '<img>', { empty: false, phrasing: true, text: false }],
	['a paragraph', '<p>a</p>', { empty: false, phrasing: false, text: false }],
	['a blank paragraph', '<p>&nbsp;<br></p>', { empty: true, phrasing: false, text: false }],
	[
		'a paragraph with an image',
		'<p><a><img></a></p>',
		{ empty: false, phrasing: false, text: false },
	],
	['a comment', '<!--a-->', { empty: true, phrasing: false, text: false }],
])('knows what %s is', (_, html, expected) => {
	const node = createBody(html).firstChild!;
	expect({
		empty: isEmpty(node),
		phrasing: isPhrasingContent(node),
		text: isTextContent(node),
	}).toEqual(expected);
});

test('wraps, renames and unwraps elements', () => {
	const body = createBody('a<b class="x">b<i>c</i></b>d');
	const bold = body.querySelector('b')!;
	wrap(createElement('em'), bold);
	expect(body.innerHTML).toBe('a<em><b class="x">b<i>c</i></b></em>d');
	const strong = replaceTag(bold, 'strong');
	expect(body.innerHTML).toBe('a<em><strong>b<i>c</i></strong></em>d');
	unwrap(strong);
	expect(body.innerHTML).toBe('a<em>b<i>c</i></em>d');
});
