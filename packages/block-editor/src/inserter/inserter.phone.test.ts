import {
	expect,
	find,
	findAll,
	open,
	paragraphs,
	savedHtml,
	scenario,
	scroll,
	tap,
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
