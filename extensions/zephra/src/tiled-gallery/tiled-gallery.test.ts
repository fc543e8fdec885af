import {
	type Block,
	createBlock,
	getBlockContent,
	serialize,
	switchToBlockType,
} from '@veltrane/blocks';
import { addAction } from '@veltrane/hooks';
import { expect, it } from 'vitest';
import { addZephraHooks } from '../set-up';
import { offerTiledGallery } from '../offer-tiled-gallery';
import { mount, readValid } from '../testing';
import { followNested } from './follow-nested';
import type { TiledGalleryAttributes } from './schema';

addZephraHooks();
offerTiledGallery(addAction);
mount();

const NAME = 'zephra/tiled-gallery';
const AMP = ' data-amp-layout="responsive"';
const urlOf = (id: number) => `https://my.files.veltranet.example/${id}.jpg`;

const img = (id: number, more = AMP) =>
	`<img alt="" data-height="200" data-id="${id}" data-link="/p/${id}" data-url="${urlOf(id)}" data-width="300" src="${urlOf(id)}"${more}/>`;
const column = (content: string, width?: string, filter = '') =>
	`<div class="tiled-gallery__col"${width ? ` style="flex-basis:${width}%"` : ''}><figure class="tiled-gallery__item${filter}">${content}</figure></div>`;
const markup = (...columns: string[]) =>
	`<div class="vt-block-zephra-tiled-gallery aligncenter is-style-rectangular"><div class="tiled-gallery__gallery"><div class="tiled-gallery__row">${columns.join('')}</div></div></div>`;
const post = (attributes: object, html: string) =>
	`<!-- vt:${NAME} ${JSON.stringify(attributes)} -->\n${html}\n<!-- /vt:${NAME} -->`;

const pair = (one?: string, other?: string, more?: string) =>
	markup(column(img(1, more), one), column(img(2, more), other));
const EVEN = pair('50.00000', '50.00000');
const MEASURED = post({ columnWidths: [['49.5', '50.5']] }, pair('49.5', '50.5'));
const linked = (id: number) => column(`<a href="/p/${id}">${img(id)}</a>`, '50.00000');

it.each([
	['widths from a page', MEASURED, pair('49.5', '50.5')],
	['pixels from a phone', post({ columnWidths: [[187, 187]] }, EVEN), EVEN],
	['links', post({ linkTo: 'attachment' }, markup(linked(1), linked(2))), EVEN],
	[
		'long widths',
		post({ columnWidths: [[100 / 3, 200 / 3]] }, pair('33.333333333333', '66.666666666667', '')),
		pair('33.33333', '66.66667'),
	],
	[
		'a filter',
		post(
			{ imageFilter: 'x' },
			markup(...[1, 2].map((id) => column(img(id, ''), '', ' filter__x'))),
		),
		EVEN,
	],
	['labels in any language', post({ ids: [] }, pair('', '', ' aria-label="Bild"')), EVEN],
	['no widths yet', post({}, pair()), EVEN],
])('reads a gallery with %s', (_, stored, written) => {
	const gallery = readValid(stored);
	expect(getBlockContent({ ...gallery, originalContent: '' })).toBe(written);
	expect(gallery.attributes.imageCrop).toBe(true);
});

it('saves new pictures in every style', () => {
	const nested = ['file:///1', 'blob:2', '/3'].map((url) => createBlock('core/image', { url }));
	const save = (attributes: object) => getBlockContent(createBlock(NAME, attributes, nested));
	expect(getBlockContent(createBlock(NAME))).toBe('');
	expect(save({}).match(/[\d.]+%|src="[^"]*"/g)).toEqual([
		'66.73360%',
		'src="file:///1"',
		'33.26640%',
		'src="/3"',
	]);
	const squares = save({ className: 'is-style-square', roundedCorners: 25, columns: 2 });
	expect(squares.match(/(corners|columns)-\d+|%/g)).toEqual([
		'corners-20',
		'columns-1',
		'columns-2',
	]);
	expect(save({ className: 'is-style-circle', roundedCorners: 5 })).not.toContain('corners');
});

it('shows a stored gallery without changing it, and lets removed pictures stay away', () => {
	const follow = (block: Block, innerBlocks = block.innerBlocks): Block => {
		const next = followNested(block.attributes as TiledGalleryAttributes, innerBlocks);
		const attributes = { ...block.attributes, ...next?.attributes };
		return { ...block, attributes, innerBlocks: next?.innerBlocks ?? innerBlocks };
	};
	const stored = readValid(MEASURED);
	const shown = follow(stored);
	expect(shown.innerBlocks.map(({ attributes }) => attributes.id)).toEqual([1, 2]);
	expect(getBlockContent(shown)).toBe(pair('49.5', '50.5'));
	expect(
		followNested(shown.attributes as TiledGalleryAttributes, shown.innerBlocks),
	).toBeUndefined();

	const cancelled = follow(shown, [createBlock('core/image'), shown.innerBlocks[1]!]);
	const one = follow(shown, shown.innerBlocks.slice(1));
	expect(getBlockContent(cancelled)).toBe(getBlockContent(one));
	expect(getBlockContent(follow(cancelled, cancelled.innerBlocks.slice(0, 1)))).toBe('');
	expect(one.attributes).toMatchObject({ ids: [2], columnWidths: [['100.00000']] });
	expect(getBlockContent(one)).toBe(markup(column(img(2), '100.00000')));
	expect(getBlockContent(follow(follow(one, [])))).toBe('');
	// The gallery as it was stored gets its nested blocks again, as after all changes were undone.
	expect(follow(stored).innerBlocks).toHaveLength(2);
});

const PICTURES = [
	{ id: 1, url: '/1', alt: 'A', caption: 'The <em>sea</em>' },
	{ url: '/2' },
	{ id: 3, url: '/3', caption: 'Sky' },
];
const imageBlocks = () => PICTURES.map((each) => createBlock('core/image', each));
const galleryOf = (attributes: object, nested?: Block[]) =>
	createBlock<string>('core/gallery', { ...attributes, caption: 'All' }, nested);

it.each([
	['images', imageBlocks, []],
	[
		'a gallery of blocks',
		() => galleryOf({}, [createBlock('core/paragraph', { content: 'More' }), ...imageBlocks()]),
		['More', 'All'],
	],
	['a gallery with a list', () => galleryOf({ images: PICTURES }), ['All']],
])('is made of %s with all pictures and captions, and gives the pictures back', (_, make, more) => {
	const [made, ...captions] = switchToBlockType(make(), NAME)!;
	expect(made!.attributes.ids).toEqual([1, undefined, 3]);
	expect(captions.map(getBlockContent)).toEqual(
		['The <em>sea</em>', 'Sky', ...more].map((text) => `<p>${text}</p>`),
	);
	const gallery = readValid(serialize(made!));
	const images = switchToBlockType(gallery, 'core/image')!;
	const again = switchToBlockType(switchToBlockType(gallery, 'core/gallery')!, 'core/image')!;
	for (const blocks of [images, again]) {
		expect(blocks.map(({ attributes: { id, url, alt } }) => [id, url, alt].join())).toEqual([
			'1,/1,A',
			',/2,',
			'3,/3,',
		]);
	}
});
