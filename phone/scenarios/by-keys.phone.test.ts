/** A writer with a keyboard that has keys. */
import {
	block,
	enter,
	expect,
	isIOS,
	open,
	paragraphs,
	postOf,
	savedHtml,
	scenario,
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
		// A key goes on past the blocks that follow, and selects none.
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
	}
});

scenario('begins an empty post with what is typed at its prompt', async () => {
	await open('');
	await enter(isIOS ? 'Add paragraph block, button' : 'Start writing…, field');
	await type('One');
	expect(await savedHtml()).toBe(paragraphs('One'));
});
