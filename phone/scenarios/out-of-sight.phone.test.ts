import {
	answering,
	block,
	counts,
	emit,
	emitDeviceEvent,
	expect,
	field,
	fields,
	find,
	findAll,
	gestureAround,
	group,
	handOver,
	host,
	middleOf,
	open,
	paragraphs,
	paste,
	postOf,
	savedHtml,
	scenario,
	scroll,
	scrollTo,
	tapInto,
	type,
	wait,
} from '@veltrane/phone';

const numbers = (count: number, from = 0) =>
	Array.from({ length: count }, (_, at) => `${from + at}`);
/** Paragraphs that are higher than the list estimates. */
const high = (count: number, breaks = 3) =>
	numbers(count).map((text) => `${text}${'<br>'.repeat(breaks)}a`);

const list = () => find('block-list');
const onScreen = () =>
	fields().filter(
		({ view: { frame } }) =>
			frame.y >= list().frame.y && frame.y + frame.height <= list().frame.y + list().frame.height,
	);
const textsOnScreen = () => onScreen().map(({ text }) => text);

scenario('has the host take on a pasted picture once, in sight or not', async () => {
	await open(paragraphs(...numbers(100)));
	await tapInto('0');
	await paste('', '', ['file:///a.jpg']);
	await tapInto('1');
	await wait(500);
	expect(host.requests('requestMediaImport')).toHaveLength(1);
	for (const y of [Infinity, 0, Infinity, 0]) await scroll(list(), y);
	expect(host.requests('requestMediaImport')).toHaveLength(1);

	answering(-5, 'file:///imported.jpg')(...host.requests('requestMediaImport')[0]!);
	await wait(500);
	const mediaUrl = 'https://a.example/a.jpg';
	host.send('mediaUpload', { mediaId: -5, state: 2, mediaUrl, mediaServerId: 5 });
	expect(await savedHtml()).toContain(`src="${mediaUrl}"`);
});

scenario('draws few rows of a short post that becomes long at once', async () => {
	await open(paragraphs(...numbers(40)));
	const { created } = counts;
	host.send('updateHtml', { html: paragraphs(...numbers(400)) });
	await wait(1000);
	expect(counts.created - created).toBeLessThan(1500);
});

scenario('shows a long post that becomes short while its end is on the screen', async () => {
	await open(paragraphs(...numbers(100)));
	await scroll(list(), Infinity);
	host.send('updateHtml', { html: paragraphs('a', 'b') });
	await wait(1000);
	expect(textsOnScreen()).toEqual(['Title', 'a', 'b']);
});

scenario('shows what is undone or typed far from the screen', async () => {
	await open(paragraphs(...numbers(100)));
	await tapInto('2');
	await type('ab');
	await wait(1500);
	await scroll(list(), Infinity);
	host.send('onUndoPressed');
	await wait(1000);
	expect(textsOnScreen()).toContain('2');
	await scroll(list(), Infinity);
	await type('c');
	await wait(1000);
	expect(textsOnScreen()).toContain('2c');
});

scenario('loses no step and makes none where a row fills itself in as it comes', async () => {
	const empty = block('quote', '<blockquote class="vt-block-quote"></blockquote>');
	const html = postOf(paragraphs(...numbers(100)), empty);
	await open(html);
	await scroll(list(), Infinity);
	expect(await handOver()).toMatchObject({ html, changed: false });

	await open(html);
	await tapInto('2');
	for (const letter of 'ab') {
		await type(letter);
		await wait(1500);
	}
	const after = async (event: 'onUndoPressed' | 'onRedoPressed') => {
		await scroll(list(), Infinity);
		host.send(event);
		await wait(1000);
		return /<p>(2[ab]*)</.exec(await savedHtml())![1];
	};
	host.send('onUndoPressed');
	await wait(1000);
	expect(await after('onRedoPressed')).toBe('2ab');
	expect(await after('onUndoPressed')).toBe('2a');
	expect(await after('onUndoPressed')).toBe('2');
});

scenario('has the next row there for a screen reader, however high the one before', async () => {
	emitDeviceEvent('screenReaderChanged', true);
	emitDeviceEvent('touchExplorationDidChange', true);
	await open(paragraphs('0', `1${'<br>a'.repeat(300)}`, ...numbers(100, 2)));
	const hasNext = findAll(/^Paragraph Block. Row 3\./).length;
	emitDeviceEvent('screenReaderChanged', false);
	emitDeviceEvent('touchExplorationDidChange', false);
	expect(hasNext).toBe(1);
});

scenario('lets itself be scrolled back from its end without a touch', async () => {
	await open(paragraphs(...high(200, 7)));
	scrollTo(list(), 0, Infinity);
	await wait(300);
	for (let step = 0; step < 5; step++) {
		const { view } = onScreen()[0]!;
		const { y } = view.frame;
		scrollTo(list(), 0, list().scroll.y - 200);
		await wait(100);
		expect(Math.abs(view.frame.y - y - 200)).toBeLessThan(2);
	}
});

scenario('drags a block to the end of a long post and far back', async () => {
	await open(paragraphs('A', ...high(70)));
	const { view } = field('A');
	const [press, pan] = [gestureAround(view, 'LongPress'), gestureAround(view, 'Pan')];
	const from = middleOf(view);
	const at = (y: number) => ({ ...from, y });
	const { y: top, height } = list().frame;
	pan('began', from);
	press('began', from);
	press('active', from);
	pan('active', from);
	await wait(300);
	pan('active', at(top + height));
	for (let waited = 0; !textsOnScreen().some((text) => text.startsWith('69')); waited++) {
		expect(waited).toBeLessThan(80);
		await wait(250);
	}
	await wait(400);
	pan('active', at(top));
	for (let step = 0; step < 20; step++) {
		const before = list().scroll.y;
		await wait(100);
		expect(list().scroll.y).toBeLessThan(before);
	}
	pan('active', at(top + height / 2));
	await wait(500);
	const next = onScreen()[2]!;
	const place = at(next.view.frame.y);
	pan('active', place);
	await wait(300);
	press('ended', place);
	pan('ended', place);
	await wait(1000);
	const number = parseInt(next.text);
	const texts = high(70);
	expect(await savedHtml()).toBe(
		paragraphs(...texts.slice(0, number), 'A', ...texts.slice(number)),
	);
});

const GLIDES = {
	'at the top level': () => paragraphs(...high(200, 7)),
	'in groups': () => group(postOf(...numbers(20).map(() => group(paragraphs(...high(10, 7)))))),
};
for (const [where, getPost] of Object.entries(GLIDES)) {
	scenario(`keeps the text ${where} in place while the list glides upwards`, async () => {
		await open(getPost());
		await scroll(list(), Infinity);
		emit(list(), 'topMomentumScrollBegin', {});
		for (let step = 0; step < 15; step++) {
			const { view } = onScreen()[0]!;
			const [y, offset] = [view.frame.y, list().scroll.y];
			scrollTo(list(), 0, offset - 200);
			await wait(100);
			expect(Math.abs(view.frame.y - y - 200)).toBeLessThan(2);
			// The list must not correct its scroll offset while it glides, because that would stop the
			// gliding.
			expect(list().scroll.y).toBe(offset - 200);
		}
		const { view } = onScreen()[0]!;
		const { y } = view.frame;
		emit(list(), 'topMomentumScrollEnd', {});
		await wait(1500);
		expect(Math.abs(view.frame.y - y)).toBeLessThan(2);
		await scroll(list(), 0);
		expect(textsOnScreen()[0]).toBe('Title');
	});
}
