/** Writing with a screen reader, without seeing the screen. */
import type * as Blocks from '@veltrane/blocks';
import {
	answering,
	block,
	bundled,
	choose,
	escape,
	expect,
	field,
	fill,
	finishUpload,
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

/**
 * How many milliseconds to wait for announcements. On iOS they are delayed after a sheet closes, until the
 * screen reader has read what was below the sheet.
 */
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
	await heardSoon();
	await choose('Change level, Heading 2, button');
	expect(reading()).toContain('Heading 2, button, selected');
	await choose('Heading 3, button');
	expect(await heardSoon()).toEqual(['Heading Block. Row 2. Level 3. Two']);
	expect(reading()).toContain('Heading 3 Block. Row 2, selected');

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

	await choose('Add block, button');
	await choose('Quote block, button');
	await type('Salt');
	expect(reading()).toContain('Quote Block. Row 5');
	// Selects the quote, so that the next block is inserted after it, not in it.
	await choose('Navigate Up, button');
	await choose('Add block, button');
	await choose('Paragraph block, button');
	await type('Home');

	expect(reading().slice(0, 8)).toEqual([
		'Post title. Tides',
		'Paragraph Block. Row 1. See the dunes now, button',
		'Heading Block. Row 2. Level 3. Two, button',
		'Separator Block. Row 3, button',
		'Separator Block. Row 4, button',
		'Quote Block. Row 5. Salt, button',
		'Paragraph Block. Row 6, selected',
		'Start writing…, Home, field',
	]);
	const line = block('separator', '<hr class="vt-block-separator has-alpha-channel-opacity"/>');
	expect(await savedHtml()).toBe(
		postOf(
			paragraphs('See the <a href="http://example.com">dunes</a> now'),
			block('heading', '<h3 class="vt-block-heading">Two</h3>', { level: 3 }),
			line,
			line,
			block('quote', `<blockquote class="vt-block-quote">${paragraphs('Salt')}</blockquote>`),
			paragraphs('Home'),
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
	await choose('Add block, Columns, button');
	expect(await heardSoon()).toEqual(['Column Block. Row 3']);

	await choose(/^Add paragraph block/);
	await choose('Add block, button');
	await choose('Stack block, button');
	// The block is a group, but keeps the name of the variation that was chosen in the menu.
	expect(await heardSoon()).toContain('Stack Block. Row 2, selected');
	await choose('Move block up from row 2 to row 1, button');
	expect(await heardSoon()).toEqual(['Stack Block. Row 1']);
});

scenario('comes to the first of the pictures that were chosen for a new gallery', async () => {
	const chosen = [1, 2].map((id) => ({ id, url: `file:///${id}`, type: 'image' }));
	host.answer({ requestMediaPickFrom: answering(chosen) });
	await open('');
	listen();
	await choose('Add block, button');
	await choose('Gallery block, button');
	await choose('Choose from device, button');
	expect((await heardSoon()).at(-1)).toBe('Image Block. Row 1, selected');
});

scenario('knows in what it writes, and deletes that with its last words', async () => {
	const quote = `<blockquote class="vt-block-quote">${paragraphs('Salt')}</blockquote>`;
	await open(postOf(paragraphs('One'), block('quote', quote)));
	listen();
	await choose(/^Quote Block. Row 2/);
	await choose('Add block, button');
	await choose('Heading block, button');
	expect(reading().slice(1, 6)).toEqual([
		'Paragraph Block. Row 1. One, button',
		'Quote Block. Row 2',
		'Paragraph Block. Row 1. Salt, button',
		'Heading 2 Block. Row 2, selected',
		'Heading, field',
	]);
	for (let left = 2; left > 0; left--) {
		await choose('Open Block Actions Menu, button');
		await choose('Remove block, button');
	}
	expect(await savedHtml()).toBe(paragraphs('One'));
});

scenario('hears once what redo brings back', async () => {
	await open(paragraphs('One'));
	listen();
	await choose(/^Paragraph Block/);
	await choose('Add block, button');
	await choose('Separator block, button');
	host.send('onUndoPressed');
	await heardSoon();
	host.send('onRedoPressed');
	expect(await heardSoon()).toEqual(['Separator Block. Row 2, selected']);
});

scenario('hears that a picture is on its way, and that it has arrived', async () => {
	const picture =
		'<figure class="vt-block-image"><img src="file:///dunes.jpg" alt="" class="vt-image-5"/></figure>';
	await open(block('image', picture, { id: 5 }));
	listen();
	reportUpload(5, 1);
	reportUpload(5, 1);
	expect(await heardSoon()).toEqual(['Uploading…']);
	expect(reading()).toContain('Image Block. Row 1, button, busy');
	finishUpload(5, 70);
	expect(await heardSoon()).toEqual(['Upload complete']);
	expect(reading()).toContain('Image Block. Row 1, button');
});

scenario('describes the picture beside a text, and hears of its failed upload', async () => {
	const row = (alt: string) =>
		block(
			'media-text',
			`<div class="vt-block-media-text is-stacked-on-mobile"><figure class="vt-block-media-text__media"><img src="file:///salt.jpg" alt="${alt}" class="vt-image-6 size-full"/></figure><div class="vt-block-media-text__content">${paragraphs('One')}</div></div>`,
			{ mediaId: 6, mediaType: 'image' },
		);
	await open(row(''));
	listen();
	reportUpload(6, 3);
	expect((await heardSoon()).join()).toContain('Failed to insert media');
	// The block's label repeats the error, for users who missed the announcement.
	await choose(/^Media & Text Block. Row 1. One, Failed to insert media/);
	await choose('Open Settings, button');
	await choose(/^Alt Text/);
	await choose('Alt Text, field');
	await fill(focusedView()!, 'Dunes');
	await (isIOS ? choose('Close, button') : escape());
	expect(await savedHtml()).toBe(row('Dunes'));
});

scenario('comes upon a failed picture behind or beside a text, and is asked about it', async () => {
	const picture = (kind: string) => `<img class="${kind}vt-image-7" alt="" src="file:///7.jpg"`;
	const text = paragraphs('One');
	const background = `${picture('vt-block-cover__image-background ')} data-object-fit="cover"/>`;
	const posts = {
		Cover: block(
			'cover',
			`<div class="vt-block-cover"><span aria-hidden="true" class="vt-block-cover__background has-background-dim"></span>${background}<div class="vt-block-cover__inner-container">${text}</div></div>`,
			{ url: 'file:///7.jpg', id: 7, dimRatio: 50 },
		),
		'Media & Text': block(
			'media-text',
			`<div class="vt-block-media-text is-stacked-on-mobile"><figure class="vt-block-media-text__media">${picture('')}/></figure><div class="vt-block-media-text__content">${text}</div></div>`,
			{ mediaId: 7, mediaType: 'image' },
		),
	};
	const problem = 'Failed to insert media.\nTap for more info.';
	listen();
	await open(posts.Cover);
	reportUpload(7, 3);
	await heardSoon();
	await choose(`Cover Block. Row 1. One, ${problem}, button`);
	await tap('Navigate Up');
	await choose(`${problem}, button`);
	await open(posts['Media & Text']);
	await choose(`Media & Text Block. Row 1. One, ${problem}, button`);
	await choose(`Image, ${problem}`);
	expect(host.requests('requestImageFailedRetryDialog')).toEqual([[7], [7]]);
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
		// The screen reader meets the title, the block and then the button that adds another block.
		expect(
			met.findIndex((saying) => saying.startsWith('Add ')),
			met.join('\n'),
		).toBe(2);
		expect(met[1]).toContain(`${title} Block. Row 1`);
		// Selecting a block either opens a sheet that asks for a file, or adds ", selected" to the block's
		// label.
		await choose(met[1]!);
		expect(sheets().length > 0 || /, selected$/m.test(reading().join('\n')), name).toBe(true);
	}
});

scenario('tells a number once, and one button that adds blocks from the other', async () => {
	await open(
		postOf(
			block(
				'spacer',
				'<div style="height:40px" aria-hidden="true" class="vt-block-spacer"></div>',
				{
					height: '40px',
				},
			),
			block('group', '<div class="vt-block-group"></div>'),
		),
	);
	listen();
	await choose(/^Spacer Block/);
	await choose('Open Settings, button');
	await heardSoon();
	await choose('Height. Value is 40 Pixels (px)., adjustable', 'increment');
	expect(reading()).toContain('Height. Value is 41 Pixels (px)., adjustable');
	// Android announces a changed label itself, so the editor announces nothing there.
	expect(await heardSoon()).toEqual(isIOS ? ['41 Pixels (px) Height'] : []);
	await choose(/^Height/);
	await tap('Relative to root font size (rem)');
	expect(reading()).toContain('Height. Value is 41 rems., adjustable');
	await escape();
	await choose(/^Group Block/);
	expect(reading().filter((saying) => saying.startsWith('Add block'))).toEqual([
		'Add block, Group, button',
		'Add block, button',
	]);
});
