import { createElement } from 'react';
import { expect, test } from 'vitest';
import { cloneBlock, createBlock } from '../creation/factory';
import { parse } from '../parse/parse';
import { registerBlockType, unregisterBlockType } from '../registration/register-block-type';
import { serialize } from '../serialize/serialize';
import { switchToBlockType } from '../transforms';
import type { Block, BlockSettings } from '../types';
import { changeAttributes, disarmMade } from './made-blocks';

const attributes = {
	text: { type: 'string', source: 'html', selector: 'b' },
	alt: { type: 'string', source: 'attribute', selector: 'b', attribute: 'title' },
	url: { type: 'string', source: 'attribute', selector: 'a', attribute: 'href' },
} as const;

registerBlockType('test/card', {
	title: 'Card',
	category: 'text',
	attributes,
	save: ({ attributes: { text, alt, url } }) =>
		createElement('a', { href: url }, [
			createElement('b', { key: 0, title: alt, dangerouslySetInnerHTML: { __html: text } }),
		]),
});

/** A widget stores the same attributes in its comment that a card stores in its HTML. */
registerBlockType('test/widget', {
	title: 'Widget',
	category: 'text',
	attributes: { text: { type: 'string' }, alt: { type: 'string' }, url: { type: 'string' } },
	transforms: {
		to: [
			{
				type: 'block',
				blocks: ['test/card'],
				transform: (values: object) => createBlock('test/card', values),
			},
		],
	},
	save: () => null,
});

registerBlockType('test/box', {
	title: 'Box',
	category: 'text',
	transforms: {
		from: [
			{
				type: 'block',
				blocks: ['*', 'test/card'],
				isMultiBlock: true,
				__experimentalConvert: (blocks: Block[]) =>
					createBlock(
						'test/box',
						{},
						blocks.map((block) => cloneBlock(block)),
					),
			},
		],
	},
	save: () => null,
});

const become = (name: string, values: object) =>
	switchToBlockType(createBlock('test/widget', values), name)![0]!;

test.each([
	[
		{ text: 'One <img src="x" onerror="ran()"> <b>two</b>' },
		{ text: 'One <img src="x"> <b>two</b>' },
	],
	[{ text: 'One <b style="color:red">two</b>' }, { text: 'One <b style="color:red">two</b>' }],
	[{ text: '<i style="background:url(//b.org)">a</i>' }, { text: '<i>a</i>' }],
	[{ text: '<i style="p\\6fsition:fixed;top:0">a</i>' }, { text: '<i>a</i>' }],
	[{ text: 'One <iframe src="https://b.org/c"></iframe>' }, { text: 'One https://b.org/c' }],
	[
		{
			text: '<form action="//b.org"><input name="a"><button formaction="//b.org">a</button></form>',
		},
		{ text: '<form><input name="a"><button>a</button></form>' },
	],
	[
		{ alt: 'How <script> runs', url: 'https://b.org' },
		{ alt: 'How <script> runs', url: 'https://b.org' },
	],
	[{ text: 'a', url: ' java\nscript:ran()' }, { text: 'a' }],
])('%j of a comment becomes markup that does nothing by itself', (values, made) => {
	expect(become('test/card', values).attributes).toEqual(made);
});

test('what is only moved stays as it was, and so does what was markup before', () => {
	const values = { text: '<script>ran()</script>', url: 'javascript:ran()' };
	expect(become('test/box', values).innerBlocks[0]!.attributes).toEqual(values);

	const own = '<a href="javascript:ran()"><b onclick="ran()">a</b></a>';
	const [card] = parse(`<!-- vt:test/card -->\n${own}\n<!-- /vt:test/card -->`);
	const [box] = switchToBlockType([card!, createBlock('test/widget', values)], 'test/box')!;
	expect(serialize(box!.innerBlocks)).toContain(own);
});

const frame = {
	title: 'Frame',
	category: 'text',
	attributes: {
		tagName: { type: 'string' },
		pictures: { type: 'array' },
		width: { type: 'string' },
		gradient: { type: 'string' },
		style: { type: 'object' },
	},
	save: ({ attributes: { tagName: Tag = 'div', pictures = [], style, ...look } }) =>
		createElement(
			Tag,
			{
				style: { width: look.width ?? style?.width, background: look.gradient ?? style?.gradient },
			},
			pictures.map(({ url }: { url: string }) => createElement('img', { key: url, src: url })),
		),
} as const satisfies BlockSettings;
registerBlockType('test/frame', frame);

test.each([
	['a drawing that is written out in its address', 'data:image/svg+xml;utf8,<svg onload="ran()"/>'],
	['a file that is called like an element', 'style'],
])('%s is shown by what is made of it, and nothing else', (_, url) => {
	const html = `<img src="${url.replaceAll('"', '&quot;')}">`;
	const pictures = [{ url }];
	const [made] = disarmMade([createBlock('test/frame', { tagName: 'style', pictures })], [], html);
	expect(made!.attributes).toEqual({ pictures });
});

test.each([
	['width', '1px;position:fixed;background:url(//b.org)'],
	['width', '1px&semi;position&#58;fixed'],
	['gradient', 'url&lpar;//b.org)'],
])('a %s becomes one style that loads nothing, and not "%s"', (key, value) => {
	const disarm = (settings: object, html: string) =>
		disarmMade([createBlock('test/frame', settings)], [], html)[0]!.attributes;
	const settings = { [key]: value, style: { [key]: value } };
	expect(disarm(settings, '')).toEqual({ style: {} });
	expect(disarm(settings, `<b style="${key}:${value}">`)).toEqual(settings);
});

test.each(['iframe', 'noscript', 'style', 'template', 'xmp'])(
	'what a <%s> only says is no markup that a block may have',
	(tag) => {
		const text = '<a href="javascript:ran()" onclick="ran()">a</a>';
		const card = createBlock('test/card', { text, url: 'javascript:ran()' });
		const [made] = disarmMade([card], [], `<${tag}>${text}</${tag}>`);
		expect(made!.attributes).toEqual({ text: '<a>a</a>' });
	},
);

test.each(['style', 'plaintext', 'p onclick=ran()'])('no block becomes a <%s>', (tagName) => {
	expect(disarmMade([createBlock('test/frame', { tagName })], [])[0]!.attributes).toEqual({});
});

test('a change shows nothing of the comment that acts, and leaves what the HTML did already', () => {
	const width = '1px;position:fixed';
	const change = (settings: object, changes: object) =>
		changeAttributes(createBlock('test/frame', settings), changes);
	expect(change({ width: '1px', style: { width } }, { width: undefined })).toEqual({ style: {} });
	expect(change({ style: { width } }, { tagName: 'p' })).toEqual({
		style: { width },
		tagName: 'p',
	});

	const text = '<i onclick="ran()">a</i>';
	const typed = { text: `${text}b`, url: 'javascript:ran()' };
	expect(changeAttributes(createBlock('test/card', { text }), typed)).toEqual({ text: typed.text });
});

registerBlockType('test/map', {
	title: 'Map',
	category: 'widgets',
	attributes: { code: { type: 'string' }, zoom: { type: 'number' }, layers: { type: 'array' } },
	save: ({ attributes: { code = '', layers = [] } }) => {
		const codes = [code, ...layers.map((layer: { code: string }) => layer.code)];
		return createElement('div', { dangerouslySetInnerHTML: { __html: codes.join('') } });
	},
});

test('code that somebody writes into a setting stays theirs, letter by letter and beside other changes', () => {
	const code = `<iframe src='https://maps.example/1' allowfullscreen></iframe><p>a<p title="b<c">d`;
	let block = createBlock('test/map');
	for (let end = 1; end <= code.length; end++) {
		const typed = code.slice(0, end);
		block = { ...block, attributes: changeAttributes(block, { code: typed }) };
		expect(block.attributes.code).toBe(typed);
	}
	expect(changeAttributes(block, { zoom: 3 })).toEqual({ code, zoom: 3 });
});

test.each([
	'<iframe src="https://maps.example/1"></iframe>',
	`<a onclick="show('<b>')">a</a>`,
	'<!doctype html><body class="map"><script src="https://maps.example/1"></script></body>',
])('the code %s stays as it is in a list, too, and whatever else changes', (code) => {
	const layers = [{ code }];
	const one = changeAttributes(createBlock('test/map'), { layers });
	const two = { layers: [...layers, { code: `${code}2` }] };
	expect(one).toEqual({ layers });
	expect(changeAttributes(createBlock('test/map', one), two)).toEqual(two);
	expect(changeAttributes(createBlock('test/map', two), { zoom: 3 })).toEqual({ ...two, zoom: 3 });
});

const code = '<iframe src="https://maps.example/1" width="600"></iframe>';
const plan = {
	title: 'Plan',
	category: 'widgets',
	attributes: {
		code: { type: 'string' },
		isHidden: { type: 'boolean' },
		isLate: { type: 'boolean' },
		zoom: { type: 'number' },
	},
	save: ({ attributes: { code: text = '', isHidden, isLate, zoom = 1 } }) => {
		if (isHidden) return createElement('div', { 'data-has-code': text !== '' });
		if (isLate) return createElement('div', { 'data-src': /https:[^"]+/.exec(text)?.[0] });
		const html = text.trim().replace('600', String(600 * zoom));
		return createElement('div', { dangerouslySetInnerHTML: { __html: html } });
	},
} as const satisfies BlockSettings;
registerBlockType('test/plan', plan);

const change = (block: Block, ...changes: object[]): Block =>
	changes.reduce<Block>(
		(changed, one) => ({ ...changed, attributes: changeAttributes(changed, one) }),
		block,
	);
const open = (block: Block): Block => parse(serialize(block))[0]!;

test.each([
	['written before it shows', {}, [{ isHidden: true }, { code }, { zoom: 2 }, { isHidden: false }]],
	['hidden for a moment', { code }, [{ isHidden: true }, { zoom: 2 }, { isHidden: false }]],
	['fitted by its block', { code, zoom: 2 }, [{ zoom: 3 }]],
	['pasted with its line end', { code: `${code}\n` }, [{ zoom: 2 }]],
	['left to a script of the page', { code, isLate: true }, [{ zoom: 2 }]],
])('code stays that is %s, in a new block and in one that was read', (_how, settings, changes) => {
	const block = createBlock('test/plan', settings);
	const expected = { code, ...settings, ...Object.assign({}, ...changes) };
	for (const one of [block, open(block), cloneBlock(open(block))]) {
		expect(change(one, ...changes).attributes).toEqual(expected);
	}
});

test.each<[string, (block: Block) => Block]>([
	['the block', (block) => block],
	['its copy', (block) => cloneBlock(block)],
	['one made of it', (block) => disarmMade([createBlock(block.name, block.attributes)], [])[0]!],
	['one that has lost its post', (block) => ({ ...block, validationIssues: undefined })],
])('code that a post came with and did not show does nothing once %s does', (_what, make) => {
	const read = open(createBlock('test/plan', { code, isHidden: true }));
	const untouched = change(make(read), { zoom: 2 });
	expect(untouched.attributes.code).toBe(code);
	expect(change(untouched, { isHidden: false }).attributes.code).toBe('https://maps.example/1');
});

registerBlockType('test/holder', {
	title: 'Holder',
	category: 'widgets',
	attributes: { code: { type: 'string' }, tag: { type: 'string' } },
	save: ({ attributes: { code: text, tag } }) =>
		createElement(
			tag,
			tag === 'a' ? { href: text } : { dangerouslySetInnerHTML: { __html: text } },
		),
});

test.each([
	['noscript', 'div', code],
	['script', 'div', code],
	['textarea', 'div', code],
	['p', 'a', 'javascript:ran()'],
])('what a post held in a <%s> does nothing once a change has it in a <%s>', (from, to, text) => {
	const read = open(createBlock('test/holder', { code: text, tag: from }));
	expect(serialize(change(read, { tag: to }))).not.toContain(text);
});

test.each([
	['showed in another size', plan.save, code],
	['did not show', () => null, 'https://maps.example/1'],
])('code that an earlier version %s outlasts changes elsewhere', (how, save, shown) => {
	const name = `test/${how.replaceAll(' ', '-')}`;
	registerBlockType(name, { ...plan, save } as BlockSettings);
	const post = serialize(createBlock(name, { code, zoom: 2 }));
	unregisterBlockType(name);
	const figure: BlockSettings['save'] = (props) => createElement('figure', {}, plan.save(props));
	const deprecated = [{ attributes: plan.attributes, save }];
	registerBlockType(name, { ...plan, save: figure, deprecated } as BlockSettings);

	const [block] = parse(post) as [Block];
	const [again] = parse(serialize([block, createBlock('test/box')])) as [Block];
	expect(serialize(again)).toContain('\\u003ciframe');
	expect(serialize(change(again, { zoom: 1 }))).toContain(`<figure><div>${shown}</div></figure>`);
});

registerBlockType('test/poll', {
	title: 'Poll',
	category: 'widgets',
	attributes: { title: { type: 'string' }, answers: { type: 'array' }, size: { type: 'number' } },
	save: ({ attributes: { title, answers = [] } }) =>
		createElement(
			'ul',
			{ title },
			answers.map(({ text, note }: Record<string, string>) =>
				createElement('li', { key: text }, text, [
					createElement('p', { key: 0, dangerouslySetInnerHTML: { __html: note } }),
				]),
			),
		),
});

test('words that a block writes as such keep each sign, also in a list beside markup', () => {
	const text = 'x<y or List<String>';
	const poll = { title: text, answers: [{ text, note: '<b onclick="ran()">a</b>' }] };
	const harmless = { title: text, answers: [{ text, note: '<b>a</b>' }] };
	expect(disarmMade([createBlock('test/poll', poll)], [])[0]!.attributes).toEqual(harmless);
	const changed = changeAttributes(createBlock('test/poll', poll), { size: 3 });
	expect(changed).toEqual({ ...poll, size: 3 });
});

registerBlockType('test/offer', {
	title: 'Offer',
	category: 'widgets',
	attributes: { linkText: { type: 'string' }, sizes: { type: 'string' }, link: { type: 'string' } },
	save: ({ attributes: { linkText, sizes, link } }) =>
		createElement('a', { href: link }, linkText, ' ', sizes),
});

test('words stay that only read like an address or a style, while they are typed and when they are made of others', () => {
	const settings = { linkText: 'Data: new', sizes: 'S; M: few' };
	const typed = { ...settings, link: 'data:new' };
	expect(changeAttributes(createBlock('test/offer'), typed)).toEqual(settings);
	expect(disarmMade([createBlock('test/offer', typed)], [])[0]!.attributes).toEqual(settings);
});

test.each([
	['<b>a</b><body onload="ran()">', '<b>a</b>', '<b>a</b>'],
	['<img src="x" title="', '<img src="x" title="a">', '&lt;img src="x" title="'],
	['<body onload=ran()>">', '<b title="<body onload=ran()>">a</b>', '"&gt;'],
	['a<body onload=ran()>', '<template>a<body onload=ran()></template>', 'a'],
	['<img src="x" title="', '&lt;img src="x" title="', '&lt;img src="x" title="'],
])('%s is vouched for by no text that holds the same words', (text, html, harmless) => {
	const [made] = disarmMade([createBlock('test/card', { text })], [], html);
	expect(made!.attributes.text).toBe(harmless);
});
