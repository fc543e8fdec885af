import {
	answering,
	block,
	device,
	drag,
	emit,
	expect,
	field,
	find,
	focusedView,
	gestureAround,
	gesturesAround,
	host,
	isIOS,
	middleOf,
	open,
	paragraphs,
	postOf,
	savedHtml,
	scenario,
	scroll,
	sheets,
	swipeSheetDown,
	tap,
	tapAt,
	tapInto,
	touch,
	type,
	views,
	wait,
} from '@veltrane/phone';

scenario('opens the settings, and closes them with a swipe', async () => {
	await open(paragraphs('One'));
	await tapInto('One');
	await tap('Open Settings');
	expect(sheets()).toHaveLength(1);
	await swipeSheetDown();
	expect(sheets()).toHaveLength(0);
});

const lists = () => views(sheets().at(-1)).filter(({ name }) => name.endsWith('ScrollView'));

scenario('scrolls from a button that changes a number, without changing it', async () => {
	const column = (text: string) =>
		block('column', `<div class="vt-block-column">${paragraphs(text)}</div>`);
	const columns = ['One', 'Two', 'Three'].map(column).join('\n\n');
	const post = block('columns', `<div class="vt-block-columns">${columns}</div>`);
	await open(post);
	await tapInto('One');
	for (const name of ['Navigate Up', 'Navigate Up', 'Open Settings']) await tap(name);
	await scroll(lists()[0]!, 60, find('Decrease'));
	expect(await savedHtml()).toBe(post);
	// A tap counts once, even if the sheet is scrolled right after it.
	await touch(find('Decrease'));
	await scroll(lists()[0]!, 0, find('Decrease'));
	await wait(1000);
	expect(await savedHtml()).toMatch(/One.*Two(?!.*Three)/s);
});

scenario('scrolls the menu of blocks without adding the one under the finger', async () => {
	await open(paragraphs('One'));
	await tap('Add block');
	await scroll(lists()[0]!, 40, find('Heading block'));
	expect(sheets()).toHaveLength(1);
	expect(await savedHtml()).toBe(paragraphs('One'));
});

scenario('scrolls a post from a field of a contact card without opening the keyboard', async () => {
	const card = '<div class="vt-block-zephra-contact-info"></div>';
	await open(postOf(block('zephra/contact-info', card), paragraphs(...'ABCDEFGHIJ')), {
		capabilities: { contactInfoBlock: true },
	});
	await scroll(find('block-list'), 60, find('City'));
	expect(focusedView()).toBe(undefined);
});

scenario('scrolls up again after a visit to another page, and is not dragged away', async () => {
	await open(block('columns', '<div class="vt-block-columns"></div>'));
	await tap(/^Columns Block/);
	await tap('Open Settings');
	const [settings] = lists();
	await scroll(settings!, 60);
	await tap(/^Background/);
	emit(lists()[1]!, 'topScroll', { contentOffset: { x: 0, y: -4 } });
	await tap('Go back');
	expect(gesturesAround(settings!, 'Pan')).toEqual([]);
});

scenario('drags one block after another to its place', async () => {
	const below = (text: string) => field(text).view.frame.y + field(text).view.frame.height;
	await open(paragraphs('A', 'B', 'C'));
	await drag(field('A').view, below('C'));
	expect(await savedHtml()).toBe(paragraphs('B', 'C', 'A'));
	await drag(field('B').view, below('C'));
	expect(await savedHtml()).toBe(paragraphs('C', 'B', 'A'));
});

scenario('lets one write on in a text that changes its place', async () => {
	await open(paragraphs('A', 'B'));
	await tapInto('A');
	await drag(field('B').view, field('A').view.frame.y);
	await type('!');
	await tap(/^Move block down/);
	host.send('onUndoPressed');
	await wait(500);
	await type('?');
	expect(await savedHtml()).toBe(paragraphs('B!?', 'A'));

	const card = '<div class="vt-block-zephra-contact-info"></div>';
	await open(block('zephra/contact-info', card), { capabilities: { contactInfoBlock: true } });
	await tap('Phone number');
	const line = focusedView();
	await tap(/^Move block up/);
	expect([line?.isText, focusedView()]).toEqual([true, line]);

	// A field that is touched right afterwards keeps the keyboard.
	const other = find('City');
	device.lag = () => 40;
	await touch(find(/^Move block down/));
	await wait(100);
	await touch(other);
	const holders = new Set<unknown>();
	for (let frame = 0; frame < 20; frame++) {
		await wait(20);
		holders.add(focusedView());
	}
	expect([...holders]).toEqual([other]);
});

scenario('opens a sheet right after a move without the keyboard over it', async () => {
	await open(paragraphs('A', 'B'));
	await tapInto('A');
	await touch(find(/^Move block down/));
	await touch(find('Open Settings'));
	await wait(900);
	expect(Boolean(focusedView())).toBe(!isIOS);
	await swipeSheetDown();
	await type('!');
	expect(await savedHtml()).toBe(paragraphs('B', 'A!'));
});

scenario('removes a separator that the finger just misses', async () => {
	const line = '<hr class="vt-block-separator has-alpha-channel-opacity"/>';
	for (const distance of [-6, 6]) {
		await open(postOf(paragraphs('One'), block('separator', line)));
		const { x, y } = middleOf(find('Separator Block. Row 2'));
		await tapAt({ x, y: y + distance });
		await tap('Open Block Actions Menu');
		await tap('Remove block');
		expect(await savedHtml()).toBe(paragraphs('One'));
	}
});

scenario('takes two quick taps for one', async () => {
	await open(paragraphs('A', 'B'));
	await tapInto('A');
	const tapTwice = async (name: string) => {
		const button = find(name);
		device.lag = () => 60;
		await touch(button);
		await wait(30);
		await touch(button);
		await wait(1500);
		device.lag = undefined;
	};
	await tapTwice('Add block');
	expect(sheets()).toHaveLength(1);
	await swipeSheetDown();
	await tap('Open Block Actions Menu');
	await tapTwice('Duplicate block');
	expect(await savedHtml()).toBe(paragraphs('A', 'A', 'B'));
});

scenario('writes on behind the words of a copy, and of a text that leaves its group', async () => {
	await open(paragraphs('A', 'B'));
	await tapInto('A');
	for (const [name, typed] of [
		['Duplicate block', '!'],
		['Group', ''],
		['Ungroup', '?'],
	] as const) {
		await tap('Open Block Actions Menu');
		await tap(name);
		await type(typed);
	}
	expect(await savedHtml()).toBe(paragraphs('A', 'A!?', 'B'));
});

scenario('mixes a colour by dragging', async () => {
	await open(paragraphs('One'));
	await tapInto('One');
	for (const name of ['Open Settings', 'Text', 'Custom']) await tap(name);
	const square = find('hsv-color-picker').children[0]!.children[0]!;
	const { x, y, width, height } = gesturesAround(square, 'Pan')[0]!.detector.children[0]!.frame;
	const pan = gestureAround(square, 'Pan');
	for (const step of ['began', 'active'] as const) {
		pan(step, { x: x + width / 2, y: y + height / 2 });
	}
	for (const step of ['active', 'ended'] as const) pan(step, { x: x + width, y });
	await tap('Apply');
	expect(await savedHtml()).toContain('#ff0000');
});

scenario('uploads a picture from the device', async () => {
	const [local, stored] = ['file:///dunes.jpg', 'https://example.com/dunes.jpg'];
	host.answer({ requestMediaPickFrom: answering({ id: -1, url: local, type: 'image' }) });
	await open('');
	await tap('Add block');
	await tap('Image block');
	await tap('Choose from device');
	expect(host.requests('requestMediaPickFrom')[0]?.slice(0, 2)).toEqual([
		'DEVICE_MEDIA_LIBRARY',
		['image'],
	]);

	host.send('mediaUpload', { mediaId: -1, state: 1, progress: 0.5, mediaUrl: local });
	expect(await savedHtml()).toContain(local);
	host.send('mediaUpload', { mediaId: -1, state: 2, mediaUrl: stored, mediaServerId: 7 });
	await wait(500);
	expect(await savedHtml()).toMatch(/"id":7[^]+src="https:\/\/example.com\/dunes.jpg"/);
});

scenario('selects what a damaged block is recovered to', async () => {
	const damaged = block('heading', '<h2 class="vt-block-heading" style="color:red">Two</h2>');
	await open(postOf(paragraphs('One'), damaged));
	await tapInto('One');
	await tap(/^Heading block. This block has invalid content/);
	await tap('Open Block Actions Menu');
	await tap('Remove block');
	expect(await savedHtml()).toBe(paragraphs('One'));
});

scenario(
	'takes what held the only button or list item along, whether that is removed or cut',
	async () => {
		const button = block(
			'button',
			'<div class="vt-block-button"><a class="vt-block-button__link vt-element-button">Go</a></div>',
		);
		const row = block('buttons', `<div class="vt-block-buttons">${button}</div>`);
		const list = block(
			'list',
			`<ul class="vt-block-list">${block('list-item', '<li>Go</li>')}</ul>`,
		);
		const quote = block('quote', `<blockquote class="vt-block-quote">${list}</blockquote>`);
		for (const container of [row, list, quote]) {
			for (const deed of ['Remove block', 'Cut block']) {
				await open(postOf(paragraphs('One'), container));
				await tapInto('Go');
				await tap('Open Block Actions Menu');
				await tap(deed);
				// The empty container is removed too. Otherwise it would get a new empty block with the first
				// change after the post is reopened.
				expect(await savedHtml(), deed).toBe(paragraphs('One'));
			}
		}
	},
);

scenario('scrolls the HTML of a post from its title without opening the keyboard', async () => {
	await open(paragraphs(...'ABCDEFGHIJKLMNOPQRST'), { initialHtmlModeEnabled: true });
	const title = find('html-view-title');
	const list = title.lineage.find(({ name }) => name.endsWith('ScrollView'))!;
	await scroll(list, 60, title);
	expect(focusedView()).toBe(undefined);
});
