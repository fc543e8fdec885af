/** Writing with a hardware keyboard. */
import {
	block,
	enter,
	escape,
	expect,
	isIOS,
	open,
	paragraphs,
	postOf,
	savedHtml,
	scenario,
	tabBack,
	tabStops,
	tap,
	type,
} from '@veltrane/phone';

scenario('leads from a block to its tools, past no other text', async () => {
	const picture = block(
		'image',
		'<figure class="vt-block-image"><img src="https://site.example/dunes.jpg" alt=""/></figure>',
	);
	await open(postOf(picture, paragraphs('One')));
	if (isIOS) {
		// On iOS the Tab key moves on through the following blocks to the toolbar, without selecting a block.
		await tap(/^Image Block/);
		expect(tabStops()).toContain('Paragraph Block. Row 2. One, button');
		expect(tabStops()).toContain('Open Settings, button');
	} else {
		await enter(/^Image Block/);
		await enter(/^Image Block/);
		expect(tabStops().slice(0, 3)).toEqual([
			'Document tools',
			'Add block, button',
			'Open Settings, button',
		]);
		expect(tabBack()).toMatch(/^Image Block/);
	}
});

scenario('leads past what a sheet has covered', async () => {
	await open(paragraphs('One'));
	await tap('Paragraph Block. Row 1. One');
	await tap('Open Settings');
	// The help text below the settings can't be pressed, so the Tab key of Android skips it.
	if (!isIOS) expect(tabStops().at(-1)).toBe('Add an anchor, field');
	await enter(/^Text, Default/);
	expect(tabStops()).toContain('Black, button');
	expect(tabStops()).not.toContain('Background, Default, button');
	await enter('Go back, button');
	expect(tabStops()).toContain('Background, Default, button');
});

scenario('stops at nothing without a name', async () => {
	await open(paragraphs('One'));
	await tap('Paragraph Block. Row 1. One');
	await tap('Add block');
	expect(tabStops()).not.toContain('');
	await escape();
	await tap('Link');
	await enter(/^Link to/);
	expect(tabStops()).not.toContain('button');
});

scenario('begins an empty post with what is typed at its prompt', async () => {
	await open('');
	await enter(isIOS ? 'Add paragraph block, button' : 'Start writing…, field');
	await type('One');
	expect(await savedHtml()).toBe(paragraphs('One'));
});
