import { createBlock, pasteHandler, rawHandler, serialize } from '@veltrane/blocks';
import { expect, it } from 'vitest';
import { rewrite } from '../testing';
import { getClassNames } from './aspect-ratio';
import { getLinkHtml } from './link';
import type { EmbedAttributes } from './index';
import {
	getAttributesFromPreview,
	getMergedAttributesWithPreview,
	getPhotoHtml,
	isValidPreview,
} from './preview-record';
import { getShortHost, revealFrame } from './preview/page';
import { createUpgradedEmbedBlock, findMoreSuitableBlock } from './providers';

const url = 'https://youtu.be/a';
const COMMENT = `{"url":"${url}","type":"video","providerNameSlug":"youtube","responsive":true,"align":"wide","className":"own"}`;
const CLASSES = 'vt-block-embed alignwide is-type-video is-provider-youtube';
const post = (figure: string) => `<!-- vt:embed ${COMMENT} -->\n${figure}\n<!-- /vt:embed -->`;
const CURRENT = post(
	`<figure class="${CLASSES} vt-block-embed-youtube own"><div class="vt-block-embed__wrapper">\n${url}\n</div><figcaption class="vt-element-caption">A <em>b</em></figcaption></figure>`,
);

it.each([
	['the current form', CURRENT],
	['a caption without class', CURRENT.replace(' class="vt-element-caption"', '')],
	[
		'no wrapper',
		post(`<figure class="${CLASSES} own">\n${url}\n<figcaption>A <em>b</em></figcaption></figure>`),
	],
])('reads %s, and writes the current one', (_name, stored) => {
	expect(rewrite(stored)).toBe(CURRENT);
});

it.each([
	['wrapped', `<div class="vt-block-embed__wrapper">\n${url}\n</div>`],
	['bare', `\n${url}\n`],
])('reads a %s address under a former name, the same on a second pass', (_name, inner) => {
	const first = rewrite(
		`<!-- vt:core-embed/youtube {"url":"${url}","type":"video","providerNameSlug":"youtube"} -->\n<figure class="vt-block-embed-youtube vt-block-embed is-type-video is-provider-youtube">${inner}</figure>\n<!-- /vt:core-embed/youtube -->`,
	);
	expect(first).toContain(
		'<figure class="vt-block-embed is-type-video is-provider-youtube vt-block-embed-youtube">',
	);
	expect(rewrite(first)).toBe(first);
});

it.each([
	['votarro', 'votarro', 'quorivo'],
	['speaker', 'speaker-deck', 'speaker-deck'],
])('reads an embed of %s, which has another name today', (name, slug, today) => {
	const classes = `vt-block-embed-${name} vt-block-embed is-type-rich is-provider-${slug} own`;
	for (const address of [`\n${url}\n`, `<div class="vt-block-embed__wrapper">\n${url}\n</div>`]) {
		const written = rewrite(
			`<!-- vt:core-embed/${name} {"url":"${url}","type":"rich","providerNameSlug":"${slug}","className":"own"} -->\n<figure class="${classes}">${address}</figure>\n<!-- /vt:core-embed/${name} -->`,
		);
		expect(written).toContain(
			`<figure class="vt-block-embed is-type-rich is-provider-${today} vt-block-embed-${today} own">`,
		);
	}
});

it('saves no markup without an address, and no caption without a word', () => {
	expect(serialize(createBlock('core/embed'))).toBe('<!-- vt:embed /-->');
	const { attributes, ...block } = createBlock('core/embed', { url });
	expect(serialize({ ...block, attributes: { ...attributes, caption: '\t' } })).not.toContain(
		'cap',
	);
});

it.each<readonly [string, string | undefined]>([
	['HTTP://M.YouTube.com/watch?v=1', 'youtube'],
	['https://i.imgur.com/a', 'imgur'],
	['https://me.plumeo.example/post/1', 'plumeo'],
	['https://smugmug.com/', 'smugmug'],
	['https://read.amazon.co.uk/kp', 'amazon-kindle'],
	['https://www.pinterest.com.au/', 'pinterest'],
	['https://bsky.app/profile/me/post/1', 'bluesky'],
	['https://www.wolframcloud.com/obj/a', 'wolfram-cloud'],
	['https://ondara.example/a', 'ondara'],
	...[
		'http://ondara.example/a',
		'https://plumeo.example/a',
		'https://youtube.com/',
		'https://youtubexcom/a',
		'https://notyoutube.com/a',
		'https://youtube.com.evil.test/a',
		'https://youtube.com@evil.test/a',
		'https://evil.test/https://vimeo.com/1',
		'https://evil.test/.imgur.com/a',
		'https://evil.test?.imgur.com/a',
		'https://amazon.evil.com/a',
	].map((address) => [address, undefined] as const),
])('finds the provider of %s: %s', (address, name) => {
	expect(findMoreSuitableBlock(address)?.name).toBe(name);
});

it.each([
	[url, 'core/embed'],
	[`${url}<br> `, 'core/embed'],
	[`<a href="${url}">${url}</a>`, 'core/embed'],
	[`${url}<br><em>a</em>`, 'core/paragraph'],
	[`<a href="${url}">https://you…</a>`, 'core/paragraph'],
])('an address alone in its paragraph is an embed, and so %s is a %s', (content, name) => {
	const HTML = `<p>${content}</p>`;
	for (const blocks of [pasteHandler({ HTML, mode: 'BLOCKS' }), rawHandler({ HTML })]) {
		expect(blocks).toMatchObject([{ name }]);
	}
});

it.each(['<object data="b"></object>', '<embed src="b">', '<map name="b"><area href="c"></map>'])(
	'keeps %s below an address',
	(frame) => {
		expect(serialize(rawHandler({ HTML: `${url}\n${frame}` }))).toContain(frame);
	},
);

it('upgrades an embed to its provider, unless it has that or is of the platform', () => {
	const upgrade = (more: object) => createUpgradedEmbedBlock({ attributes: { url, ...more } });
	expect(upgrade({ className: 'own', type: 'rich' })?.attributes).toMatchObject({
		url,
		className: 'own',
		providerNameSlug: 'youtube',
		responsive: true,
	});
	for (const more of [
		{ providerNameSlug: 'youtube' },
		{ providerNameSlug: 'veltrane' },
		{ type: 'vt-embed' },
		{ url: '' },
	]) {
		expect(upgrade(more)).toBeUndefined();
	}
});

it.each([
	[url, true],
	['http://youtu.be/a', false],
	[`${url}?next=https`, false],
	[`${url} and more`, false],
])('makes an embed of the pasted %s: %s', (plainText, expected) => {
	const [block] = pasteHandler({ HTML: '', plainText, mode: 'BLOCKS' });
	expect(typeof block === 'object' && block.name === 'core/embed').toBe(expected);
});

it('becomes a link with its caption, whatever its address holds', () => {
	expect(getLinkHtml(url, 'A <em>b</em>')).toBe(`<a href="${url}">${url}</a><br />A <em>b</em>`);
	expect(getLinkHtml('"><img>', ' ')).toBe('<a href="&quot;&gt;&lt;img&gt;">">&lt;img></a>');
	// Nothing has checked the address of an embed before. One that would run a script becomes no link.
	expect(getLinkHtml('javascript:ran()')).toBe('javascript:ran()');
});

const OLD = 'a vt-embed-aspect-4-3 vt-has-aspect-ratio';
it.each([
	['560', '315', 'a vt-embed-aspect-16-9 vt-has-aspect-ratio'],
	['500', '1000', 'a vt-embed-aspect-1-2 vt-has-aspect-ratio'],
	['600', '400', 'a'],
	['100%', '400', OLD],
	['100', '400', OLD],
	['100', '', OLD],
])('names the shape of a frame of %s by %s', (width, height, expected) => {
	const html = `<iframe width="${width}" height="${height}"></iframe>`;
	expect(getClassNames(html, OLD)).toBe(expected);
	expect(getClassNames(html, OLD, false)).toBe('a');
});

it.each([
	[
		{ html: '<b>', provider_name: 'Veltrane TV' },
		{ type: 'rich', providerNameSlug: 'veltrane-tv' },
	],
	[{ html: '<b class="vt-embedded-content">' }, { type: 'vt-embed', providerNameSlug: 'title' }],
	[
		{ html: false as const, type: 'photo' },
		{ type: 'photo', providerNameSlug: 'title' },
	],
	[{ html: '', type: 'video' }, {}],
	[
		{ html: '<b>', type: 'rich is-open' },
		{ type: 'rich-is-open', providerNameSlug: 'title' },
	],
])('reads the preview %j', (preview, expected) => {
	expect(getAttributesFromPreview(preview, 'Title', OLD, true)).toEqual(expected);
});

it.each(['Films', 'Видео'])('keeps the provider of the address when a preview says %s', (name) => {
	const own = createBlock('core/embed', { url }).attributes as EmbedAttributes;
	const preview = { html: '<b>', provider_name: name };
	expect(getMergedAttributesWithPreview(own, preview, 'Embed', true)).toMatchObject({
		providerNameSlug: 'youtube',
	});
});

it('tells failures from previews', () => {
	const failures = [
		false,
		undefined,
		{ html: false },
		{ code: '404' },
		{ code: 400 },
		{ code: '599' },
	] as const;
	expect(failures.filter(isValidPreview)).toEqual([]);
	expect(isValidPreview({ html: '<b>', code: 200 })).toBe(true);
});

it('prepares pages', () => {
	expect(
		['https://me@www.a.test:81/b', 'https://a.test', 'http://a', 'no'].map(getShortHost),
	).toEqual(['a.test:81', 'a', '', '']);
	expect(revealFrame('<blockquote>a</blockquote><iframe style="top:0"></iframe>')).toBe(
		'<blockquote></blockquote><iframe></iframe>',
	);
	expect(getPhotoHtml({ thumbnail_url: 'a.png', title: '"><b>' })).toBe(
		'<p><img src="a.png" alt="&quot;&gt;&lt;b&gt;" width="100%"/></p>',
	);
});
