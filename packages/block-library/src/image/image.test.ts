import {
	type Block,
	__experimentalGetAccessibleBlockLabel as getLabel,
	getBlockType,
	parse,
	rawHandler,
	serialize,
} from '@veltrane/blocks';
import { createRandom } from '@veltrane/blocks/testing';
import { addFilter, removeFilter } from '@veltrane/hooks';
import { expect, test } from 'vitest';
import { rewrite } from '../testing';
import { chooseEdited, chooseMedia } from './choose-media';
import type { ImageAttributes } from './schema';
import { getUpdatedLinkTargetSettings, removeNewTabRel } from './link';
import { evalAspectRatio, getImageSizeAttributes } from './size';
import { transforms } from './transforms';

const saved = (html: string, comment = '') =>
	`<!-- vt:image ${comment && `${comment} `}-->\n${html}\n<!-- /vt:image -->`;

test.each([
	['no picture yet', saved('<figure class="vt-block-image"><img alt=""/></figure>')],
	[
		'a picture with all that it can have',
		saved(
			'<figure class="vt-block-image alignright size-large is-resized has-custom-border is-style-rounded" id="top"><a class="zoom" href="https://example.org/a.jpg" target="_blank" rel="noreferrer noopener"><img src="https://example.org/a-300x200.jpg" alt="A &quot;dog&quot;" class="has-border-color has-vivid-red-border-color vt-image-42" style="border-width:2px;border-radius:8px;box-shadow:var(--vt--preset--shadow--deep);aspect-ratio:3/2;object-fit:cover;width:300px;height:auto" title="Rex"/></a><figcaption class="vt-element-caption">Rex, <strong>asleep</strong></figcaption></figure>',
			'{"lightbox":{"enabled":true},"id":42,"width":"300px","height":"auto","aspectRatio":"3/2","scale":"cover","sizeSlug":"large","linkDestination":"media","align":"right","className":"is-style-rounded","style":{"border":{"width":"2px","radius":"8px"},"shadow":"var:preset|shadow|deep","color":{"duotone":["#000","#fff"]}},"borderColor":"vivid-red"}',
		),
	],
	[
		'a width alone',
		saved(
			'<figure class="vt-block-image is-resized"><img src="a.jpg" alt="" style="width:50%"/></figure>',
			'{"width":"50%"}',
		),
	],
])('writes %s as it was read', (_name, post) => {
	expect(rewrite(post)).toBe(post);
});

test('pictures that look alike are each read as a document would read them', () => {
	const random = createRandom(1);
	const pick = <T>(...choices: T[]) => random.pick(choices);
	const ends = ['', '', '', ' ', '<hr>', '</figcaption>', '<figcaption>2</figcaption>'];
	const post = Array.from({ length: 1000 }, () => {
		const src = pick(
			...['a.jpg', 'b.jpg', '', ' c.jpg', '~url~', 'a" title="b'],
			...['?b&amp;c', '?b&amp;c&amp;d', '?b&c', '?b&lt;c', '?b&amp;lt;c', '?b&amp;amp;c'],
		);
		const alt = pick('', 'Sea', 'a &lt; b', '~alt~', 'a\u00a0b', 'a" class="b');
		const image = `<img src="${src}" alt="${alt}" class="vt-image-${pick(1, 1, 2, 12)}"/>`;
		const text = pick(
			'Sea',
			'<em>S</em>ea',
			'<b></b>',
			' ',
			'<br>',
			'&nbsp;',
			'<b>a',
			'~url~',
			'a&b',
		);
		const href = pick('a.jpg', 'b.jpg', '');
		const linked = random.chance(0.7) ? image : `<a href="${href}">${image}</a>`;
		const caption = random.chance(0.5)
			? `<figcaption class="vt-element-caption">${text}</figcaption>`
			: '';
		return saved(
			`<figure class="vt-block-image">${linked}${caption}</figure>${random.pick(ends)}`,
			pick('{"id":1}', '{"id":1}', '{"id":2}', '{"id":"1"}', '{"id":12,"own":"x"}', '{"id":0}'),
		);
	}).join('');
	const read = () =>
		JSON.stringify(parse(post), (key, value: unknown) => (key === 'clientId' ? undefined : value));
	const known = read();
	addFilter('blocks.getBlockAttributes', 'test', (attributes) => attributes);
	expect(known).toBe(read());
	removeFilter('blocks.getBlockAttributes', 'test');
});

const IMG = 'src="a.jpg" alt="A"';

test.each([
	[
		'an enlargeable picture, valid as it is',
		saved(
			`<figure class="vt-block-image is-resized"><img ${IMG} style="width:300px"/></figure>`,
			'{"width":"300px","behaviors":{"lightbox":{"enabled":true}}}',
		),
		saved(
			`<figure class="vt-block-image is-resized"><img ${IMG} style="width:300px"/></figure>`,
			'{"lightbox":{"enabled":true},"width":"300px"}',
		),
	],
	[
		'sides in the style and beside it',
		saved(
			`<figure class="vt-block-image alignleft size-full is-resized"><img ${IMG} class="vt-image-7" style="aspect-ratio:1;width:300px" width="300"/></figure>`,
			'{"align":"left","id":7,"width":300,"aspectRatio":"1","sizeSlug":"full"}',
		),
		saved(
			`<figure class="vt-block-image alignleft size-full is-resized"><img ${IMG} class="vt-image-7" style="aspect-ratio:1;width:300px"/></figure>`,
			'{"id":7,"width":"300px","aspectRatio":"1","sizeSlug":"full","align":"left"}',
		),
	],
	[
		'sides beside the style, and a border',
		saved(
			`<figure class="vt-block-image is-resized has-custom-border"><img ${IMG} style="border-radius:4px" width="300" height="200"/></figure>`,
			'{"width":300,"height":200,"style":{"border":{"radius":"4px"}}}',
		),
		saved(
			`<figure class="vt-block-image is-resized has-custom-border"><img ${IMG} style="border-radius:4px;width:300px;height:200px"/></figure>`,
			'{"width":"300px","height":"200px","style":{"border":{"radius":"4px"}}}',
		),
	],
	[
		'a caption without a class',
		saved(
			`<figure class="vt-block-image size-large"><a href="#"><img ${IMG} class="vt-image-7"/></a><figcaption>Hi <em>you</em></figcaption></figure>`,
			'{"id":7,"sizeSlug":"large","linkDestination":"custom"}',
		),
		saved(
			`<figure class="vt-block-image size-large"><a href="#"><img ${IMG} class="vt-image-7"/></a><figcaption class="vt-element-caption">Hi <em>you</em></figcaption></figure>`,
			'{"id":7,"sizeSlug":"large","linkDestination":"custom"}',
		),
	],
	[
		'a wrapper round what stands aside',
		saved(
			`<div class="vt-block-image" id="x"><figure class="aligncenter size-large"><img ${IMG}/></figure></div>`,
			'{"align":"center","sizeSlug":"large"}',
		),
		saved(
			`<figure class="vt-block-image aligncenter size-large" id="x"><img ${IMG}/></figure>`,
			'{"sizeSlug":"large","align":"center"}',
		),
	],
	[
		'a link within a resized figure',
		saved(
			`<figure class="vt-block-image alignright is-resized"><a href="#"><img ${IMG} class="vt-image-7" width="300" height="200"/></a><figcaption>Hi <em>you</em></figcaption></figure>`,
			'{"id":7,"align":"right","width":300,"height":200,"linkDestination":"custom"}',
		),
		saved(
			`<figure class="vt-block-image alignright is-resized"><a href="#"><img ${IMG} class="vt-image-7" style="width:300px;height:200px"/></a><figcaption class="vt-element-caption">Hi <em>you</em></figcaption></figure>`,
			'{"id":7,"width":"300px","height":"200px","linkDestination":"custom","align":"right"}',
		),
	],
	[
		'a width on the figure',
		saved(
			`<figure class="vt-block-image alignleft" style="width:300px"><img ${IMG} width="300"/></figure>`,
			'{"align":"left","width":300}',
		),
		saved(
			`<figure class="vt-block-image alignleft is-resized"><img ${IMG} style="width:300px"/></figure>`,
			'{"width":"300px","align":"left"}',
		),
	],
	[
		'half the page for what stands aside',
		saved(
			`<figure class="vt-block-image alignleft" style="max-width:50%"><img ${IMG}/></figure>`,
			'{"align":"left"}',
		),
		saved(`<figure class="vt-block-image alignleft"><img ${IMG}/></figure>`, '{"align":"left"}'),
	],
])('brings %s up to date', (_name, earlier, current) => {
	expect(rewrite(earlier)).toBe(current);
	expect(rewrite(current)).toBe(current);
});

const onlyBlock = (html: string): Block => {
	const blocks = rawHandler({ HTML: html }) as Block[];
	expect(blocks).toHaveLength(1);
	return blocks[0]!;
};

test('reads pictures that were made elsewhere', () => {
	expect(
		onlyBlock(
			'<figure class="alignright" id="x"><a href="#a" class="zoom"><img class="vt-image-12" src="a.jpg" alt="A"></a><figcaption>Hi</figcaption></figure>',
		),
	).toMatchObject({
		name: 'core/image',
		attributes: {
			align: 'right',
			anchor: 'x',
			href: '#a',
			id: 12,
			linkClass: 'zoom',
			linkDestination: 'custom',
			url: 'a.jpg',
		},
	});
	const plain = onlyBlock('<figure class="alignnone"><img src="a.jpg"></figure>').attributes;
	expect(plain.align).toBeUndefined();
	expect(plain.linkDestination).toBeUndefined();
	expect(plain.className).toBeUndefined();
});

test('makes a picture of a caption in classic content, and leaves two in one paragraph as they are', () => {
	const write = (text: string, options = '') =>
		`[caption id="attachment_7" align="alignright" width="300"${options}]<a href="#a"><img class="size-medium vt-image-7" src="a.jpg" width="300"></a>${text}[/caption]`;
	const older = ' caption="Hi &quot;<em>you</em>&quot; [2]"';
	const behind = `${older} class="wide"`;
	for (const captioned of [write(' Hi "<em>you</em>" [2]'), write('', older), write('', behind)]) {
		expect(serialize(onlyBlock(`<p>${captioned}</p>`))).toContain(
			'<figure class="vt-block-image alignright"><a href="#a"><img src="a.jpg" alt="" class="vt-image-7"/></a><figcaption class="vt-element-caption">Hi "<em>you</em>" [2]</figcaption></figure>',
		);
	}
	expect(onlyBlock(`<p>${write('One')}<br>${write('Two')}</p>`).name).toBe('core/paragraph');
});

test.each([
	['<div>', '</div>'],
	['<div><div><a href="#a">', '</a></div></div>'],
	['<button>', '</button>'],
	['<app-image>', '</app-image>'],
])('keeps the caption and the place of a picture that a page has put into %s', (start, end) => {
	const picture = `${start}<img src="a.jpg">${end}<figcaption>Hi</figcaption>`;
	const { attributes } = onlyBlock(`<figure class="alignright" id="x">${picture}</figure>`);
	expect(attributes).toMatchObject({ align: 'right', anchor: 'x', url: 'a.jpg' });
	expect(String(attributes.caption)).toBe('Hi');
});

test('takes no picture for a film that it stands in for', () => {
	const HTML = '<figure><video src="a.mp4"><img src="a.jpg"></video></figure>';
	expect(serialize(rawHandler({ HTML }))).toContain('a.mp4');
});

test('leaves no empty paragraph behind a picture that stood alone in it', () => {
	expect(onlyBlock('<p><a href="#a"><img src="a.jpg"></a><br></p>').name).toBe('core/image');
	const names = (HTML: string) => rawHandler({ HTML }).map(({ name }) => name);
	expect(names('<p><img src="a.jpg"><!--more--></p><p></p>')).toEqual([
		'core/image',
		'core/more',
		'core/paragraph',
	]);
});

test('reads captions that were written as shortcodes', () => {
	const { attributes } = transforms.from!.find((transform) => transform.type === 'shortcode')!;
	const read = (named: Record<string, string>, content: string) => {
		const entries = Object.entries(attributes as Record<string, { shortcode?: Function }>);
		return Object.fromEntries(
			entries.flatMap(([key, { shortcode }]) =>
				shortcode ? [[key, shortcode({ named }, { shortcode: { content } })]] : [],
			),
		);
	};
	expect(
		read(
			{ id: 'attachment_7', align: 'alignright' },
			'<a href="#a" class="zoom"><img src="a.jpg"></a> Hi <em>you</em>',
		),
	).toEqual({
		align: 'right',
		caption: 'Hi <em>you</em>',
		href: '#a',
		id: 7,
		linkClass: 'zoom',
		rel: undefined,
	});
	expect(read({}, '<img src="a.jpg"> Hi')).toMatchObject({ align: 'none', caption: 'Hi' });
	expect(read({}, ' No picture ').caption).toBe('No picture');
});

test('is named by what it says', () => {
	const type = getBlockType('core/image')!;
	const picture = { url: 'a.jpg', alt: 'A dog' };
	expect(getLabel(type, {})).toContain('Empty');
	expect(getLabel(type, { ...picture, caption: 'Rex' })).toContain('A dog. Rex');
	expect(getLabel(type, picture)).toMatch(/A dog$/);
	expect(getLabel(type, { url: 'a.jpg', caption: 'Rex' })).toMatch(/Rex$/);
});

test.each([
	[undefined, undefined],
	['noopener noreferrer', undefined],
	['nofollow NoOpener', 'nofollow'],
	['external', 'external'],
	['', ''],
])('takes the words of new tabs out of %j', (rel, expected) => {
	expect(removeNewTabRel(rel)).toBe(expected);
	expect(getUpdatedLinkTargetSettings(1, { rel })).toEqual({
		linkTarget: '_blank',
		rel: expected,
	});
});

test('knows sizes', () => {
	const record = { media_details: { sizes: { large: { source_url: 'l.jpg' } } } };
	expect(getImageSizeAttributes(record, 'large')).toEqual({ url: 'l.jpg', sizeSlug: 'large' });
	expect(getImageSizeAttributes(record, 'medium')).toEqual({});
	expect(['16/9', '4', '0/1', '1/0', 'x'].map(evalAspectRatio)).toEqual([16 / 9, 4, NaN, NaN, NaN]);
});

test.each([
	[{ href: 'https://a.example/b/1.jpg' }, { href: 'https://a.example/2.jpg' }],
	[
		{ href: 'https://a.example/?attachment_id=1', rel: 'attachment vt-att-1' },
		{ href: 'https://a.example/two', linkDestination: 'attachment' },
	],
])(
	'a classic picture that leads to itself still does so when another takes its place: %j',
	(link, expected) => {
		const url = 'https://a.example/b/1-300x200.jpg';
		const block = { id: 1, url, linkDestination: 'custom', ...link } as ImageAttributes;
		const media = { id: 2, url: 'https://a.example/2.jpg', link: 'https://a.example/two' };
		expect(chooseMedia(media, block, 'large')).toMatchObject(expected);
	},
);

test.each([undefined, 'none', 'custom', 'media'])(
	'words stay until another picture has its own, and a link unless it is one to the file: %s',
	(linkDestination) => {
		const written = { alt: 'Dunes', caption: 'Sand', href: 'https://a.example' };
		const block = { id: 1, url: 'a.jpg', ...written, linkDestination } as ImageAttributes;
		const href = linkDestination === 'media' ? 'b.jpg' : written.href;
		const media = { id: 2, url: 'b.jpg' };
		const put = (choose: typeof chooseMedia, others?: object) => ({
			...block,
			...choose({ ...media, ...others }, block, 'large'),
		});
		expect(put(chooseEdited)).toMatchObject({ ...media, ...written, href });
		expect(put(chooseMedia)).toMatchObject({ ...media, alt: undefined, caption: 'Sand', href });
		expect(put(chooseMedia, { caption: 'Sea' })).toMatchObject({ caption: 'Sea' });
	},
);
