import type * as hooks from '@veltrane/hooks';
import {
	answering,
	bundled,
	device,
	expect,
	fill,
	find,
	findAll,
	finishUpload,
	focusedView,
	handOver,
	host,
	open,
	paragraphs,
	reportUpload,
	savedHtml,
	scenario,
	submit,
	tap,
	tapInto,
	type,
	type View,
	views,
	wait,
} from '@veltrane/phone';
import { offerTiledGallery } from './offer-tiled-gallery';

const PAYWALL = '<!-- vt:zephra/paywall /-->';
const capabilities = { contactInfoBlock: true, layoutGridBlock: true, tiledGalleryBlock: true };

async function insert(title: string) {
	await tap('Add block');
	await fill(find('Search blocks'), title);
	await tap(`${title} block`);
	await wait(500);
}

async function undo() {
	host.send('onUndoPressed');
	await wait(500);
}

scenario('fills in a contact card, which a host of core blocks gets back whole', async () => {
	await open('', { capabilities });
	await insert('Contact Info');
	// The keyboard would write "Me@example.com".
	expect(find('Email').props.autoCapitalize).toBe('none');
	await fill(find('Email'), 'me@example.com');
	await fill(find('City'), 'Ulm');
	for (const [line, next] of [
		['Email', 'Phone number'],
		['Phone number', 'Street Address'],
		['City', 'State/Province/Region'],
	] as const) {
		await submit(find(line));
		expect(focusedView()).toBe(find(next));
	}
	await tap('Country');
	await submit(find('Country'));
	expect(focusedView()).toBe(undefined);
	const html = await savedHtml();
	expect(html).toMatch(/mailto:me@example.com[^]*zephra-address__city">Ulm/);
	await wait(1500);
	await fill(find('City'), 'Ulm, Danube');
	await undo();
	expect(await savedHtml()).toBe(html);

	await open(html, { capabilities: { ...capabilities, onlyCoreBlocks: true } });
	expect(findAll('City')).toHaveLength(0);
	expect(await handOver()).toMatchObject({ html, changed: false });
});

scenario('shows a contact card on the background that was chosen for it', async () => {
	await open('', { capabilities });
	await insert('Contact Info');
	await tap('Open Settings');
	await tap(/^Background/);
	await tap('Black');
	// On Android, colours are signed numbers.
	const isBlack = ({ props }: View) => Number(props.backgroundColor) >>> 0 === 0xff000000;
	expect(find('City').lineage.filter(isBlack).length).toBe(1);
	expect(Number(find('City').props.color) >>> 0).toBe(0xffffffff);
	await tap('Gradient');
	await tap(/^Vivid cyan blue to/);
	const card = views(findAll(/^Contact Info Block/)[0]);
	expect(card.filter(({ name }) => name.includes('LinearGradient')).length).toBe(1);
});

scenario('takes up a contact card again whose lines were all removed', async () => {
	await open(paragraphs('One'), { capabilities });
	await insert('Contact Info');
	for (const line of [/^Email Address Block/, /^Phone Number Block/, /^Address Block/]) {
		await tap(line);
		await tap('Open Block Actions Menu');
		await tap('Remove block');
		await wait(500);
	}
	await tapInto('One');
	await tap(/^Contact Info Block/);
	await tap('appender-button');
	await tap('Phone Number');
	await wait(500);
	find('Phone number');
});

scenario('shows the paywall of a post, and keeps that of a page', async () => {
	for (const postType of ['page', 'post']) {
		await open(PAYWALL, { postType });
		expect(findAll(/Subscriber-only/i).length > 0).toBe(postType === 'post');
		expect(await savedHtml()).toBe(PAYWALL);
	}
});

scenario('lays out a grid, writes in it, and takes columns away around the text', async () => {
	await open('', { capabilities });
	await insert('Layout Grid');
	await tap('Three');
	await wait(500);
	await tap(findAll('empty-grid-column')[2]!);
	await tap('appender-button');
	await tap('Paragraph');
	await type('Kept');
	expect(await savedHtml()).toMatch(/column3-tablet-grid__span-8[^]*<p>Kept</);
	await tap('Navigate Up');
	await tap('Navigate Up');
	await tap('Open Settings');
	await tap('One');
	const html = await savedHtml();
	expect(html).toMatch(/column1-desktop-grid__span-12[^]*<p>Kept</);
	expect(html.split('<!-- vt:zephra/layout-grid-column')).toHaveLength(2);

	await open(html, { capabilities });
	await tap(find(/^Paragraph Block/));
	await tap('Navigate Up');
	await tap('Navigate Up');
	await tap('Change vertical alignment');
	await tap('Align bottom');
	await wait(500);
	expect(await savedHtml()).toMatch(
		/are-vertically-aligned-bottom[^]*is-vertically-aligned-bottom/,
	);
	await undo();
	expect(await savedHtml()).toBe(html);
});

scenario('tiles pictures where the site offers the gallery, and reads them back', async () => {
	offerTiledGallery(bundled<typeof hooks>('packages/hooks/src/index.ts').addAction);
	const media = [1, 2, 3].map((id) => ({ id, url: `https://ex.org/${id}.jpg`, type: 'image' }));
	host.answer({ requestMediaPickFrom: answering(media), fetchRequest: async () => '{}' });
	await open('', { capabilities });
	await insert('Tiled Gallery');
	await tap('ADD MEDIA');
	await tap('Choose from device');
	await wait(500);
	const html = await savedHtml();
	expect(html).toContain('{"columns":2,"columnWidths":[["66.73360","33.26640"]],"ids":[1,2,3]}');

	await open(html, { capabilities });
	expect(findAll(/^Image Block/)).toHaveLength(3);
	expect(await handOver()).toMatchObject({ html, changed: false });

	await tap(find(/^Tiled Gallery Block/));
	for (let left = 2; left >= 0; left--) {
		await tap(findAll(/^Image Block/)[0]!);
		await tap('Open Block Actions Menu');
		await tap('Remove block');
		await wait(500);
		expect((await savedHtml()).split('<img')).toHaveLength(left + 1);
	}
	for (const back of [1, 2, 3]) {
		await undo();
		expect((await savedHtml()).split('<img')).toHaveLength(back + 1);
	}
	expect(await savedHtml()).toBe(html);
});

scenario('a tiled gallery keeps the texts by which an old-style host calls files', async () => {
	offerTiledGallery(bundled<typeof hooks>('packages/hooks/src/index.ts').addAction);
	device.hasOldStyleBridge = true;
	const media = ['F-51', 'F-52'].map((id) => ({ id, url: `file:///${id}.jpg`, type: 'image' }));
	host.answer({ requestMediaPickFrom: answering(media as never), fetchRequest: async () => '{}' });
	await open('', { capabilities });
	await insert('Tiled Gallery');
	await tap('ADD MEDIA');
	await tap('Choose from device');
	media.forEach(({ id }) => reportUpload(id as never, 1));
	await wait(1000);
	media.forEach(({ id }, index) => finishUpload(id as never, 900 + index));
	await wait(1000);
	const html = await savedHtml();
	device.hasOldStyleBridge = false;
	expect(html).not.toContain('file:');
});
