/** A writer who only hears the phone. */
import type * as Blocks from '@veltrane/blocks';
import {
	block,
	bundled,
	choose,
	escape,
	expect,
	field,
	fill,
	focusedView,
	heard,
	host,
	isIOS,
	listen,
	open,
	paragraphs,
	postOf,
	press,
	reading,
	reportUpload,
	savedHtml,
	scenario,
	sheets,
	submit,
	tap,
	type,
	wait,
} from '@veltrane/phone';

/** Long enough for iOS to read out first what a closed sheet had covered. */
const READING = 1500;

async function heardSoon(): Promise<string[]> {
	await wait(READING);
	return heard();
}

scenario('writes a post by what is read out', async () => {
	await open('', { initialTitle: '' });
	listen();
	await choose(/^Post title/);
	await type('Tides');

	await choose(/^Add paragraph block/);
	await type('See the dunes');
	field('See the dunes').select(8, 13);
	await choose('Link, button');
	await choose(/^Link to/);
	await fill(focusedView()!, 'example.com');
	await submit(focusedView()!);
	await wait(READING);
	await escape();
	await type(' now');

	await choose('Add block, button');
	await choose('Heading block, button');
	await type('Two');
	await choose('Change level, button');
	expect(reading()).toContain('Heading 2, button, selected');
	await choose('Heading 3, button');

	await heardSoon();
	await choose('Add block, button');
	await choose('Separator block, button');
	expect(await heardSoon()).toContain('Separator Block. Row 3, selected');
	await choose('Move block up from row 3 to row 2, button');
	expect(await heardSoon()).toEqual(['Separator Block. Row 2']);
	await choose('Move block up from row 2 to row 1, button', 'Move to top');
	await tap('Move to top');
	expect(await heardSoon()).toContain('Separator Block. Row 1');
	host.send('onUndoPressed');
	await heardSoon();
	host.send('onUndoPressed');
	expect(await heardSoon()).toEqual(['Separator Block. Row 3']);
	await choose('Open Block Actions Menu, button');
	await choose('Duplicate block, button');
	expect(await heardSoon()).toContain('Block duplicated');

	expect(reading().slice(0, 5)).toEqual([
		'Post title. Tides',
		'Paragraph Block. Row 1. See the dunes now, button',
		'Heading Block. Row 2. Level 3. Two, button',
		'Separator Block. Row 3, button',
		'Separator Block. Row 4, selected',
	]);
	const line = block('separator', '<hr class="vt-block-separator has-alpha-channel-opacity"/>');
	expect(await savedHtml()).toBe(
		postOf(
			paragraphs('See the <a href="http://example.com">dunes</a> now'),
			block('heading', '<h3 class="vt-block-heading">Two</h3>', { level: 3 }),
			line,
			line,
		),
	);
});

scenario('hears where a line of a list goes, and what an undo brings back', async () => {
	await open('');
	listen();
	await choose('Add block, button');
	await choose('List block, button');
	await type('Milk');
	await press('Enter');
	await type('Oat');
	await heardSoon();
	await choose('Indent, button');
	expect(await heardSoon()).toEqual(['List item Block. Row 1. Oat']);
	await press('Enter');
	await press('Enter');
	expect(await heardSoon()).toEqual(['List item Block. Row 2']);
	await press('Enter');
	expect(await heardSoon()).toEqual(['Paragraph Block. Row 2. Empty']);
	await type('Tea');
	await choose('Open Block Actions Menu, button');
	await choose('Remove block, button');
	expect(await heardSoon()).toContain('Block removed');
	host.send('onUndoPressed');
	expect(await heardSoon()).toEqual(['Paragraph Block. Row 2. Tea']);
	await type('s');
	expect(await savedHtml()).toContain('<p>Teas</p>');
});

scenario('comes to a new block once the sheet that it opens has gone', async () => {
	await open('');
	listen();
	await choose('Add block, button');
	await choose('Columns block, button');
	expect(await heardSoon()).toEqual([
		'Scrollable block menu opened. Select a block.',
		'Scrollable block menu closed.',
	]);
	await choose(/^50 .* 50 block/);
	expect(await heardSoon()).toEqual(['Columns Block. Row 1, selected']);
});

scenario('describes the picture beside a text, and hears of its failed upload', async () => {
	const row = (alt: string) =>
		block(
			'media-text',
			`<div class="vt-block-media-text is-stacked-on-mobile"><figure class="vt-block-media-text__media"><img src="file:///dunes.jpg" alt="${alt}" class="vt-image-5 size-full"/></figure><div class="vt-block-media-text__content">${paragraphs('One')}</div></div>`,
			{ mediaId: 5, mediaType: 'image' },
		);
	await open(row(''));
	listen();
	reportUpload(5, 3);
	expect((await heardSoon()).join()).toContain('Failed to insert media');
	await choose('Media & Text Block. Row 1. One, button');
	await choose('Open Settings, button');
	await choose(/^Alt Text/);
	await choose('Alt Text, field');
	await fill(focusedView()!, 'Dunes');
	await (isIOS ? choose('Close, button') : escape());
	expect(await savedHtml()).toBe(row('Dunes'));
});

scenario('meets each kind of block once, by its name and row', async () => {
	await open('');
	listen();
	const { createBlock, getBlockFromExample, getBlockTypes, serialize } = bundled<typeof Blocks>(
		'packages/blocks/src/index.ts',
	);
	for (const { name, title, example, parent, ancestor } of getBlockTypes()) {
		const sample = example ? getBlockFromExample(name, example) : createBlock(name);
		const html = parent || ancestor ? '' : serialize([sample]);
		if (!html) continue;
		await open(html);
		const met = reading();
		// The title, the block, and the place for another.
		expect(
			met.findIndex((saying) => saying.startsWith('Add ')),
			met.join('\n'),
		).toBe(2);
		expect(met[1]).toContain(`${title} Block. Row 1`);
		// Then it is named apart from what can be edited in it, unless it asks at once for a file.
		await choose(met[1]!);
		expect(sheets().length > 0 || /, selected$/m.test(reading().join('\n')), name).toBe(true);
	}
});
