import {
	device,
	expect,
	find,
	findAll,
	host,
	modulesRun,
	open,
	paragraphs,
	refuseSheets,
	scenario,
	sheets,
	tap,
	tapInto,
	touch,
	views,
	wait,
} from '@veltrane/phone';

scenario('shows the help when the host asks, and hands over to its support', async () => {
	await open(paragraphs('One'), { postType: 'page', capabilities: { supportSection: true } });
	const loadedPictures = () => modulesRun.filter(({ file }) => file.includes('help/images/'));
	expect(loadedPictures()).toEqual([]);
	host.send('showEditorHelp');
	await wait(1000);
	expect(findAll('How to edit your page').length).toBe(1);

	await tap('What is a block?');
	await wait(1000);
	expect(findAll('Welcome to the world of blocks').length).toBe(1);
	expect(loadedPictures().length).toBe(18);
	const first = views(sheets().at(-1)).find(({ name }) => name === 'RCTImageView')!;
	expect(first.frame.width).toBeGreaterThan(device.width - 5);
	await tap('Go back');
	await wait(1000);
	expect(findAll('Welcome to the world of blocks')).toEqual([]);

	await tap('Contact support');
	await tap('More support options');
	expect(host.requests('requestContactCustomerSupport')).toEqual([[]]);
	expect(host.requests('requestGotoCustomerSupportOptions')).toEqual([[]]);
	await tap('Go back');
	await wait(1000);
	expect(sheets()).toEqual([]);
});

scenario('opens the help though the menu of the host is still closing', async () => {
	await open(paragraphs('One'));
	refuseSheets(400);
	host.send('showEditorHelp');
	await wait(2000);
	await tap('Go back');
	expect(sheets()).toEqual([]);
});

scenario('opens sheets after one that was closed before iOS took it', async () => {
	await open(paragraphs('One'));
	await tapInto('One');
	refuseSheets(400);
	await touch(find('Open Settings'));
	// The settings close, because no block is selected any more.
	host.send('setFocusOnTitle');
	await wait(2000);
	await tap('Add block');
	expect(sheets().length).toBe(1);
});
