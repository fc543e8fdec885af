/** The editor on a phone whose language is written from right to left. */
import {
	block,
	device,
	expect,
	find,
	findAll,
	isInReach,
	open,
	paragraphs,
	press,
	scenario,
	tap,
	tapInto,
	type,
	wait,
} from '@veltrane/phone';

device.isRTL = true;

scenario('shows the first buttons of a row that is wider than the screen', async () => {
	await open(paragraphs('One'));
	await tapInto('One');
	expect(isInReach(find('Add block'))).toBe(true);
	await press('Enter');
	await type('/');
	await wait(500);
	const offers = findAll(/ block$/, find('autocompleter'));
	expect(offers.length).toBeGreaterThan(5);
	expect(isInReach(offers[0]!)).toBe(true);
});

scenario('shows a chosen colour that is the last of its row', async () => {
	const paragraph = '<p class="has-text-color" style="color:#123456">One</p>';
	await open(block('paragraph', paragraph, { style: { color: { text: '#123456' } } }));
	await tapInto('One');
	for (const name of ['Open Settings', 'Text']) await tap(name);
	expect(isInReach(find('Custom'))).toBe(true);
});
