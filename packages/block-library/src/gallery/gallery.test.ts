import { store } from '@veltrane/block-editor/store';
import { createBlockActions } from '@veltrane/block-editor/testing';
import {
	type Block,
	changeAttributes,
	createBlock,
	parse,
	serialize,
	switchToBlockType,
} from '@veltrane/blocks';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { LISTED_LINKS, NESTED_LINKS, getUsualLink, migrateToNestedImages } from './pictures';
import { rewrite } from '../testing';

const setGeneration = (isNested: boolean) =>
	vi.stubGlobal('vt', { galleryBlockV2Enabled: isNested });
afterEach(() => vi.unstubAllGlobals());

const gallery = (html: string, comment: string) =>
	`<!-- vt:gallery ${comment} -->\n${html}\n<!-- /vt:gallery -->`;
const caption = (className: string) =>
	`<figcaption${className && ` class="${className}"`}>Hi</figcaption>`;
const ROOT = 'class="vt-block-gallery columns-1 is-cropped"';
const PICTURE = '<a href="a.jpg"><img src="a.jpg" alt="A" data-id="7" class="vt-image-7"/></a>';
const item = (className: string) =>
	`<li class="blocks-gallery-item"><figure>${PICTURE}${caption(className)}</figure></li>`;
const figure = (className: string) =>
	`<figure ${ROOT}><ul class="blocks-gallery-grid">${item(className)}</ul></figure>`;
const PLAIN = 'blocks-gallery-item__caption';
const LISTED = gallery(figure(`${PLAIN} vt-element-caption`), '{"ids":[7],"linkTo":"file"}');

describe.each([
	['the list of today', LISTED],
	['captions without the class of themes', gallery(figure(PLAIN), '{"ids":[7],"linkTo":"file"}')],
	['other names of links', gallery(figure(PLAIN), '{"ids":[7],"linkTo":"media"}')],
	['ids as texts', gallery(figure(PLAIN), '{"ids":["7"],"linkTo":"media"}')],
	['a bare list', gallery(`<ul ${ROOT}>${item('')}</ul>`, '{"ids":[7],"linkTo":"media"}')],
	[
		'ids in no list',
		gallery(`<ul ${ROOT}>${item('')}</ul>`, '{"images":[{"id":"7"}],"linkTo":"media"}'),
	],
	[
		'a row of figures',
		gallery(
			`<div class="vt-block-gallery columns-1 alignnone is-cropped"><figure class="blocks-gallery-image">${PICTURE.replace(' class="vt-image-7"', '')}</figure></div>`,
			'{"linkTo":"media"}',
		),
	],
])('a gallery with %s', (name, post) => {
	const text = name === 'a row of figures' ? '' : 'Hi';

	test('becomes one of image blocks with their links', () => {
		const written = rewrite(post);
		const [{ attributes, innerBlocks }] = parse(written) as [Block];
		expect(attributes).toMatchObject({ images: [], ids: [], linkTo: 'media' });
		expect(innerBlocks).toMatchObject([
			{ attributes: { id: 7, url: 'a.jpg', alt: 'A', href: 'a.jpg', linkDestination: 'media' } },
		]);
		expect(String(innerBlocks[0]!.attributes.caption)).toBe(text);
		expect(rewrite(written)).toBe(written);
	});

	test('keeps its list and its links for a host of the first generation', () => {
		setGeneration(false);
		const written = rewrite(post);
		expect(written).toContain(text ? LISTED : `<figure>${PICTURE}`);
		expect(rewrite(written)).toBe(written);
	});
});

test.each([
	['an earlier form', '{"linkTo":"post"}', true],
	['a list', '{}', false],
])('what %s only says of a picture becomes no link that runs', (_, comment, isNested) => {
	setGeneration(isNested);
	const html = `<ul ${ROOT}><li class="blocks-gallery-item"><figure><img src="a.jpg" alt="How &lt;script> runs" data-link="javascript:ran()"/></figure></li></ul>`;
	const [block] = parse(gallery(html, comment)) as [Block];
	const attributes = changeAttributes(block, { linkTo: 'post' });
	const saved = serialize({ ...block, attributes });
	expect(saved).toContain('<img src="a.jpg" alt="How &lt;script&gt; runs"');
	expect(saved).not.toContain('href');
});

test.each([true, false])('image blocks stay in their gallery when the host says %s', (isNested) => {
	setGeneration(isNested);
	const nested = (className: string) =>
		gallery(
			`<figure class="vt-block-gallery alignwide has-nested-images columns-2"><!-- vt:image -->\n<figure class="vt-block-image"><img src="a.jpg" alt=""/></figure>\n<!-- /vt:image -->${caption(className)}</figure>`,
			'{"columns":2,"imageCrop":false,"align":"wide"}',
		);
	const current = nested('blocks-gallery-caption vt-element-caption');
	expect(rewrite(current)).toBe(current);
	expect(rewrite(nested('blocks-gallery-caption'))).toBe(current);
});

test.each([true, false])(
	'pictures become a gallery and come back when the host says %s',
	(isNested) => {
		setGeneration(isNested);
		const pictures = [{ id: 7, url: 'a.jpg', caption: 'Hi' }, { url: 'b.jpg' }].map((picture) =>
			createBlock('core/image', { ...picture, sizeSlug: 'medium' }),
		);
		const [made] = switchToBlockType(
			[...pictures, createBlock('core/image', { sizeSlug: 'medium' })],
			'core/gallery',
		)!;
		expect(made!.innerBlocks).toHaveLength(isNested ? 2 : 0);
		expect(serialize(switchToBlockType(made!, 'core/image')!)).toBe(serialize(pictures));
	},
);

test('a gallery of no columns gets as many as it needs', () => {
	expect(migrateToNestedImages({ columns: 0 })[0].columns).toBeUndefined();
});

test.each([
	['post', 'attachment', 'post'],
	['file', 'media', 'file'],
	[undefined, 'none', 'none'],
])('pictures of a site that links them to "%s" usually lead to "%s"', (link, nested, listed) => {
	vi.stubGlobal('vt', { media: { view: { settings: { defaultProps: { link } } } } });
	expect([NESTED_LINKS, LISTED_LINKS].map(getUsualLink)).toEqual([nested, listed]);
});

test('Delete at the end of the text before a gallery without pictures takes no caption', () => {
	const { dispatch, ...registry } = createRegistry([store], defaultRegistry);
	const text = createBlock('core/paragraph', { content: 'One' });
	const pictures = createBlock('core/gallery', { caption: 'Two' }, [createBlock('core/image')]);
	dispatch(store).resetBlocks([text, pictures]);
	createBlockActions({ dispatch, ...registry }, text.clientId).onMerge(true);
	expect(serialize(registry.select(store).getBlocks())).toContain('Two');
});
