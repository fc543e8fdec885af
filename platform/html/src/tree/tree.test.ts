import { expect, test } from 'vitest';

import { createBody, createElement, type HtmlElement } from '..';

const first = (html: string) => createBody(html).firstChild as HtmlElement;

test('keeps its links through any changes', () => {
	const parents = [createElement('div'), createElement('ul'), createElement('p')];
	const model = new Map(parents.map((parent) => [parent, [] as HtmlElement[]]));
	const leaves = Array.from({ length: 8 }, (_, index) => createElement('b', { id: `${index}` }));
	for (let step = 0; step < 2000; step++) {
		const leaf = leaves[(step * 7 + (step >> 3)) % leaves.length]!;
		const parent = parents[(step * 5 + (step >> 4)) % parents.length]!;
		for (const children of model.values()) {
			if (children.includes(leaf)) children.splice(children.indexOf(leaf), 1);
		}
		const children = model.get(parent)!;
		const at = (step * 3) % (children.length + 1);
		const next = children[at];
		if (step % 4 === 0) leaf.remove();
		else {
			if (step % 4 === 1 && next) next.before(leaf);
			else if (step % 4 === 2 && at) children[at - 1]!.after(leaf);
			else parent.insertBefore(leaf, next ?? null);
			children.splice(at, 0, leaf);
		}

		for (const [element, expected] of model) {
			expect(element.children.map(({ id }) => id)).toEqual(expected.map(({ id }) => id));
			expect(element.lastElementChild).toBe(expected.at(-1) ?? null);
			expected.forEach((child, index) => {
				expect(child.parentNode).toBe(element);
				expect(child.previousSibling).toBe(expected[index - 1] ?? null);
				expect(child.nextSibling).toBe(expected[index + 1] ?? null);
			});
		}
	}
});

test('replaces a node by others, itself among them', () => {
	const body = createBody('<i>1</i><b>2</b><u>3</u>');
	const [italic, bold] = body.children;
	bold!.replaceWith('x', bold!, italic!);
	expect(body.innerHTML).toBe('x<b>2</b><i>1</i><u>3</u>');
	italic!.replaceWith();
	expect(body.innerHTML).toBe('x<b>2</b><u>3</u>');
});

test('refuses to put an element into itself', () => {
	const outer = first('<div><p><b>a</b></p></div>');
	expect(() => outer.querySelector('b')!.appendChild(outer)).toThrow('hold itself');
	expect(outer.outerHTML).toBe('<div><p><b>a</b></p></div>');
});

test('reads and writes text and markup', () => {
	const element = first('<p>a<b>b</b><!--c-->d</p>');
	expect(element.textContent).toBe('abd');
	const [old] = element.childNodes;
	element.textContent = '<i>';
	expect(element.outerHTML).toBe('<p>&lt;i&gt;</p>');
	expect(old!.parentNode).toBeNull();
	element.innerHTML = 'a\u00a0&<br>';
	expect(element.outerHTML).toBe('<p>a&nbsp;&amp;<br></p>');
});

test('reads and writes attributes in every form', () => {
	const element = first('<p class=" a  b a" data-custom-text="c" title="&quot;&lt;">x</p>');
	expect([...element.classList]).toEqual(['a', 'b']);
	element.classList.remove('a', 'c');
	element.classList.add('d', 'b');
	element.id = 'e';
	const { dataset } = element;
	expect({ ...dataset }).toEqual({ customText: 'c' });
	dataset.noTeaser = '';
	delete dataset.customText;
	expect('noTeaser' in dataset && !('customText' in dataset)).toBe(true);
	expect(element.getAttribute('TITLE')).toBe('"<');
	expect(element.getAttribute('missing')).toBeNull();
	expect(element.outerHTML).toBe(
		'<p class="b d" title="&quot;&lt;" id="e" data-no-teaser="">x</p>',
	);
});

test.each([
	['FONT-WEIGHT: 700;font-weight:bold', { fontWeight: 'bold' }],
	[
		'text-decoration: line-through red',
		{ textDecoration: 'line-through red', textDecorationLine: 'line-through' },
	],
	[
		'background:url("a;b:c.png"); --My-Gap: 1px',
		{ background: 'url("a;b:c.png")', '--My-Gap': '1px' },
	],
	['color:red !important;;width;:1px;', { color: 'red' }],
	['-webkit-line-clamp:2;-ms-flex:1', { WebkitLineClamp: '2', msFlex: '1' }],
])('reads the style %s', (style, declared) => {
	expect(createElement('p', { style }).style).toEqual(declared);
});

test.each([
	['h1,h2', ['h1']],
	['figure > a > img', ['img1']],
	[':scope > img', ['img2']],
	['> img', ['img2']],
	['figure img, ul li', ['img1', 'li1', 'li2', 'li3']],
	['[data-x]', ['li1', 'li3']],
	['[data-x="a b"]', ['li1']],
	['[class~="m"]', ['li1']],
	['a:not([download])', ['a1']],
	['li.m.n', ['li1']],
	['li + li', ['li2', 'li3']],
	['li ~ #li3', ['li3']],
	['li:first-child, li:last-child', ['li1', 'li3']],
	[':where(h1, h2):is(#h1)', ['h1']],
	['ul > *', ['li1', 'li2', 'li3']],
	['table', []],
])('finds %s', (selector, ids) => {
	const body = createBody(
		'<h1 id="h1">a</h1><figure><a id="a1"><img id="img1"></a><a download id="a2">b</a></figure><img id="img2">' +
			'<ul><li id="li1" class="m n" data-x="a b">a</li><li id="li2">b</li><li id="li3" data-x>c</li></ul>',
	);
	expect(body.querySelectorAll(selector).map(({ id }) => id)).toEqual(ids);
	expect(body.querySelector(selector)?.id).toBe(ids[0]);
});

test('finds the nearest element around', () => {
	const image = createBody('<p><a href="x"><img></a></p>').querySelector('img')!;
	expect(image.closest('img, p')).toBe(image);
	expect(image.closest('p')?.nodeName).toBe('P');
	expect(image.closest('div')).toBeNull();
	expect(image.matches('a > img')).toBe(true);
});

test.each([
	['unclosed tags', '<div>'],
	['unclosed formats', '<p><b>x'],
	['unclosed formats of many kinds', '<font><i><u><s><p>x'],
	['crossing formats', '<b><div></b>x'],
	['unclosed items', '<ul><li>x'],
	['stray signs', '<'],
	['stray ampersands', '&a'],
	['unclosed comments', '<!--'],
	['unclosed quotes', '<a b="'],
	['tables in tables', '<table><td>x'],
	['text in tables', '<table>x<b>'],
])(
	'takes any length of %s',
	(_, piece) => {
		const html = piece.repeat(300_000 / piece.length);
		const body = createBody(html);
		expect(body.textContent.match(/x/g)?.length).toBe(html.match(/x/g)?.length);
		expect(createBody(body.innerHTML).textContent).toBe(body.textContent);
	},
	// Each case takes a fraction of a second. Code that looks back over the whole text for each tag would
	// take minutes.
	20_000,
);
