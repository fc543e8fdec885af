/** What a phone's layout engine makes of the editor's views. It places some of them otherwise than a browser. */
import type * as Blocks from '@veltrane/blocks';
import {
	block,
	bundled,
	device,
	emit,
	expect,
	field,
	fields,
	find,
	group,
	open,
	paragraphs,
	reveal,
	scenario,
	tap,
	tapInto,
	type,
	views,
	wait,
} from '@veltrane/phone';
import { films, openFilm } from './films';

for (const [name, html] of Object.entries(films)) {
	scenario(`shows the page of ${name} as high as it says`, async () => {
		const page = await openFilm(html);
		emit(page, 'topMessage', { data: JSON.stringify({ action: 'resize', height: 250 }) });
		await wait(500);
		expect(page.frame.height).toBe(250);
	});
}

scenario('makes a button as wide as its text, also while somebody writes it', async () => {
	const label = '<a class="vt-block-button__link vt-element-button">Go on</a>';
	const button = block('button', `<div class="vt-block-button">${label}</div>`);
	await open(block('buttons', `<div class="vt-block-buttons">${button}</div>`));
	const { view } = field('Go on');
	const before = view.frame;
	await tapInto('Go on');
	await type(' reading');
	await wait(500);
	expect(view.frame.width).toBeGreaterThan(1.5 * before.width);
	expect(view.frame.height).toBe(before.height);
});

scenario(
	'keeps what a new cover offers inside it, and each colour as high as it looks',
	async () => {
		await open('');
		await tap('Add block');
		await tap('Cover block');
		const cover = find(/^Cover Block/).frame;
		const button = find('Add image or video').frame;
		expect(find('Cover').frame.y).toBeGreaterThan(cover.y);
		expect(button.y + button.height).toBeLessThan(cover.y + cover.height);
		expect(find('White').frame.height).toBeLessThan(100);
	},
);

scenario('aligns what stands in a container with the texts around it', async () => {
	await open('');
	const { createBlock, serialize } = bundled<typeof Blocks>('packages/blocks/src/index.ts');
	const paragraph = (content: string) => createBlock('core/paragraph', { content });
	const list = (ordered: boolean, content: string) =>
		createBlock('core/list', { ordered }, [createBlock('core/list-item', { content })]);
	const quote = createBlock('core/quote', {}, [paragraph('Quoted')]);
	const button = createBlock('core/button', { text: 'Go' });
	const post = [
		paragraph('Outside'),
		createBlock('core/group', { align: 'full' }, [paragraph('In full width')]),
		createBlock('core/file', {
			align: 'full',
			href: 'https://a.example/a.pdf',
			fileName: 'A file',
		}),
		createBlock('core/heading', { align: 'full', content: 'A heading' }),
		createBlock('core/media-text', { align: 'full' }, [paragraph('Below a picture')]),
		list(true, 'Numbered'),
		list(false, 'With a bullet'),
		createBlock('core/group', { backgroundColor: 'black' }, [quote]),
		createBlock('core/cover', { overlayColor: 'black' }, [
			paragraph('In a cover'),
			createBlock('core/buttons', {}, [button]),
		]),
	];
	await open(serialize(post));
	const frameOf = (text: string) => field(text).view.frame;
	const rowOf = (text: string) => find(new RegExp(`List Block.*${text}`)).frame;
	for (const text of ['In full width', 'A file', 'A heading', 'Below a picture']) {
		expect(frameOf(text).x, text).toBe(frameOf('Outside').x);
	}
	expect(rowOf('Numbered').height).toBeLessThan(rowOf('With a bullet').height + 1);
	expect(views().find(({ props }) => props.borderStartWidth === 4)!.frame.y).toBe(
		frameOf('Quoted').y,
	);
	expect(find('button-box').frame.x).toBe(frameOf('In a cover').x);
});

scenario('names the selected block in a container, above the keyboard', async () => {
	await open(group(paragraphs('One')));
	await tapInto('One');
	await wait(500);
	const { x, y, width } = find('Paragraph').frame;
	expect(width).toBeGreaterThan(30);
	expect(x + width).toBeLessThan(device.width);
	expect(y).toBeLessThan(find('Add block').frame.y);
});

scenario(
	'lets the toolbar and what a slash offers reach the sides of the screen, and their buttons avoid a notch',
	async () => {
		const { insets } = device;
		device.insets = { ...insets, left: 47, right: 47 };
		await open(paragraphs('One', ''));
		expect(find('Document tools').frame.width).toBe(device.width);
		expect([find('Add block').frame.x, field('One').view.frame.x]).toEqual([47, 47 + 16]);
		await tapInto('');
		await type('/');
		await wait(500);
		const offers = find('autocompleter');
		const strip = offers.lineage.find(({ props }) => props.backgroundColor)!;
		expect([strip.frame.width, offers.frame.x]).toEqual([device.width, 47]);
		device.insets = insets;
	},
);

scenario(
	'offers blocks for a slash above the keyboard, and below the line that is written',
	async () => {
		await open(paragraphs(...Array.from({ length: 30 }, (_, at) => `Text ${at}`), ''));
		const { view } = fields().at(-1)!;
		await reveal(view);
		await tap(view);
		await wait(1000);
		await type('/head');
		const { y, height } = find('autocompleter').frame;
		expect(y + height).toBe(find('Document tools').frame.y);
		expect(view.frame.y + view.frame.height).toBeLessThanOrEqual(y);
	},
);
