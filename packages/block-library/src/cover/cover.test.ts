import { type Block, createBlock, parse, serialize, switchToBlockType } from '@veltrane/blocks';
import { describe, expect, test } from 'vitest';
import { rewrite } from '../testing';
import { attributesFromMedia } from './shared';
import { transforms } from './transforms';

const saved = (comment: object, html: string, name = 'cover') =>
	`<!-- vt:${name} ${JSON.stringify(comment)} -->\n${html}\n<!-- /vt:${name} -->`;
const INNER =
	'<div class="vt-block-cover__inner-container"><!-- vt:paragraph -->\n<p>Hi</p>\n<!-- /vt:paragraph --></div>';
const root = (attributes: string, content: string) => `<div ${attributes}>${content}${INNER}</div>`;
const overlay = (classes: string, style = '') =>
	`<span aria-hidden="true" class="vt-block-cover__background ${classes}"${style && ` style="${style}"`}></span>`;
const HALF = overlay('has-background-dim');
const RED = overlay('has-red-background-color has-background-dim-100 has-background-dim');
const PLAIN = 'class="vt-block-cover"';
const url = 'a.jpg';
const focalPoint = { x: 0.333, y: 0.666 };
const img = (alt: string) =>
	`<img class="vt-block-cover__image-background" alt="${alt}" src="a.jpg" data-object-fit="cover"/>`;
const fixed = (description: string) =>
	root(
		'class="vt-block-cover has-parallax"',
		`${HALF}<div ${description}class="vt-block-cover__image-background has-parallax" style="background-position:50% 50%;background-image:url(a.jpg)"></div>`,
	);
const VIDEO =
	'<video class="vt-block-cover__video-background intrinsic-ignore" autoplay muted loop playsinline src="a.mp4" data-object-fit="cover"></video>';

test.each([
	[
		'a picture with a focal point',
		saved(
			{ url, id: 7, alt: 'Sea', dimRatio: 45, focalPoint, minHeight: 40, minHeightUnit: 'vh' },
			root(
				'class="vt-block-cover" style="min-height:40vh"',
				`${overlay('has-background-dim-50 has-background-dim')}<img class="vt-block-cover__image-background vt-image-7" alt="Sea" src="a.jpg" style="object-position:33% 67%" data-object-fit="cover" data-object-position="33% 67%"/>`,
			),
		),
	],
	[
		'a fixed picture',
		saved(
			{ url, alt: 'Sea', hasParallax: true, dimRatio: 50 },
			fixed('role="img" aria-label="Sea" '),
		),
	],
	['one without a description', saved({ url, hasParallax: true, dimRatio: 50 }, fixed(''))],
	['the featured picture', saved({ url, useFeaturedImage: true, dimRatio: 50 }, root(PLAIN, HALF))],
	[
		'a video under a gradient',
		saved(
			{ url: 'a.mp4', dimRatio: 50, backgroundType: 'video', gradient: 'dusk' },
			root(
				PLAIN,
				overlay(
					'has-background-dim vt-block-cover__gradient-background has-background-gradient has-dusk-gradient-background',
				) + VIDEO,
			),
		),
	],
	[
		'a light header with its text in a corner',
		saved(
			{
				dimRatio: 0,
				customOverlayColor: '#eee',
				isUserOverlayColor: false,
				minHeight: 300,
				contentPosition: 'top left',
				isDark: false,
				tagName: 'header',
			},
			`<header class="vt-block-cover is-light has-custom-content-position is-position-top-left" style="min-height:300px">${overlay('has-background-dim-0 has-background-dim', 'background-color:#eee')}${INNER}</header>`,
		),
	],
])('writes %s as it was read', (_name, post) => {
	expect(rewrite(post)).toBe(post);
});

test('covers that look alike keep what only their comments say', () => {
	const video = { url: 'a.mp4', id: 1, dimRatio: 50, backgroundType: 'video' };
	const featured = { url, useFeaturedImage: true, dimRatio: 50 };
	const post = [
		...[1, 2, 3].map((id) => saved({ ...video, id }, root(PLAIN, HALF + VIDEO))),
		...['a.jpg', 'b.jpg'].map((own) => saved({ ...featured, url: own }, root(PLAIN, HALF))),
	].join('\n\n');
	expect(rewrite(post)).toBe(post);
});

describe('earlier versions', () => {
	const PAINTED = 'style="background-image:url(a.jpg)"';
	const DRAWING = 'data:image/svg+xml,%3Csvg/%3E';
	const DIMMED = 'class="vt-block-cover has-background-dim"';
	const locked = { alt: 'Sea', templateLock: 'contentOnly', allowedBlocks: ['core/paragraph'] };
	const title = (align: string) => ({
		innerBlocks: [{ attributes: { align, fontSize: 'large', content: expect.anything() } }],
	});
	const placed = (position: string) =>
		root(`${DIMMED} style="background-image:url(a.jpg);background-position:${position}"`, '');

	test.each<[string, string, object, object?]>([
		[
			'1: a role without a description',
			saved({ url, hasParallax: true, dimRatio: 50 }, fixed('role="img" ')),
			{ hasParallax: true },
		],
		[
			'1: a description in the markup alone',
			saved({ url, overlayColor: 'red' }, root(PLAIN, RED + img('Sea'))),
			{ alt: 'Sea', isUserOverlayColor: true },
		],
		[
			'2: a colour from whoever',
			saved(
				{ url: 'a.mp4', backgroundType: 'video', overlayColor: 'red', ...locked },
				root(PLAIN, RED + VIDEO),
			),
			{ ...locked, isUserOverlayColor: true },
		],
		[
			'3: no featured picture',
			saved({ url, dimRatio: 50, useFeaturedImage: true }, root(PLAIN, HALF + img(''))),
			{ url },
		],
		[
			'4: a picture on the root',
			saved(
				{ url, dimRatio: 50, isRepeated: true },
				root(`class="vt-block-cover is-repeated" ${PAINTED}`, HALF),
			),
			{ isRepeated: true },
		],
		[
			'4: a drawing that is written out in its address',
			saved(
				{ url: DRAWING, dimRatio: 50, isRepeated: true },
				root(`class="vt-block-cover is-repeated" style="background-image:url(${DRAWING})"`, HALF),
			),
			{ url: DRAWING },
		],
		[
			'5: a unit without a height',
			saved(
				{ dimRatio: 50, minHeightUnit: 'vh' },
				root(`${PLAIN} style="min-height:undefinedvh"`, HALF),
			),
			{ minHeightUnit: 'vh' },
		],
		[
			'6: the first overlay',
			saved(
				{ gradient: 'dusk', isDark: false },
				root(
					'class="vt-block-cover is-light"',
					'<span aria-hidden="true" class="has-background-dim-100 vt-block-cover__gradient-background has-dusk-gradient-background has-background-dim has-background-gradient has-dusk-gradient-background"></span>',
				),
			),
			{ gradient: 'dusk', isDark: false },
		],
		[
			'7: no overlay',
			saved(
				{ url, dimRatio: 0, align: 'full' },
				root('class="vt-block-cover alignfull"', img('Sea')),
			),
			{ alt: 'Sea', dimRatio: 0, align: 'full' },
		],
		[
			'7: a colour alone',
			saved({ customOverlayColor: '#123' }, root(`${DIMMED} style="background-color:#123"`, '')),
			{ dimRatio: 100 },
		],
		[
			'8: no element for the picture',
			saved(
				{ url, focalPoint, gradient: 'dusk' },
				root(
					'class="vt-block-cover has-background-dim has-background-gradient" style="background-image:url(a.jpg);background-position:33% 67%"',
					'<span aria-hidden="true" class="vt-block-cover__gradient-background has-dusk-gradient-background"></span>',
				),
			),
			{ focalPoint, dimRatio: 50 },
		],
		[
			'9: a video that took the whole screen',
			saved(
				{ url: 'a.mp4', backgroundType: 'video', minHeight: 200, focalPoint },
				root(
					`${DIMMED} style="background-position:33% 67%;min-height:200px"`,
					'<video class="vt-block-cover__video-background" autoplay muted loop src="a.mp4"></video>',
				),
			),
			{ minHeight: 200 },
		],
		[
			'10: an exact focal point',
			saved({ url, focalPoint }, placed('33.300000000000004% 66.60000000000001%')),
			{ focalPoint },
		],
		[
			'11: a title',
			saved(
				{ url, contentAlign: 'left', align: 'wide' },
				`<div class="vt-block-cover alignwide has-background-dim has-left-content" ${PAINTED}><p class="vt-block-cover-text">Hi</p></div>`,
			),
			{ align: 'wide' },
			title('left'),
		],
		[
			'12: another name',
			saved(
				{ url, dimRatio: 30, align: 'full' },
				`<div class="vt-block-cover-image has-background-dim-30 has-background-dim alignfull" ${PAINTED}><p class="vt-block-cover-image-text">Hi</p></div>`,
				'cover-image',
			),
			{ dimRatio: 30 },
			title('center'),
		],
		[
			'13: a section',
			saved(
				{ align: 'full' },
				'<section class="vt-block-cover-image has-background-dim alignfull"><h2>Hi</h2></section>',
				'cover-image',
			),
			{ dimRatio: 100, align: 'full' },
			title('center'),
		],
	])('%s', (_name, post, attributes, rest) => {
		const [block] = parse(post);
		expect(block).toMatchObject({
			isValid: true,
			attributes: { tagName: 'div', isDark: true, ...attributes },
			...rest,
		});
		expect(block!.attributes.className).toBeUndefined();
		const written = rewrite(post);
		expect(written).not.toBe(post);
		expect(written).toContain('>Hi</p>');
		expect(rewrite(written)).toBe(written);
	});
});

test.each([
	[undefined, {}],
	[{ url, type: 'audio' }, undefined],
	[
		{ url, id: 3, alt: 'Sea', type: 'image' },
		{ url, id: 3, alt: 'Sea', backgroundType: 'image' },
	],
	[
		{ url, media_type: 'file', type: 'image' },
		{ url, backgroundType: 'video' },
	],
])('takes %j as its background', (media, expected) => {
	expect(attributesFromMedia(media)).toEqual(expected);
});

describe('transforms', () => {
	test('a picture with its caption becomes a cover with a title, and a picture again', () => {
		const picture = { url, id: 3, alt: 'Sea', align: 'wide' };
		const image = createBlock('core/image', { ...picture, caption: 'Hi' });
		const [cover] = switchToBlockType(image, 'core/cover')!;
		expect(cover!.attributes).toMatchObject({ ...picture, dimRatio: 50 });
		expect(serialize(cover!.innerBlocks)).toContain('>Hi</p>');
		expect(switchToBlockType(cover!, 'core/image')![0]!.attributes).toMatchObject(picture);
	});

	test('a video becomes a cover, and a video again', () => {
		const video = { src: 'a.mp4', id: 3, align: 'wide' };
		const [cover] = switchToBlockType(createBlock('core/video', video), 'core/cover')!;
		expect(serialize(cover!)).toContain(VIDEO);
		expect(switchToBlockType(cover!, 'core/video')![0]!.attributes).toMatchObject(video);
	});

	test.each([{ url, backgroundType: 'video' }, { gradient: 'dusk' }])(
		'%j is no picture',
		(attributes) => {
			expect(switchToBlockType(createBlock('core/cover', attributes), 'core/image')).toBeNull();
		},
	);

	const text = () => createBlock('core/paragraph', { content: 'Hi' });

	test('a group gives its background to the overlay of a cover around it, and gets it back', () => {
		const spacing = { padding: '1em' };
		const style = { color: { background: '#123', text: '#fff' }, spacing };
		const group = createBlock('core/group', { style, align: 'wide' }, [text()]);
		const cover = convert('from', group);
		expect(cover.attributes).toMatchObject({ customOverlayColor: '#123', dimRatio: 100 });
		expect(cover.innerBlocks[0]!.attributes.style).toEqual({ color: { text: '#fff' }, spacing });
		expect(serialize(convert('to', cover))).toBe(serialize(group));
	});

	test('a cover of a colour becomes a group of it, and a group of just a cover that cover', () => {
		const cover = createBlock('core/cover', { overlayColor: 'red', minHeight: 80 }, [text()]);
		expect(serialize(convert('to', cover))).toBe(
			serialize(createBlock('core/group', { backgroundColor: 'red' }, [text()])),
		);
		const group = createBlock('core/group', {}, [cover]);
		expect(serialize(convert('from', group))).toBe(serialize(cover));
	});
});

/** Transforms a cover from or to a group. The phone doesn't offer these two transforms. */
const convert = (direction: 'from' | 'to', { attributes, innerBlocks }: Block): Block =>
	transforms[direction]!.find(({ blocks }) => blocks![0] === 'core/group')!.transform!(
		attributes,
		innerBlocks,
	);

test('covers that look alike are each held against their own markup', () => {
	const write = (attributes: object) => serialize(createBlock('core/cover', attributes));
	const [first, second] = [write({ url, id: 1 }), write({ url: 'b.jpg', id: 2 })];
	const own = { url, customOverlayColor: '#123', isUserOverlayColor: true };
	const third = write({ ...own, alt: 'Sea', focalPoint: { x: 0.25, y: 0.5 }, minHeight: 300 });
	const covers = parse(
		[
			first,
			second,
			write({ url: 'c.jpg?a&b', id: 3, anchor: 'top', alt: '~url~' }),
			write({ url, dimRatio: 20 }),
			write({ ...own, alt: 'Land', focalPoint: { x: 0, y: 1 }, minHeight: 50 }),
			third,
			third.replace('position="25% 50%"', 'position="0% 100%"'),
			third.replace('height:300px', 'height:50px'),
			third.replace('color:#123', 'color:#456'),
			// `~url~` is also the sample that marks the position of `url` in the template of a cover's
			// markup. As a gradient, it must not be taken for this mark.
			write({ url, customGradient: '~url~' }).replace('background:~url~', `background:${url}`),
			second.replace('src="b.jpg"', 'src="a.jpg"'),
			second.replace('vt-image-2', 'vt-image-22'),
			second.replace('</div></div>', '</div></div><hr>'),
		].join(''),
	);
	expect(covers.map(({ isValid }) => isValid)).toEqual([
		...Array(6).fill(true),
		...Array(7).fill(false),
	]);
	expect(covers.slice(1, 4).map(({ attributes }) => attributes)).toMatchObject([
		{ url: 'b.jpg', id: 2, dimRatio: 100 },
		{ anchor: 'top', alt: '~url~' },
		{ dimRatio: 20, alt: '' },
	]);
	expect(covers[3]!.attributes).not.toHaveProperty('anchor');

	// If the alternative text in the markup differs from the one in the comment, an earlier version of the
	// block reads it from the markup.
	const reworded = parse(
		third +
			third.replace('alt="Sea"', 'alt="Land"') +
			third.replace('"alt":"Sea"', '"alt":"\\" x=\\""').replace('alt="Sea"', 'alt="" x=""'),
	);
	expect(reworded.map(({ attributes }) => attributes.alt)).toEqual(['Sea', 'Land', '']);
});
