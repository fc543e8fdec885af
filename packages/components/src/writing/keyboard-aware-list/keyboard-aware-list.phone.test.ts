import type * as Blocks from '@veltrane/blocks';
import type * as Data from '@veltrane/data';
import {
	block,
	bundled,
	counts,
	device,
	emit,
	emitDeviceEvent,
	expect,
	field,
	find,
	findAll,
	focused,
	host,
	isIOS,
	linesOf,
	open,
	paragraphs,
	paste,
	press,
	savedHtml,
	scenario,
	scroll,
	scrollTo,
	setTextSize,
	sheets,
	tap,
	tapInto,
	type,
	wait,
} from '@veltrane/phone';

const PAUSE = 1500;
const KEYBOARD_HEIGHT = 300;

/** Returns texts of four or five lines, whose heights can't be known before they are rendered. */
const long = (count: number, name = 'text') =>
	Array.from(
		{ length: count },
		(_, at) => `${name} ${at}${' and so it goes on'.repeat(12 + (at % 4))}.`,
	);

const list = () => find('block-list');

/** Returns on how many lines the focused view shows a text. */
function countLines(text: string): number {
	const { box, props } = focused().view;
	return linesOf(text, props, box!.width).length;
}

/** Whether the caret's line is in the part of the list that nothing covers. */
function isCaretSeen(): boolean {
	const { text, selection, view } = focused();
	const line = view.frame.height / countLines(text);
	const bottom = view.frame.y + line * countLines(text.slice(0, selection.end));
	const { y, height } = list().frame;
	return bottom - line >= y && bottom <= y + height - (isIOS ? 44 : 0);
}

async function writesInSight(): Promise<void> {
	await wait(PAUSE);
	expect(isCaretSeen()).toBe(true);
	await type('!');
	await wait(PAUSE);
	expect(isCaretSeen()).toBe(true);
}

// This must be the first scenario of the file: after any animation, the fault that it looks for can't occur.
scenario('leaves nothing for later frames to do after a scroll', async () => {
	await open(paragraphs(...long(80)));
	for (let step = 1; step <= 20; step++) {
		scrollTo(list(), 0, 200 * step);
		await wait(50);
	}
	await wait(PAUSE);
	const { framesAsked } = counts;
	await wait(PAUSE);
	expect(counts.framesAsked).toBe(framesAsked);
});

for (const [where, after] of [
	['at the end', 0],
	['in the middle', 20],
] as const) {
	scenario(`shows the end of a long paste ${where} of a post`, async () => {
		await open(paragraphs('One', ...long(after, 'after')));
		await tapInto('One');
		await paste(long(70).join('\n\n'));
		expect(focused().text).toBe(long(70).at(-1));
		await writesInSight();
	});
}

scenario('shows a text that is selected from far away, whoever does it', async () => {
	await open(paragraphs('One', ...long(80)));
	const { dispatch } = bundled<typeof Data>('platform/data/src/index.ts');
	const { createBlock } = bundled<typeof Blocks>('packages/blocks/src/index.ts');
	await tapInto('One');
	const { insertBlock } = dispatch('core/block-editor')!;
	insertBlock!(createBlock('core/paragraph', { content: long(1, 'new')[0] }), 81);
	await writesInSight();

	await tap(list());
	await scroll(list(), 0);
	await tapInto('One');
	host.send('onUndoPressed');
	await writesInSight();
});

scenario('shows above a sheet what is changed there, and then goes back', async () => {
	// With texts of the usual size, the sheet is too low to cover the text.
	await setTextSize(1.5);
	await open(paragraphs(...long(4), 'The end'));
	await tapInto('The end');
	await wait(PAUSE);
	const before = list().scroll.y;
	await tap('Open Settings');
	await wait(PAUSE);
	const { frame } = field('The end').view;
	expect(frame.y >= 0 && frame.y + frame.height <= find('Block settings').frame.y).toBe(true);
	expect(list().scroll.y > before).toBe(true);
	emit(sheets().at(-1)!, 'topRequestClose');
	await wait(PAUSE);
	expect(list().scroll.y).toBe(before);
	await setTextSize(1);
});

scenario('stays with what the host undoes while a sheet is open', async () => {
	await open(paragraphs('One', ...long(14), 'The end'));
	await tapInto('One');
	await type('!');
	await wait(PAUSE);
	await tapInto('The end');
	await wait(PAUSE);
	await tap('Open Settings');
	host.send('onUndoPressed');
	await wait(PAUSE);
	emit(sheets().at(-1)!, 'topRequestClose');
	await wait(PAUSE);
	const { y } = field('One').view.frame;
	expect(y >= 0 && y < list().frame.height).toBe(true);
});

scenario('keeps in place what is read while the pictures above it load', async () => {
	const image = '<img src="https://site.example/1.jpg" alt=""/>';
	const picture = block('image', `<figure class="vt-block-image">${image}</figure>`);
	let time = PAUSE;
	device.loading = () => (time += 200);
	await open(picture.repeat(5) + paragraphs(...long(12)));
	await scroll(list(), 1300);
	const before = field(/^text 4/).view.frame;
	await wait(2 * PAUSE);
	expect(field(/^text 4/).view.frame).toEqual(before);
	device.loading = undefined;
});

scenario(
	'keeps in place what is read above a loading picture, also after writing below it',
	async () => {
		const image = '<img src="https://site.example/1.jpg" alt=""/>';
		const picture = block('image', `<figure class="vt-block-image">${image}</figure>`);
		device.loading = () => 5 * PAUSE;
		await open(paragraphs(...long(3)) + picture + paragraphs('Below', ...long(8, 'more')));
		await tapInto('Below');
		await tap('Hide keyboard');
		await scroll(list(), 150);
		const before = field(/^text 2/).view.frame;
		await wait(5 * PAUSE);
		expect(field(/^text 2/).view.frame).toEqual(before);
		device.loading = undefined;
	},
);

scenario('leaves a text in its place while lines are added to it', async () => {
	await open(paragraphs(...long(8)));
	for (const name of ['Title', /^text 1/]) {
		await scroll(list(), list().scroll.y + field(name).view.frame.y + 10);
		await tapInto(name, 4);
		await wait(PAUSE);
		const { y } = focused().view.frame;
		await type(' and so it goes on'.repeat(8));
		await wait(PAUSE);
		expect(focused().view.frame.y).toBe(y);
	}
});

scenario('follows a caret that no touch has moved within a high text', async () => {
	await open(paragraphs('One', long(60).join(' '), 'Two'));
	await tapInto(/^text/, 50);
	for (const share of [0.5, 1, 0.1, 0.8]) {
		focused().select(Math.round(share * focused().text.length));
		await press('Enter', { shift: true });
		await wait(PAUSE);
		expect(isCaretSeen()).toBe(true);
	}
	expect(await savedHtml()).toContain('<br>');
});

scenario('shows a field of a sheet that is tapped, on screens of any height', async () => {
	const { width, height: usual } = device;
	const sound = '<audio controls src="https://site.example/a.mp3"></audio>';
	const resize = (height: number) => {
		device.height = height;
		const window = { width, height, scale: 3, fontScale: 1 };
		emitDeviceEvent('didUpdateDimensions', { window, screen: window });
	};
	for (let height = 640; height <= 880; height += 40) {
		resize(height);
		await open(block('audio', `<figure class="vt-block-audio">${sound}</figure>`));
		await tap(findAll(/^Audio Block/)[0]!);
		await tap('Open Settings');
		await tap('Add an anchor');
		await wait(PAUSE);
		const { frame } = find('Add an anchor');
		expect(Math.floor(frame.y + frame.height) <= height - KEYBOARD_HEIGHT).toBe(true);
	}
	resize(usual);
});
