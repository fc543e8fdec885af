import {
	block,
	expect,
	fill,
	find,
	findAll,
	focusedView,
	host,
	open,
	paragraphs,
	savedHtml,
	scenario,
	scroll,
	sheets,
	tap,
	tapInto,
	touch,
	wait,
} from '@veltrane/phone';

scenario('reaches the last block at once while the menu still rises', async () => {
	await open(paragraphs('One'));
	void tap('Add block');
	await wait(150);
	expect(findAll('Vimeo block')).toEqual([]);
	await scroll(find('InserterUI-Blocks'), 2000);
	await tap('Vimeo block');
	expect(await savedHtml()).toContain('"providerNameSlug":"vimeo"');
});

scenario('takes the second of two quick taps neither for a block nor for the post', async () => {
	await open(paragraphs('One'));
	await touch(find('Add block'));
	await wait(150);
	await tap('Heading block');
	expect(sheets().length).toBe(1);
	expect(await savedHtml()).toBe(paragraphs('One'));

	await touch(find('Heading block'));
	await wait(350);
	expect(sheets().length).toBe(1);
	await wait(500);
	expect(sheets()).toEqual([]);
	expect(await savedHtml()).toContain('<h2');
});

scenario('leaves a new block selected when the menu gives back the keyboard', async () => {
	const card = block('zephra/contact-info', '<div class="vt-block-zephra-contact-info"></div>');
	for (const [html, write, place] of [
		[paragraphs('One'), () => tapInto('One'), 'row 2 to row 1'],
		[card, () => tap('City'), 'row 4 to row 3'],
	] as const) {
		await open(html, { capabilities: { contactInfoBlock: true } });
		await write();
		await tap('Add block');
		await tap('Separator block');
		await wait(500);
		expect(focusedView()).toBe(undefined);
		find(`Move block up from ${place}`);
	}
});

scenario('keeps the height of the search field while something is typed', async () => {
	await open(paragraphs('One'));
	await tap('Add block');
	const height = () => find('Search blocks').parent!.frame.height;
	const before = height();
	await fill(find('Search blocks'), 'quote');
	expect(height()).toBe(before);
});

scenario('shows the blocks again after a look at the patterns', async () => {
	const pattern = { id: 7, title: { raw: 'Hours' }, content: { raw: paragraphs('8 to 17') } };
	host.answer({ fetchRequest: async () => [pattern] });
	await open(paragraphs('One'), { capabilities: { reusableBlock: true } });
	await tap('Add block');
	await scroll(find('InserterUI-Blocks'), 300);
	// The lists have the same names as their tabs.
	for (const name of ['Synced patterns', 'Blocks']) {
		await tap(findAll(name).find(({ frame }) => frame.height < 60)!);
	}
	await tap('Heading block');
	expect(await savedHtml()).toContain('<h2');
});
