import type * as Blocks from '@veltrane/blocks';
import {
	block,
	bundled,
	device,
	expect,
	field,
	find,
	illegible,
	open,
	paragraphs,
	scenario,
	tap,
	tapInto,
	views,
} from '@veltrane/phone';
import { everything } from './everything';
import { samples } from './tours';

// High enough to show all blocks at once, as only those near the screen are mounted.
device.height = 10_000;

const group = (color: string, html: string) =>
	block(
		'group',
		`<div class="vt-block-group has-${color}-background-color has-background">${html}</div>`,
		{ backgroundColor: color },
	);

const audio = (name: string) =>
	block(
		'audio',
		`<figure class="vt-block-audio"><audio controls src="https://site.example/${name}.mp3"></audio></figure>`,
	);

/** Returns whether a colour is light, as native views get it. */
const isLight = (color: unknown) => (Number(color) & 0xff) > 0x80;

scenario('draws what is in a container in colours that can be seen on its background', async () => {
	const quote = block('quote', '<blockquote class="vt-block-quote"></blockquote>');
	const emptyRow = block(
		'media-text',
		'<div class="vt-block-media-text is-stacked-on-mobile has-black-background-color has-background"><figure class="vt-block-media-text__media"></figure><div class="vt-block-media-text__content"></div></div>',
		{ backgroundColor: 'black' },
	);
	await open(
		[
			emptyRow,
			group('black', `${audio('on-black')}\n\n${quote}\n\n${group('white', audio('on-white'))}`),
			audio('on-page'),
		].join('\n\n'),
	);
	const names = ['Media area', 'on-black', 'on-white', 'on-page'];
	expect(names.map((name) => isLight(find(name).props.color))).toEqual([true, true, false, false]);
	const line = views().find(({ props }) => props.borderStartWidth === 4)!;
	expect(isLight(line.props.borderStartColor)).toBe(true);
});

const DARK_THEME = {
	rawStyles: JSON.stringify({ color: { background: '#123456', text: '#fff' } }),
	rawFeatures: '{}',
};

const GREY_THEME = {
	rawStyles: JSON.stringify({ color: { background: '#777', text: '#fff' } }),
	rawFeatures: '{}',
};

const GRADIENT_THEME = {
	rawStyles: JSON.stringify({
		color: { gradient: 'linear-gradient(90deg,#000 0%,#123456 100%)', text: '#fff' },
	}),
	rawFeatures: '{}',
};

/** Themes with a colour that leads nowhere. */
const [LOST_TEXT, LOST_BACKGROUND] = [
	{ text: 'var:preset|color|gone', background: '#123456' },
	{ text: '#fff', background: 'var:preset|color|gone' },
].map((color) => ({ rawStyles: JSON.stringify({ color }), rawFeatures: '{}' }));

/** A theme with colours that only browsers can read. */
const BROWSER_THEME = {
	rawStyles: JSON.stringify({
		color: { background: 'color(display-p3 0.1 0.1 0.2)', text: '#fff' },
		blocks: { 'core/button': { color: { background: 'hsl(210deg 50% 20%)', text: '#fff' } } },
	}),
	rawFeatures: JSON.stringify({
		color: {
			palette: { theme: [{ name: 'Sea', slug: 'sea', color: 'color(display-p3 0 0.2 0.4)' }] },
		},
	}),
};

const SAND_THEME = {
	rawFeatures: JSON.stringify({
		color: { palette: { theme: [{ name: 'Sand', slug: 'sand', color: '#ead9b0' }] } },
	}),
};

scenario(
	'writes legibly in every block in a container, on any colour and in any theme',
	async () => {
		await open('', everything);
		const { createBlock, parse, serialize } = bundled<typeof Blocks>(
			'packages/blocks/src/index.ts',
		);
		const blocks = parse(
			samples()
				.map(({ html }) => html)
				.join('\n\n'),
		);
		const on = (background: string, inner: Blocks.Block[]) =>
			createBlock('core/group', { style: { color: { background } } }, inner);
		for (const [container, theme] of [
			[on('#000', blocks), {}],
			[on('#000', [on('#fff', [on('#000', [on('#fff', [on('#777', blocks)])])])]), {}],
			[
				createBlock('core/cover', { customOverlayColor: '#fff', isDark: false }, blocks),
				DARK_THEME,
			],
			[createBlock('core/group', {}, blocks), GREY_THEME],
			[createBlock('core/group', {}, blocks), GRADIENT_THEME],
			[createBlock('core/group', {}, blocks), LOST_TEXT],
			[createBlock('core/group', {}, blocks), LOST_BACKGROUND],
			[createBlock('core/group', {}, blocks), BROWSER_THEME],
			[
				createBlock(
					'core/group',
					{ backgroundColor: 'sea', style: { color: { text: '#fff' } } },
					blocks,
				),
				BROWSER_THEME,
			],
			// Colours that only another theme has.
			[createBlock('core/cover', { overlayColor: 'sand', isDark: false }, blocks), {}],
			[createBlock('core/media-text', { backgroundColor: 'black' }, blocks), SAND_THEME],
		] as const) {
			await open(serialize([container]), { ...everything, ...theme });
			expect(illegible()).toEqual([]);
		}
	},
);

scenario('writes legibly in blocks with a background of their own', async () => {
	await open('', everything);
	const { createBlock, serialize } = bundled<typeof Blocks>('packages/blocks/src/index.ts');
	const image = createBlock('core/image', { url: 'https://site.example/a.jpg', caption: 'One' });
	const email = createBlock('zephra/email');
	const post = [
		createBlock('core/gallery', { backgroundColor: 'black' }, [image]),
		createBlock('zephra/contact-info', { backgroundColor: 'vivid-red' }, [email]),
		createBlock('core/search', { buttonText: 'Go', backgroundColor: 'white' }),
	];
	await open(serialize(post), everything);
	expect(illegible()).toEqual([]);
});

scenario('writes legibly in a coloured column of a grid, and on a light gradient', async () => {
	await open('', everything);
	const { createBlock, serialize } = bundled<typeof Blocks>('packages/blocks/src/index.ts');
	const gradient = 'linear-gradient(90deg,#fff 0%,#eee 100%)';
	const button = createBlock('core/button', { text: 'Go', style: { color: { gradient } } });
	const text = createBlock('core/paragraph', { content: 'One' });
	const column = createBlock('zephra/layout-grid-column', { backgroundColor: 'black' }, [text]);
	const post = [
		createBlock('core/buttons', {}, [button]),
		createBlock('zephra/layout-grid', {}, [column]),
	];
	await open(serialize(post), everything);
	expect(illegible()).toEqual([]);
	expect(isLight(field('One').view.props.color)).toBe(true);
	expect(isLight(field('Go').view.props.color)).toBe(false);
});

scenario('shows a colour in a newer notation in the palette, and in its text', async () => {
	const sky = { name: 'Sky', slug: 'sky', color: 'oklch(70% 0.1 250)' };
	const rawFeatures = JSON.stringify({ color: { palette: { theme: [sky] } } });
	await open(paragraphs('One'), { ...everything, rawStyles: '{}', rawFeatures });
	await tapInto('One');
	for (const name of ['Open Settings', /^Text, /, 'Sky']) await tap(name);
	const colors = [
		field('One').view.props.color,
		...views(find('Sky')).map(({ props }) => props.backgroundColor),
	];
	expect(colors.filter((color) => Number(color) >>> 0 === 0xff6da3da)).toHaveLength(2);
});

scenario('writes HTML legibly in any theme', async () => {
	for (const theme of [DARK_THEME, GRADIENT_THEME, LOST_TEXT, LOST_BACKGROUND, BROWSER_THEME]) {
		await open(paragraphs('One'), { ...theme, initialHtmlModeEnabled: true });
		expect(illegible()).toEqual([]);
	}
});
