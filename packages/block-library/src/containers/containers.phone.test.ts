import {
	answering,
	block,
	drag,
	expect,
	field,
	fill,
	find,
	findAll,
	host,
	open,
	paragraphs,
	reveal,
	savedHtml,
	scenario,
	swipeSheetDown,
	tap,
	tapInto,
	type,
	type View,
	wait,
} from '@veltrane/phone';

async function insert(title: string) {
	await tap('add-block-button');
	await tap(title);
	await wait(500);
}

/** Taps a view near the end of the post, which the floating toolbar may cover. Scrolls to the end first. */
async function tapAbove(view: View) {
	await reveal(find('Add paragraph block'));
	await tap(view);
}

async function repeat(event: 'onUndoPressed' | 'onRedoPressed', times: number) {
	for (let step = 0; step < times; step++) {
		host.send(event);
		await wait(200);
	}
}

/** Returns the names of the post's blocks, in the order of the post. */
const names = async () => (await savedHtml()).match(/(?<=<!-- vt:)\w+/g)?.join(' ') ?? '';

// This test comes first, because patterns stay unavailable once a host has mounted the editor without them.
scenario('builds a landing page, rearranges it, takes it back and brings it again', async () => {
	const pattern = { id: 7, title: { raw: 'Hours' }, content: { raw: paragraphs('8 to 17') } };
	host.answer({
		fetchRequest: async (path) =>
			path.includes('/blocks/7') ? pattern : path.includes('/blocks') ? [pattern] : {},
		requestMediaPickFrom: answering({ id: 5, url: 'https://site.example/a.jpg', type: 'image' }),
	});
	await open('', { capabilities: { reusableBlock: true }, hostAppNamespace: 'Host' });
	await insert('Cover');
	await tap('Add image or video');
	await tap('Take a Photo');
	await type('Welcome');
	await insert('Buttons');
	await type('Buy');
	await tap('Navigate Up');
	await tap('Navigate Up');

	await insert('Columns');
	await tap('33 / 33 / 33');
	for (let column = 0; column < 3; column++) {
		await tapAbove(findAll('empty-container')[0]!);
		await tapAbove(find('appender-button'));
		await tap('Image');
		await tap('Take a Photo');
	}
	await tap('Navigate Up');
	await tap('Navigate Up');

	await tap('add-block-button');
	await fill(find('Search blocks'), 'Hour');
	await wait(500);
	await tap('Hours');

	await insert('Group');
	await tap('Open Settings');
	await tap('Background');
	await tap('#f78da7');
	await swipeSheetDown();
	await tap('appender-button');
	await tap('Paragraph');
	await type('Hello');
	await tap('Navigate Up');
	const above = 'cover paragraph buttons button columns column image column image column image';
	expect(await names()).toBe(`${above} block group paragraph`);
	const built = await savedHtml();
	expect(built).toContain('has-pale-pink-background-color');

	await reveal(field('8 to 17').view);
	await drag(field('Hello').view, field('8 to 17').view.frame.y);
	expect(await names()).toBe(`${above} group paragraph block`);
	const rearranged = await savedHtml();
	await repeat('onUndoPressed', 1);
	expect(await savedHtml()).toBe(built);
	await repeat('onUndoPressed', 30);
	expect(await savedHtml()).toBe('');
	await repeat('onRedoPressed', 31);
	expect(await savedHtml()).toBe(rearranged);
});

scenario('takes back the colours of a block one by one', async () => {
	const states = [paragraphs('Hi')];
	await open(states[0]!);
	await tapInto('Hi');
	await tap('Open Settings');
	for (const part of ['Text', 'Background']) {
		await tap(part);
		await tap('#f78da7');
		await tap('#cf2e2e');
		await tap('Go back');
		states.push(await savedHtml());
	}
	await repeat('onUndoPressed', 1);
	expect(await savedHtml()).toBe(states[1]);
	await repeat('onUndoPressed', 1);
	expect(await savedHtml()).toBe(states[0]);
	await repeat('onRedoPressed', 2);
	expect(await savedHtml()).toBe(states[2]);
});

scenario('takes back what was set since the settings were opened, and no more', async () => {
	const size = (height: string, comment = '') =>
		`<!-- vt:spacer ${comment}-->\n<div style="height:${height}" aria-hidden="true" class="vt-block-spacer"></div>\n<!-- /vt:spacer -->`;
	await open(size('100px'));
	await tap(/^Spacer Block/);
	for (let times = 0; times < 2; times++) {
		await tap('Open Settings');
		await tap('Increase');
		await swipeSheetDown();
	}
	await repeat('onUndoPressed', 1);
	expect(await savedHtml()).toBe(size('101px', '{"height":"101px"} '));
	await repeat('onUndoPressed', 1);
	expect(await savedHtml()).toBe(size('100px'));
	await repeat('onRedoPressed', 2);
	expect(await savedHtml()).toBe(size('102px', '{"height":"102px"} '));
});

scenario('writes buttons that stand side by side, and sets one', async () => {
	await open('');
	await insert('Buttons');
	await type('Buy');
	await tap('appender-button');
	await wait(500);
	await type('Ask');
	const [first, second] = findAll('button-box').map(({ frame }) => frame);
	expect(second!.y).toBe(first!.y);
	await tap('Open Settings');
	await tap('Button width');
	await tap('50%');
	expect(await savedHtml()).toMatch(/>Buy<[^]*width-50[^]*>Ask</);
});

scenario('adds an icon to a row that was stored without any', async () => {
	await open(block('social-links', '<ul class="vt-block-social-links"></ul>'));
	await tap('social-links-placeholder');
	await tap('appender-button');
	await tap('Facebook block');
	expect(await savedHtml()).toContain('<!-- vt:social-link-facebook /-->');
});

scenario('lays out columns, and writes in a group in one of them', async () => {
	await open('');
	await insert('Columns');
	await tap('33 / 66');
	await tap(findAll('empty-container')[0]!);
	await tap('appender-button');
	await tap('Group');
	await tap('appender-button');
	await tap('Paragraph');
	await type('Hello');
	expect(await savedHtml()).toMatch(/33\.33%[^]*vt-block-group[^]*<p>Hello<[^]*66\.66%/);
	for (let level = 0; level < 3; level++) await tap('Navigate Up');
	await tap('Open Settings');
	expect(findAll('Column 2').length).toBeGreaterThan(0);
});

scenario('sets the widths of columns, and where they and their buttons stand', async () => {
	await open('');
	await insert('Columns');
	await tap('33 / 66');
	await tap('Change vertical alignment');
	await tap('Align bottom');
	expect((await savedHtml()).match(/vertically-aligned-bottom/g)).toHaveLength(3);
	await tap('Open Settings');
	await tap(findAll(/^Current unit is/)[0]!);
	await tap('Pixels (px)');
	expect(await savedHtml()).toMatch(/flex-basis:33.33px[^]*flex-basis:66.66%/);
	await swipeSheetDown();

	await insert('Buttons');
	await type('Buy');
	const { x } = find('button-box').frame;
	await tap('Navigate Up');
	await tap('Change items justification');
	await tap('Justify items right');
	expect(await savedHtml()).toContain('{"layout":{"type":"flex","justifyContent":"right"}}');
	expect(find('button-box').frame.x).toBeGreaterThan(x + 100);
});

scenario('lets somebody align columns anew that say what nobody knows', async () => {
	const verticalAlignment = 'constructor';
	const column = `<div class="vt-block-column is-vertically-aligned-constructor">${paragraphs('One')}</div>`;
	const columns = `<div class="vt-block-columns are-vertically-aligned-constructor">${block('column', column, { verticalAlignment })}</div>`;
	const post = block('columns', columns, { verticalAlignment });
	await open(post);
	await tapInto('One');
	for (let level = 0; level < 2; level++) await tap('Navigate Up');
	expect(await savedHtml()).toBe(post);
	await tap('Change vertical alignment');
	await tap('Align bottom');
	expect((await savedHtml()).match(/vertically-aligned-bottom/g)).toHaveLength(2);
});
