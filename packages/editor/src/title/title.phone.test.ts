import {
	beBusy,
	device,
	expect,
	focused,
	handOver,
	host,
	open,
	paragraphs,
	paste,
	press,
	scenario,
	tap,
	tapInto,
	type,
	wait,
} from '@veltrane/phone';

const asBlocks = { initialHtmlModeEnabled: false };

async function send(name: 'onUndoPressed' | 'onRedoPressed' | 'toggleHTMLMode') {
	host.send(name);
	await wait(1500);
}

const readTitle = async () => (await handOver()).title;

scenario('writes on behind what undo and redo bring back to the title', async () => {
	await open(paragraphs('One'), asBlocks);
	await tapInto('Title');
	await press('Backspace');
	await press('Backspace');
	await wait(1500);
	await send('onUndoPressed');
	await type('Z');
	expect(await readTitle()).toBe('TitleZ');
	// Sent at once, while the typed letter still belongs to an open undo step.
	await send('onUndoPressed');
	await send('onRedoPressed');
	await type('!');
	expect(await readTitle()).toBe('TitleZ!');
});

scenario(
	'writes on where the caret was before the title changed, also in other texts',
	async () => {
		await open(paragraphs('One'), asBlocks);
		await tapInto('Title', 2, 2);
		await type('xx');
		await wait(1500);
		await tapInto('Tixxtle', 7, 7);
		await type('y');
		await wait(1500);
		await tapInto('One');
		await type('!');
		await wait(1500);
		await send('onUndoPressed');
		expect(focused().text).toBe('One');
		await send('onUndoPressed');
		await type('Z');
		expect(await handOver()).toMatchObject({ title: 'TixxtleZ', html: paragraphs('One') });
		await send('onUndoPressed');
		await send('onUndoPressed');
		await type('Z');
		expect(await readTitle()).toBe('TiZtle');
	},
);

scenario('gives the keyboard back to the title with what was made from there', async () => {
	const split = async () => {
		await press('Enter');
		await type('new');
	};
	for (const make of [split, () => paste('', '<p>a</p><p>b</p>')]) {
		await open(paragraphs('One'), asBlocks);
		await tapInto('Title', 2, 2);
		await make();
		await wait(1500);
		while ((await handOver()).html !== paragraphs('One')) await send('onUndoPressed');
		await type('Z');
		expect(await handOver()).toMatchObject({ title: 'TiZtle', html: paragraphs('One') });
	}
});

scenario(
	'takes back in one go what was typed into the title while the script was busy',
	async () => {
		await open(paragraphs('One'), asBlocks);
		await tapInto('Title');
		await type('s');
		beBusy(300);
		await type('ailed');
		await wait(1500);
		await send('onUndoPressed');
		expect(await readTitle()).toBe('Title');
	},
);

scenario('takes back in one go what was pasted into an empty title', async () => {
	await open(paragraphs('One'), { ...asBlocks, initialTitle: '' });
	await tapInto('');
	await paste('', '<p>a</p><p>b</p>');
	await type('!');
	await wait(1500);
	expect(await handOver()).toMatchObject({ title: 'a', html: paragraphs('b!', 'One') });
	await send('onUndoPressed');
	await send('onUndoPressed');
	expect(await handOver()).toMatchObject({ title: '', html: paragraphs('One') });
	await send('onRedoPressed');
	expect(await handOver()).toMatchObject({ title: 'a', html: paragraphs('b', 'One') });
});

scenario('keeps the caret with its letters while the host changes the title', async () => {
	await open(paragraphs('One'), asBlocks);
	await tapInto('Title', 2, 2);
	host.send('setTitle', { title: 'My Title' });
	await wait(100);
	await type('x');
	expect(await readTitle()).toBe('My Tixtle');
	await wait(1500);
	await send('onUndoPressed');
	await type('Z');
	expect(await readTitle()).toBe('My TiZtle');
});

scenario('finds its place after dictated words, and after the post was shown as HTML', async () => {
	await open(paragraphs('One'), asBlocks);
	await tapInto('Title', 2, 2);
	device.lag = () => 20;
	for (const words of ['And', ' then', ' we']) {
		await wait(80);
		focused().replace(focused().selection, words);
	}
	await wait(1500);
	device.lag = undefined;
	expect(await readTitle()).toBe('TiAnd then wetle');
	await send('toggleHTMLMode');
	await send('toggleHTMLMode');
	await type('!');
	expect(await readTitle()).toBe('TiAnd then we!tle');
	await send('onUndoPressed');
	await send('onUndoPressed');
	await type('Z');
	expect(await readTitle()).toBe('TiZtle');
});

scenario('tells the host once of each letter, and of no caret', async () => {
	await open(paragraphs('One'), asBlocks);
	const count = () => host.requests('editorDidAutosave').length;
	const before = count();
	await tapInto('Title', 2, 2);
	await tapInto('One');
	await tapInto('Title');
	await send('onUndoPressed');
	expect(count()).toBe(before);
	expect(await handOver()).toMatchObject({ title: 'Title', changed: false });
	await tapInto('Title');
	await type('abc');
	expect(count()).toBe(before + 3);
});

scenario(
	'writes on behind what redo brings back to a title whose keyboard was hidden',
	async () => {
		await open(paragraphs('One'), asBlocks);
		await tapInto('Title');
		await type('cd');
		await tap('Hide keyboard');
		await send('onUndoPressed');
		await send('onRedoPressed');
		await type('Z');
		expect(await readTitle()).toBe('TitlecdZ');
	},
);
