import {
	type Block,
	createBlock,
	getPossibleBlockTransformations,
	parse,
	rawHandler,
	serialize,
	switchToBlockType,
} from '@veltrane/blocks';
import { expect, test } from 'vitest';
import { rewrite } from '../testing';

const block =
	(name: string) =>
	(html: string, comment = '') =>
		`<!-- vt:${name} ${comment && `${comment} `}-->\n${html}\n<!-- /vt:${name} -->`;
const [video, audio, file, row] = [
	block('video'),
	block('audio'),
	block('file'),
	block('media-text'),
];

const CAPTION = '<figcaption class="vt-element-caption">A <em>b</em></figcaption>';
const VIDEO = video(
	`<figure class="vt-block-video alignwide"><video autoplay loop muted poster="p.jpg" preload="auto" src="a.mp4" playsinline><track src="a.vtt" kind="captions" srclang="en"/></video>${CAPTION}</figure>`,
	'{"id":3,"tracks":[{"src":"a.vtt","kind":"captions","srcLang":"en"}],"align":"wide"}',
);
const AUDIO = audio(
	`<figure class="vt-block-audio"><audio controls src="a.mp3" loop preload="none"></audio>${CAPTION}</figure>`,
	'{"id":3}',
);
const FILE = file(
	'<div class="vt-block-file"><object class="vt-block-file__embed" data="a.pdf" type="application/pdf" style="width:100%;height:600px" aria-label="Q3"></object><a id="f" href="page" target="_blank" rel="noreferrer noopener">Q3</a><a href="a.pdf" class="vt-block-file__button vt-element-button" download aria-describedby="f">Get</a></div>',
	'{"id":3,"href":"a.pdf","displayPreview":true}',
);
const unclassed = (post: string) =>
	post.replace(/ class="vt-element-caption"| vt-element-button/, '');
const EMBEDDED = FILE.replace('"Q3"', '"Embed of Q3."');
const undescribed = (post: string) => post.replace(/ (id|aria-describedby)="f"/g, '');

const TEXT =
	'<div class="vt-block-media-text__content"><!-- vt:paragraph -->\n<p>A</p>\n<!-- /vt:paragraph --></div>';
const figure = (className = '', position = '') =>
	`<figure class="vt-block-media-text__media"${position && ` style="background-image:url(a.jpg);background-position:${position} 50%"`}><img src="a.jpg" alt=""${className && ` class="${className}"`}/></figure>`;
const SIZED = 'vt-image-4 size-full';
const filled = (children: string) =>
	row(
		`<div class="vt-block-media-text alignfull has-media-on-the-right is-stacked-on-mobile is-image-fill" style="grid-template-columns:auto 40%">${children}</div>`,
		'{"align":"full","mediaPosition":"right","mediaId":4,"mediaType":"image","mediaWidth":40,"imageFill":true,"focalPoint":{"x":0.125,"y":0.5}}',
	);
const FILLED = filled(TEXT + figure(SIZED, '13%'));
const wide = (classes: string, picture: string, comment = '', style = '') =>
	row(
		`<div class="vt-block-media-text alignwide${classes}"${style}>${figure(picture)}${TEXT}</div>`,
		`{${comment}"mediaId":4,"mediaType":"image"}`,
	);
const RED = ['"customBackgroundColor":"red",', ' style="background-color:red"'] as const;
const red = (classes: string, comment: string) =>
	wide(`${classes} has-background`, SIZED, '"align":"wide",', RED[1]).replace(
		'"image"}',
		`"image",${comment}"style":{"color":{"background":"red"}}}`,
	);
const UNSTACKED = red('', '"isStackedOnMobile":false,');

test.each([
	['a video whose caption has no class', unclassed(VIDEO), VIDEO],
	['a sound whose caption has no class', unclassed(AUDIO), AUDIO],
	['a file with a translated preview', EMBEDDED, FILE],
	['a file saved in another language', FILE.replace('"Q3"', '"Einbettung von Q3."'), FILE],
	['a file with a plain button', unclassed(EMBEDDED), FILE],
	['a file that describes nothing', undescribed(unclassed(EMBEDDED)), undescribed(FILE)],
	[
		'a row that was wide by default',
		wide(' is-stacked-on-mobile', SIZED),
		wide(' is-stacked-on-mobile', SIZED, '"align":"wide",'),
	],
	['a row with an exact focal point', filled(TEXT + figure(SIZED, '12.5%')), FILLED],
	['a row with its media first', filled(figure(SIZED, '12.5%') + TEXT), FILLED],
	[
		'a row with a colour of its own',
		wide(' has-background is-stacked-on-mobile', 'vt-image-4', ...RED),
		red(' is-stacked-on-mobile', ''),
	],
	['a row without the class of a background', wide('', 'vt-image-4', ...RED), UNSTACKED],
	['a row whose picture has no class', wide('', '', ...RED), UNSTACKED],
])('%s opens, and stays as it is written then', (_name, earlier, current) => {
	expect(rewrite(earlier)).toBe(current);
	expect(rewrite(current)).toBe(current);
});

test('no script comes out of the tracks of a video', () => {
	const tracks = [
		{ src: 'a.vtt', onerror: 'x()', 'a b': 'c', dangerouslySetInnerHTML: { __html: '<b>' } },
	];
	expect(serialize(createBlock('core/video', { src: 'a.mp4', tracks }))).toContain(
		'<track src="a.vtt"/></video>',
	);
});

test.each([
	['core/cover', { hasParallax: true }, 'url'],
	['core/media-text', { mediaType: 'image', imageFill: true }, 'mediaUrl'],
])('the address of a picture behind a %s brings no styles of its own', (name, look, key) => {
	const write = (url: string) => serialize(createBlock<string>(name, { ...look, [key]: url }));
	expect(write('https://a.org/b.jpg;c=2')).toContain('url(https://a.org/b.jpg;c=2)');
	expect(write('https://a.org/b(1).jpg')).toContain('url(&quot;https://a.org/b(1).jpg&quot;)');
	const quoted = 'url(&quot;https://a.org/b);position:fixed&quot;)';
	for (const address of ['b);position:fixed', 'b&rpar;&semi;position&colon;fixed']) {
		expect(write(`https://a.org/${address}`)).toContain(quoted);
	}
	expect(write('b")\\;c:d')).toContain('url(&quot;b%22)%5C;c:d&quot;)');

	for (const address of ['b);position:fixed', 'b(1).jpg', "b'c d.jpg"]) {
		const stored = write(`https://a.org/${address}`).replaceAll('&quot;', '');
		expect(parse(stored)).toMatchObject([{ isValid: true, attributes: { [key]: /./ } }]);
	}
});

test('a pasted video keeps how it plays, and all of its files', () => {
	const [pasted] = rawHandler({ HTML: '<p><video src="a.mp4" loop></video></p>' });
	expect(pasted).toMatchObject({
		name: 'core/video',
		attributes: { src: 'a.mp4', loop: true, controls: false },
	});
	const HTML = '<p><video><source src="a.webm"><source src="a.mp4"></video></p>';
	expect(serialize(rawHandler({ HTML }))).toContain(HTML);
});

const become = (source: Block, name: string) => switchToBlockType(source, name)?.[0];

test('media become one another', () => {
	const picture = createBlock('core/image', { id: 4, url: 'https://a.example/b.jpg', alt: 'B' });
	expect(serialize(become(picture, 'core/file')!)).toContain('b.jpg">b.jpg</a>');
	expect(serialize(become(parse(AUDIO)[0]!, 'core/file')!)).toContain('"a.mp3">A <em>b</em></a>');
	const beside = become(picture, 'core/media-text')!;
	expect(become(beside, 'core/video')).toBeUndefined();
	expect(serialize(become(beside, 'core/image')!)).toBe(serialize(picture));
});

const said = (content: string) => createBlock('core/paragraph', { content });
const bound = createBlock('core/paragraph', {
	metadata: { bindings: { content: { source: 'said' } } },
});

test.each([
	createBlock('core/image', { url: 'a.jpg', caption: 'said' }),
	createBlock('core/video', { src: 'a.mp4', caption: 'said' }),
	createBlock('core/audio', { src: 'a.mp3', caption: 'said' }),
	createBlock('core/file', { href: 'a.pdf', fileName: 'said' }),
	createBlock('core/gallery', { caption: 'said' }, [createBlock('core/image', { url: 'a.jpg' })]),
	createBlock('core/gallery', {}, [createBlock('core/image', { url: 'a.jpg' }), said('said')]),
	createBlock('core/media-text', { mediaType: 'image', mediaUrl: 'a.jpg' }, [said('said')]),
	createBlock('core/media-text', { mediaType: 'image', mediaUrl: 'a.jpg', href: '/said' }),
	createBlock('core/media-text', { mediaType: 'video', mediaUrl: 'a.mp4' }, [said('said')]),
	createBlock('core/cover', { url: 'a.jpg' }, [said('said')]),
	createBlock('core/cover', { url: 'a.jpg' }, [bound]),
	createBlock('core/cover', { url: 'a.mp4', backgroundType: 'video' }, [said('said')]),
])('$name keeps its words, whatever it becomes', (media) => {
	const others = getPossibleBlockTransformations([media]);
	expect(others).not.toEqual([]);
	for (const { name } of others) {
		expect(serialize(switchToBlockType(media, name)!), name).toContain('said');
	}
});

test('a picture leaves a row with its link, and with no text that nobody wrote', () => {
	const link = { href: 'https://a.example', linkTarget: '_blank', linkDestination: 'custom' };
	const picture = createBlock('core/image', { url: 'a.jpg', ...link });
	const beside = { ...become(picture, 'core/media-text')!, innerBlocks: [said('')] };
	expect(serialize(switchToBlockType(beside, 'core/image')!)).toBe(serialize(picture));
});

test('a picture without a caption comes back from a cover alone', () => {
	const picture = createBlock('core/image', { url: 'a.jpg', alt: 'A' });
	const cover = become(picture, 'core/cover')!;
	expect(serialize(switchToBlockType(cover, 'core/image')!)).toBe(serialize(picture));
});

test('a row becomes a cover and comes back with its picture, colours and text', () => {
	const color = { background: 'red', text: 'white' };
	const media = { mediaId: 4, mediaUrl: 'a.jpg', mediaAlt: 'A', mediaType: 'image' };
	const beside = createBlock('core/media-text', { ...media, align: 'wide', style: { color } }, [
		createBlock('core/paragraph', { content: 'B' }),
	]);
	const cover = become(beside, 'core/cover')!;
	expect(cover.attributes).toMatchObject({ url: 'a.jpg', dimRatio: 50, customOverlayColor: 'red' });
	expect(serialize(become(cover, 'core/media-text')!)).toBe(serialize(beside));
});
