import {
	type Block,
	type PasteRequest,
	createBlock,
	flattenBlocks,
	parse,
	pasteHandler,
	rawHandler,
	registerBlockType,
	serialize,
	unregisterBlockType,
} from '@veltrane/blocks';
import { chooseSeeds, createRandom } from '@veltrane/blocks/testing';
import { createBody } from '@veltrane/html';
import { describe, expect, it } from 'vitest';
import * as code from '../code';
import * as html from '../html';
import { type BlockModel, initBlock } from '../registration/block-model';
import * as table from '../table';
import '../testing';

const SHORT: Readonly<Record<string, string>> = {
	paragraph: 'p',
	'list-item': 'li',
	preformatted: 'pre',
};

/** Describes blocks as a short text. */
const outline = (blocks: readonly Block[] | string): string =>
	typeof blocks === 'string'
		? blocks
		: blocks
				.map(({ name, attributes, innerBlocks }) => {
					const { content, url, src, caption, ordered, originalUndelimitedContent } = attributes;
					const kind = name === 'core/list' ? (ordered ? 'ol' : 'ul') : name.replace('core/', '');
					const parts = [
						content,
						url,
						src,
						caption,
						originalUndelimitedContent,
						outline(innerBlocks),
					];
					return `${SHORT[kind] ?? kind}(${parts.filter((part) => String(part ?? '')).join(' ')})`;
				})
				.join(' ');

const paste = (request: PasteRequest) => pasteHandler({ tagName: 'p', ...request });
const saved = (content: Block[] | string) =>
	typeof content === 'string' ? content : serialize(content);

function expectValid(blocks: readonly Block[]): void {
	for (const block of blocks) {
		expect(block.isValid, block.originalContent).toBe(true);
		expectValid(block.innerBlocks);
	}
}

describe('plain text', () => {
	it.each([
		'The <script> tag runs code',
		'List<String>',
		'<Enter> confirms, and so does <OK>',
		'if a<b and c>d',
		'Write &lt; or &copy;',
		'1986. A good year',
		'- 5 degrees',
		'+ 49 30 123',
		'# of items',
		'5~10 kg and 20~30 kg',
		'2*3*4 and (a+b)*(c+d)*(e)',
		'[todo]: remember',
		'handlers[i](event)',
		'it`s and that`s',
		'<b>a</b> List<String>',
		'<div id="a"></div><script src="https://a.org/b.js"></script>',
		'<form action="https://a.org"><label>a</label><input type="email"></form>',
		'<div><style>b{}</style><div><form><label>a</label><input type="email"></form></div><script>c()</script></div>',
		'[a](javascript:alert(1))',
		'\\\\server\\share, C:\\*.txt and ¯\\_(ツ)_/¯',
		'del C:\\old\\*.* "\\\\server\\_new\\*"',
		' and ',
		' ',
	])('goes into the line as it is: %s', (plainText) => {
		expect(createBody(paste({ plainText }) as string).textContent).toBe(plainText);
	});

	it.each([
		[
			'**a** *b* ~~c~~ `<d>` \\*e\\*',
			'<strong>a</strong> <em>b</em> <s>c</s> <code>&lt;d&gt;</code> *e*',
		],
		[
			'(see https://a.org/_b_/(c)).',
			'(see <a href="https://a.org/_b_/(c)">https://a.org/_b_/(c)</a>).',
		],
		['- 5 degrees\n', '- 5 degrees'],
		['a\n\n[1]: https://a.org\n[b]: c', 'p(a) p([1]: https://a.org) p([b]: c)'],
		['[a][1]\n\n[1]: https://a.org', 'p(<a href="https://a.org">a</a>)'],
		['\ta\n\n\tb', 'p(a) p(b)'],
		['- [x] a\n- [ ] b', 'ul(li([x] a) li([ ] b))'],
		['- a\n\n- b\n  1. c\n  2. d', 'ul(li(a) li(b ol(li(c) li(d))))'],
		['1986. a\n1990. b', 'p(1986. a) p(1990. b)'],
		['a\n```js\nif (b)\n  <c>;\n```\nd', 'p(a) pre(if (b)\n  &lt;c&gt;;) p(d)'],
		['```a b\nc\n```', 'pre(a b\nc)'],
		['a|b\n-|-\nc|d|e', 'p(a|b<br>-|-<br>c|d|e)'],
		['<p>a</p><h2>b</h2>', 'p(a) heading(b)'],
		['<article><h2>a</h2><p>b</p><form><input></form></article>', 'heading(a) p(b)'],
		['<div><form><label>a</label></form></div><p>b</p>', 'p(a) p(b)'],
		[
			'<div>b\n\n<https://a.org>\n\n</div>',
			'p(&lt;div&gt;b) p(&lt;<a href="https://a.org">https://a.org</a>&gt;) p(&lt;/div&gt;)',
		],
		[
			'[map url="https://a.org"] [x]https://b.org[/x]',
			'[map url="https://a.org"] [x]https://b.org[/x]',
		],
		['> a\n>> b', 'quote(p(a) quote(p(b)))'],
	])('is read as Markdown: %s', (plainText, expected) => {
		expect(outline(paste({ plainText }))).toBe(expected);
	});

	it('keeps the numbers of its lines where no list can stand', () => {
		expect(paste({ plainText: '1986. a\n1987. b', mode: 'INLINE' })).toBe('1986. a<br>1987. b');
	});

	it.each(['> ', '- ', '1. ', '[a](', '*a ', '_a ', '[', '![a', '`a', '~~a '])(
		'keeps its words behind any number of %s',
		(piece) => {
			for (const times of [9, 19, 60, 8000]) {
				const text = saved(paste({ plainText: `first\n\n${piece.repeat(times)}deep\n\nlast` }));
				expect(text).toMatch(/first[^]*deep[^]*last/);
			}
		},
	);
});

const office = (level: number, marker: string, text: string) =>
	`<p class=MsoListParagraph style='mso-list:l0 level${level} lfo1'><![if !supportLists]><span><span style='mso-list:Ignore'>${marker}<span>&nbsp; </span></span></span><![endif]>${text}<o:p></o:p></p>\n`;

describe('HTML', () => {
	it.each([
		['<span> and </span>', ' and '],
		[
			'<html><body>\n<!--StartFragment--><b>a</b><!--EndFragment-->\n</body></html>',
			'<strong>a</strong>',
		],
		['<p>a</p><pre><code class="x">b\n  c</code></pre>', 'p(a) pre(b\n  c)'],
		['<ul><li>a<pre>b\n  c</pre></li></ul>', 'ul(li(a<br>b<br>&nbsp;&nbsp;c))'],
		['<ul><li>a<pre><code>b\n</code></pre>c</li></ul>', 'ul(li(a<br><code>b</code><br>c))'],
		[
			office(1, '1.', 'a') +
				office(2, 'o', 'b') +
				office(2, 'o', 'c') +
				office(3, 'i.', 'd') +
				office(2, 'o', 'e') +
				office(1, '2.', 'f') +
				office(1, '·', 'g'),
			'ol(li(a ul(li(b) li(c ol(li(d))) li(e))) li(f)) ul(li(g))',
		],
		[
			office(2, '·', 'a') +
				office(2, '·', 'b') +
				office(4, '·', 'c') +
				office(4, '·', 'd') +
				office(1, '·', 'e'),
			'ul(li(a) li(b ul(li(c) li(d))) li(e))',
		],
		[
			'<ul><li><input type="checkbox" checked> a</li><li><input type="checkbox">b</li></ul>',
			'ul(li(☑ a) li(☐ b))',
		],
		[
			'<p>In <st1:place>Rome</st1:place>, <x-y>a</x-y> <button>b</button> <svg><title>c</title><style>d</style></svg>e</p>',
			'p(In Rome, a b e)',
		],
		['<div>In <x-y>Rome</x-y> it is</div>', 'p(In Rome it is)'],
		[
			'<div><p>a</p><x-y>b</x-y><br><x-y>c</x-y></div><div><x-y>d</x-y> <x-y>e</x-y></div>',
			'p(a) p(b<br>c) p(d e)',
		],
		['<title>a</title><x-page><p>b</p><p>c</p></x-page>', 'p(b) p(c)'],
		[
			'<div><a href="x"><div>a</div></a><a href="y"><div>b</div></a></div>',
			'p(<a href="x">a</a><br><a href="y">b</a>)',
		],
		[
			'<blockquote><span style="font-weight:bold">a</span></blockquote>',
			'quote(p(<strong>a</strong>))',
		],
		['<figure><video src="a.mp4"></video><figcaption>b</figcaption></figure>', 'video(a.mp4) p(b)'],
		[
			'<p>a</p><figure><audio controls src="b.mp3"></audio></figure>',
			'p(a) p(<audio controls="" src="b.mp3"></audio>)',
		],
		['<p>a</p><object data="https://a.org/b.pdf"></object>', 'p(a) embed(https://a.org/b.pdf)'],
		[
			'<p>a</p><object data="https://a.org/b.pdf"><p>c</p></object>',
			'p(a) embed(https://a.org/b.pdf) p(c)',
		],
		[
			'<p>a</p><object data="b.pdf"><a href="b.pdf">c</a></object>',
			'p(a) p(<a href="b.pdf">c</a>)',
		],
		['<p>a<iframe src="https://a.org/b"></iframe>c</p>', 'p(a https://a.org/b c)'],
		['<a href="x">a<center><img src="b"></center></a>', 'p(<a href="x">a<br><img src="b"></a>)'],
		['<p>a</p><pre>b<div>c\n</div><div>d\n</div>e</pre>', 'p(a) pre(b<br>c\nd\ne)'],
	])('is pasted with its words: %s', (HTML, expected) => {
		expect(outline(paste({ HTML }))).toBe(expected);
	});

	it.each([
		'<a href="x">\n<figure><img src="a"><figcaption>b</figcaption></figure></a>',
		'<p><a href="x"> <span><img src="a"></span> </a></p><p>b</p>',
		'<a href="x"><picture><source srcset="c"><img src="a"></picture></a><p>b</p>',
		'<p><a href="x"><img src="a"> <img src="b"></a></p>',
		'<p><a href="x"><img src="a" class="alignleft"> b</a></p>',
	])('is pasted with the link of its pictures: %s', (HTML) => {
		const blocks = paste({ HTML }) as Block[];
		expect(outline(blocks)).toMatch(
			/^image\(a( b\)|\) p\((<a href="x">)?b(<\/a>)?\)|\) image\(b\))$/,
		);
		for (const { attributes, name } of blocks) {
			expect(attributes.href).toBe(name === 'core/image' ? 'x' : undefined);
		}
	});

	it.each([
		[
			'<ul>a <b>b</b><li>c</li>d</ul>',
			expect.stringMatching(/^ul\(li\(a <(b|strong)>b<\/\1>\) li\(c\) li\(d\)\)$/),
		],
		[
			'<ul><h3>a</h3><li>b</li></ul>',
			expect.stringMatching(/^ul\(li\((<h3>)?a(<\/h3>)?\) li\(b\)\)$/),
		],
		['<ul><li>a</li></ul>b<ul><li>c</li></ul>', 'ul(li(a)) p(b) ul(li(c))'],
		['<ul><div><li>a</li><li>b</li></div></ul>', 'ul(li(a) li(b))'],
		[
			'<ul><li>a</li><ul><li>b</li></ul><ul><li>c</li><li>d</li></ul></ul>',
			'ul(li(a ul(li(b) li(c) li(d))))',
		],
		['<ul><li>a<ul><li>b</li></ul><ol><li>c</li></ol></li></ul>', 'ul(li(a ul(li(b)) ol(li(c))))'],
		['<ol><li>a</li></ol><ol start="2"><li>b</li></ol>', 'ol(li(a) li(b))'],
		['<ol><li>a</li></ol><ol start="5"><li>b</li></ol>', 'ol(li(a)) ol(li(b))'],
		['<ul><li>a</li></ul><ul id="b"><li>c</li></ul>', 'ul(li(a)) ul(li(c))'],
		['<p>a</p>b', 'p(a) p(b)'],
		['<p> <hr>a</p><p>b</p>', 'separator() p(a) p(b)'],
		['<p>a<a href="x"><img src="b" class="alignleft"><br></a>c</p>', 'image(b) p(a<br>c)'],
		['<figure><img src="a"><figcaption>b</figcaption>c</figure>', 'image(a b) p(c)'],
		[
			'<figure><div><img src="a"></div><img src="b"><figcaption>c</figcaption></figure>',
			'image(a) image(b) p(c)',
		],
		[
			'<figure><figure><img src="a"><figcaption>b</figcaption></figure><figure><img src="c"></figure></figure>',
			'image(a b) image(c)',
		],
		['<figure><img src="a">b<br>c</figure>', 'image(a) p(b<br>c)'],
		['<figure><hr><img src="a"></figure>', 'separator() image(a)'],
		['<p><img srcset="a.jpg, b.jpg 2x"></p>', 'image(a.jpg)'],
		[
			'<p><picture><source srcset="a.jpg 2x"><img src="data:image/gif;base64,b"></picture></p>',
			'image(a.jpg)',
		],
		['<video><source src="a.mp4"></video>', 'video(a.mp4)'],
		['<p><video src="a.mp4"></video> b</p>', 'p(<video src="a.mp4"></video> b)'],
		['<p>a<!--more-->b<!--nextpage-->c</p>', 'p(a) more() p(b) nextpage() p(c)'],
		['<p>a</p><p> <!--more--> </p>', 'p(a) more()'],
		['<blockquote>'.repeat(60) + 'a', expect.stringMatching(/p\(a\)/)],
	])('is pasted and converted alike: %s', (HTML, expected) => {
		for (const blocks of [paste({ HTML }) as Block[], rawHandler({ HTML })]) {
			expect(outline(blocks)).toEqual(expected);
			expectValid(parse(serialize(blocks)));
		}
	});

	it('keeps an unknown element in its sentence, and one that stands alone as it is', () => {
		expect(outline(rawHandler({ HTML: 'a <x-y>b</x-y> c<hr><x-map></x-map>' }))).toBe(
			'p(a <x-y>b</x-y> c) separator() missing(<x-map></x-map>)',
		);
	});

	it('keeps the mark of a cut in an earlier list', () => {
		const post =
			'<!-- vt:list --><ul><li>a<!--more-->b<ul><li>c</li></ul></li></ul><!-- /vt:list -->';
		expect(outline(parse(post))).toBe('ul(li(a<!--more-->b ul(li(c))))');
	});

	it.each([
		['<ul><li><!--more a--><ul><li>b</li></ul></li></ul>', 'ul(li(<!--more a--> ul(li(b))))'],
		[
			'<ol><table><tbody><tr><td><ul><li>a</li></ul></td></tr></tbody></table></ol>',
			'ol(li(<table><tbody><tr><td><ul><li>a</li></ul></td></tr></tbody></table>))',
		],
	])('is converted with what only HTML can hold: %s', (HTML, expected) => {
		const blocks = rawHandler({ HTML });
		expect(outline(blocks)).toBe(expected);
		expectValid(parse(serialize(blocks)));
	});

	it.each([
		['<center>a<br>b</center>', ['p a<br>b']],
		['<p><center>a</center>b</p>', ['p a', 'p b undefined']],
		['<div align="center"><p>a</p><h2>b</h2>c</div>', ['p a', 'heading b', 'p c']],
		['<div style="text-align: center;"><p style="text-align:right">a</p></div>', ['p a right']],
		['<p style="text-align:center"><img src="a"></p>', ['image a']],
		['<center><img src="a" class="alignleft"></center>', ['image a left']],
		['<div align="center"><p><img src="a"></p><p>b</p></div>', ['image a', 'p b']],
	])('is centred as before: %s', (HTML, expected) => {
		const seen = rawHandler({ HTML }).map(({ name, attributes }) => {
			const { align, content, textAlign, url } = attributes;
			return `${SHORT[name.slice(5)] ?? name.slice(5)} ${url ?? content} ${align ?? textAlign}`;
		});
		expect(seen.map((text) => text.replace(' center', ''))).toEqual(expected);
	});

	it.each([
		'<center class="a">b</center>',
		'<div align="center"><table></table></div>',
		'<center><button>a</button></center>',
		'<div class="a"><div class="b"><img src="c"></div></div>',
		'<div class="a"><ul><li>b</li></ul><ul><li>c</li></ul></div>',
	])('stays HTML with all of its markup: %s', (HTML) =>
		expect(outline(rawHandler({ HTML }))).toBe(`missing(${HTML})`),
	);

	it('keeps the empty lines beside a separator and a cut', () => {
		const HTML = '<p>&nbsp;</p><hr><p>&nbsp;<!--more-->&nbsp;</p>';
		expect(outline(rawHandler({ HTML }))).toBe('p(&nbsp;) separator() p(&nbsp;) more() p(&nbsp;)');
	});

	it('keeps the ids and classes of items and nested lists', () => {
		const HTML =
			'<ol><li id="a" class="b">c<ul id="d" class="e"><li>f</li></ul></li><li id="g">h</li></ol>';
		expect(serialize(rawHandler({ HTML })).match(/<\w[^>]*>/g)).toEqual([
			'<ol class="vt-block-list">',
			'<li class="b">',
			'<a id="a">',
			'<ul id="d" class="vt-block-list e">',
			'<li>',
			'<li>',
			'<a id="g">',
		]);
	});

	it('says the alignment of a figure once', () => {
		const [image] = rawHandler({ HTML: '<figure class="alignright own"><img src="a"></figure>' });
		expect(image!.attributes).toMatchObject({ align: 'right', className: 'own' });
	});

	it('keeps the alignment and the direction of classic texts', () => {
		const HTML =
			'<p align="center">a</p><p dir="RTL" align="right" style="text-align:justify">b</p><h2 align="RIGHT">c</h2>';
		expect(serialize(rawHandler({ HTML })).match(/<\w[^>]*>/g)).toEqual([
			'<p class="has-text-align-center">',
			'<p dir="rtl">',
			'<h2 class="vt-block-heading has-text-align-right">',
		]);
	});

	it('passes over a transform that gives nothing', () => {
		const from = [{ type: 'raw', selector: 'p', priority: 1, transform: () => undefined }] as const;
		registerBlockType('test/nothing', { title: 'Nothing', transforms: { from } });
		expect(outline(rawHandler({ HTML: '<p class="a">b</p>' }))).toBe('p(b)');
		unregisterBlockType('test/nothing');
	});

	const TAGS =
		'p div center ul ol li li h2 blockquote figure figure figcaption pre code b span table caption tr td section x-y dl dd'.split(
			' ',
		);
	const SHOWN: readonly ((word: () => string) => string)[] = [
		(word) => `<img src="${word()}">`,
		(word) => `<img srcset="${word()} 2x">`,
		(word) => `<a href="${word()}">${word()}</a>`,
		(word) => `<a href="${word()}"><img src="${word()}" alt="${word()}"></a>`,
		(word) => `<video src="${word()}"></video>`,
		(word) => `<audio><source src="${word()}"></audio>`,
		(word) => `<iframe src="https://a.org/${word()}"></iframe>`,
		(word) => `<embed src="https://a.org/${word()}">`,
		(word) => `<object data="https://a.org/${word()}">${word()}</object>`,
		(word) => `<p>https://a.org/${word()}</p>`,
	];

	it.each<[string, BlockModel[]]>([
		['the phone', []],
		['a browser', [code, html, table]],
	])('loses nothing and makes no invalid block on %s, however it is nested', (_, models) => {
		for (const model of models) initBlock(model);
		for (const seed of chooseSeeds('1-1000')) {
			const random = createRandom(seed);
			const words: string[] = [];
			const word = () => words[words.push(`w${words.length}w`) - 1]!;
			const write = (depth: number): string =>
				Array.from({ length: 1 + random.below(3) }, () => {
					const tag = random.pick(TAGS);
					if (depth > 0 && random.chance(0.6)) return `<${tag}>${write(depth - 1)}</${tag}>`;
					return random.chance(0.3) ? random.pick(SHOWN)(word) : ` ${word()} `;
				}).join('');
			// What a browser copies is in order.
			const HTML = createBody(write(4)).innerHTML;
			for (const content of [
				paste({ HTML }),
				paste({ HTML, mode: 'INLINE' }),
				rawHandler({ HTML }),
			]) {
				const text = saved(content);
				const message = `Seed ${seed}: ${HTML}\n${text}`;
				expect(
					words.filter((each) => !text.includes(each)),
					message,
				).toEqual([]);
				const damaged = flattenBlocks(parse(text)).filter(({ isValid }) => !isValid);
				expect(damaged.length, message).toBe(0);
			}
		}
		for (const { metadata } of models) unregisterBlockType(metadata.name!);
	});
});

describe('nothing that runs comes in', () => {
	const block = (name: string, html: string, attributes = '') =>
		`<!-- vt:${name} ${attributes && `${attributes} `}-->${html}<!-- /vt:${name} -->`;

	it.each([
		'<p title="<!-- vt:">a<script>run()</script></p>',
		'<p title="<!-- vt:html --><img src=x onerror=run()><!-- /vt:html -->">a</p>',
		block(
			'paragraph',
			'<p onclick="run()">a<script>run()</script><a href=" java\tscript:run()">b</a></p>',
		),
		block(
			'html',
			'a<svg><a xlink:href="javascript:run()"><set to="javascript:run()"/></a><SCRIPT>run()</SCRIPT></svg>',
		),
		block(
			'html',
			'a<iframe srcdoc="run()" src="data:text/html,run()">run()</iframe><form action="javascript:run()">',
		),
		block('html', 'a<noscript><p title="</noscript><img src=x onerror=run()>"></noscript>'),
		`${block('paragraph', '<p>a</p>')}<!-- vt:social-link {"service":"x","url":"javascript:run()"} /-->`,
		block('acme/box', 'a', '{"deep":[{"text":"\\u003cimg src=x onerror=run()\\u003e"}]}'),
		'<p><a href="java&#9;script:run()">a</a> <q cite="javascript:run()">b</q></p>',
		'<p>a</p><a href="javascript:run()"><img src="b.jpg"></a><img src="javascript:run()">',
		'<p>a</p><p><a href="javascript:run()"><img src="b.jpg"><img src="c.jpg"></a></p>',
		'<p>a</p><figure><a href="&amp;#106;avascript:run()"><img src="b.jpg"></a></figure>',
		block(
			'html',
			'a<embed code="javascript:run()"><object><param name="url" value="javascript:run()">',
		),
		'<blockquote><a href="data:text/html,run()">a</a></blockquote>',
		'<p>a<embed src="data:text/html,run()"><object data="data:text/html,run()"></object></p>',
		'<p>a<video poster="javascript:run()"><source src="javascript:run()"></video></p>',
		'<p><mark style="position:fixed;color:red;background-color:url(run())">a</mark></p>',
		'<p>b <math><mark style="position:fixed">a</mark></math></p>',
	])('by %s', (HTML) => {
		for (const request of [{ HTML }, { HTML, mode: 'INLINE' as const }]) {
			const text = saved(paste(request));
			expect(text).not.toMatch(/run\(\)|position/);
			expect(createBody(text).textContent).toContain('a');
		}
	});

	it.each(['AUTO', 'INLINE'] as const)('nor what only its device has: %s', (mode) => {
		const HTML = 'a <a href="file:///b">b</a> <a href="https://c.example">c</a>';
		const media = mode === 'INLINE' ? '<img src="content://media/d">' : '';
		expect(paste({ HTML: HTML + media, mode })).toBe('a b <a href="https://c.example">c</a>');
	});

	it('while pasted block markup stays what it was', () => {
		const post = serialize([
			createBlock('core/heading', {
				content: 'a < b',
				level: 3,
				metadata: { name: 'JavaScript: a < b' },
			}),
			...parse(
				'<!-- vt:acme/formula {"tex":"x\\u003cy \\u0026 z","code":"if (a\\u003cb) c\\u003ed"} /-->',
			),
			createBlock('core/group', {}, [createBlock('core/more', { customText: 'c' })]),
		]);
		const HTML = `<html><head><meta charset="utf-8"><title>A</title></head><body><!--StartFragment-->${post}<!--EndFragment--></body></html>`;
		for (const blocks of [paste({ plainText: post }), paste({ HTML })] as Block[][]) {
			expectValid(blocks);
			expect(serialize(blocks)).toBe(post);
		}
	});

	it.each(['<img src=x onerror=run() ', '<svg><title><img src=x onerror=run()></title></svg>'])(
		'by the setting %s, which not every reader takes for a tag',
		(text) => {
			const post = `<!-- vt:acme/box ${JSON.stringify({ text }).replace(/</g, '\\u003c')} /-->`;
			expect(saved(paste({ HTML: post }))).not.toMatch(/u003cimg[^"]*onerror/);
		},
	);

	it.each(['--><script>run()</script>', '--!><img src=x>', '<!-- vt:html /-->'])(
		'by the text %s of a more block',
		(customText) => {
			const post = serialize(createBlock('core/more', { customText }));
			expect(createBody(post).children).toEqual([]);
			expect(parse(post)).toMatchObject([
				{ isValid: true, attributes: { customText }, innerBlocks: [] },
			]);
		},
	);
});
