import {
	answering,
	block,
	emit,
	expect,
	fill,
	find,
	findAll,
	host,
	isIOS,
	misplaced,
	open,
	paragraphs,
	postOf,
	savedHtml,
	scenario,
	scroll,
	sheets,
	tap,
	tapInto,
	views,
	wait,
} from '@veltrane/phone';

const guid = 'a1B2c3D4';
const capabilities = { reelixBlock: true, reelixV5Support: true };
const mediaUrl = 'https://site.example/a.mp4';
const ITEM = { post_id: 7, title: 'a', privacy_setting: 0, duration: 9, original: mediaUrl };
const video = (comment = '') => `<!-- vt:reelix/video ${comment && `${comment} `}/-->`;

function serve(preview: object = { width: 4, height: 3 }) {
	const routes = {
		'/videos/': ITEM,
		'check-ownership': { 'video-belong-to-site': true },
		'v2/media/7': { id: 7, zephra_reelix_guid: guid },
		'v2/media/8': { id: 8 },
		oembed: { html: '<iframe src="https://reelix.example/embed"></iframe>', ...preview },
	};
	host.answer({
		fetchRequest: async (path) => Object.entries(routes).find(([part]) => path.includes(part))![1],
		postRequest: async () => ({ data: 200, metadata_token: 'T' }),
	});
}

const findPlayer = () =>
	views().find(
		({ props }) => props.testID === 'reelix-player' && Boolean(props.injectedJavaScript),
	)!;

async function report(mediaId: number, state: number, more: object = {}) {
	host.send('mediaUpload', { mediaId, state, progress: 0.5, ...more });
	await wait(500);
}

scenario('uploads a film through a failure, and sends its title after the save', async () => {
	serve();
	host.answer({ requestMediaPickFrom: answering({ id: 51, url: 'file:///a.mp4', type: 'video' }) });
	await open(video(), { capabilities });
	await tap('Add video');
	await tap('Choose from device');
	await report(51, 3);
	await tap(/Failed to insert media/);
	expect(host.requests('requestImageFailedRetryDialog')).toEqual([[51]]);
	await report(51, 1);
	await report(51, 2, {
		mediaUrl,
		mediaServerId: 7,
		metadata: isIOS ? { id: guid } : { reelixGUID: guid },
	});
	expect(await savedHtml()).toBe(
		video(`{"title":"a","id":7,"guid":"${guid}","privacySetting":0,"duration":9}`),
	);
	expect(misplaced()).toEqual([]);

	await tap('Open Settings');
	await tap('Playback Settings');
	await tap(/^Loop/);
	await tap('Go back');
	await tap(/^Description/);
	await fill(find('Description'), 'Sea');
	host.send('postHasBeenJustSaved');
	await wait(500);
	expect(await savedHtml()).toContain('"loop":true');
	expect(host.requests('postRequest').slice(1)).toEqual([
		['/vtnet/v2/reelix/meta', { id: 7, description: 'Sea' }],
	]);
});

scenario(
	'takes up uploads that began earlier, and asks the site for a GUID that the host does not tell',
	async () => {
		serve();
		await open([52, 53].map((id) => video(`{"id":${id},"src":"file:///${id}.mp4"}`)).join('\n\n'), {
			capabilities,
		});
		await wait(500);
		expect(host.requests('mediaUploadSync').length).toBe(1);
		await report(52, 2, { mediaUrl, mediaServerId: 7 });
		await report(53, 2, { mediaUrl, mediaServerId: 8 });
		expect(await savedHtml()).toContain(`"id":7,"guid":"${guid}"`);
		expect(findAll('Add video').length).toBe(1);
	},
);

scenario('asks for the GUID of an upload that ends out of sight', async () => {
	serve();
	const texts = Array.from({ length: 100 }, () => 'a');
	await open(postOf(video('{"id":54,"src":"file:///54.mp4"}'), paragraphs(...texts)), {
		capabilities,
	});
	await scroll(find('block-list'), Infinity);
	expect(findAll(/^Reelix Block/)).toEqual([]);
	await report(54, 2, { mediaUrl, mediaServerId: 7 });
	expect(await savedHtml()).toContain(`"id":7,"guid":"${guid}"`);
});

scenario(
	'asks eleven times more for a preview without a height, and then shows the player',
	async () => {
		serve({});
		await open(video('{"guid":"NoHeight"}'), { capabilities });
		await wait(500);
		const player = findPlayer();
		for (const message of [
			{ event: 'reelix_ready' },
			{ event: 'reelix_loading_state', state: 'loaded' },
		]) {
			emit(player, 'topMessage', { data: JSON.stringify({ type: 'message', ...message }) });
		}
		await wait(3000);
		find('Loading');
		await wait(20_000);
		expect(host.requests('fetchRequest').filter(([path]) => path.includes('oembed')).length).toBe(
			12,
		);
		expect(findAll('Loading')).toEqual([]);
	},
);

scenario('leads back from a caption to its film by a tap', async () => {
	serve();
	await open(video(`{"guid":"${guid}","caption":"Hi"}`), { capabilities });
	await tap(/^Reelix Block/);
	await tapInto('Hi');
	expect(findAll('Edit video')).toEqual([]);
	await tap(findPlayer());
	find('Edit video');
	expect(host.requests('requestEmbedFullscreenPreview')).toEqual([]);
});

scenario('writes colours that are still waiting when the settings close', async () => {
	serve();
	const colors = '"seekbarPlayedColor":"#222222","seekbarColor":"#111111","useAverageColor":false';
	await open(video(`{${colors},"guid":"${guid}"}`), { capabilities });
	await tap(/^Reelix Block/);
	await tap('Open Settings');
	await tap(/^Playback Bar Color/);
	await tap(/^Main/);
	const began = Date.now();
	await tap('Reset');
	expect(await savedHtml()).toContain('#111111');
	// Closes the palette, the colour panel and the settings.
	for (let screens = 3; screens > 0; screens--) {
		emit(sheets().at(-1)!, 'topRequestClose');
		await wait(50);
	}
	await wait(400);
	expect(sheets()).toEqual([]);
	expect((await savedHtml()).match(/#\d+/g)).toEqual(['#222222']);
	// The colours were written by the closing, not by the delay of two seconds.
	expect(Date.now() - began).toBeLessThan(2000);
});

scenario(
	'puts a finished replacement into its block, and undo brings the old video back',
	async () => {
		serve();
		host.answer({
			requestMediaPickFrom: answering({ id: 55, url: 'file:///c.mp4', type: 'video' }),
		});
		await open(video(`{"caption":"Sea","guid":"${guid}","poster":"p.jpg"}`), { capabilities });
		await tap(/^Reelix Block/);
		await tap('Edit video');
		await tap('Choose from device');
		await report(55, 1);
		await report(55, 2, { mediaUrl, mediaServerId: 7, metadata: { reelixGUID: 'NewFilm1' } });
		const replaced = await savedHtml();
		expect(replaced).toContain('"caption":"Sea","id":7,"guid":"NewFilm1","privacy');
		host.send('onUndoPressed');
		await wait(500);
		expect(await savedHtml()).toContain(`"guid":"${guid}","poster":"p.jpg"`);
		host.send('onRedoPressed');
		await wait(500);
		expect(await savedHtml()).toBe(replaced);
	},
);

scenario('sends a description whose post is saved as text', async () => {
	serve();
	await open(video(`{"guid":"${guid}"}`), { capabilities });
	await tap(/^Reelix Block/);
	await tap('Open Settings');
	await tap(/^Description/);
	await fill(find('Description'), 'Sea');
	host.send('toggleHTMLMode');
	await wait(500);
	expect(findAll(/^Reelix Block/)).toEqual([]);
	expect(await savedHtml()).toContain('"description":"Sea"');
	host.send('postHasBeenJustSaved');
	await wait(500);
	expect(host.requests('postRequest').slice(1)).toEqual([
		['/vtnet/v2/reelix/meta', { id: 7, description: 'Sea' }],
	]);
	host.send('toggleHTMLMode');
});

scenario('gives a post that is shown as text the GUIDs of its uploads', async () => {
	serve();
	const core =
		'<figure class="vt-block-video"><video controls src="file:///57.mp4"></video></figure>';
	const uploads = `${video('{"id":56,"src":"file:///56.mp4"}')}\n\n<!-- vt:video {"id":57} -->${core}<!-- /vt:video -->`;
	await open(uploads, { capabilities });
	host.send('toggleHTMLMode');
	await wait(500);
	for (const id of [56, 57]) {
		await report(id, 2, { mediaUrl, mediaServerId: 7, metadata: { reelixGUID: guid } });
	}
	const html = await savedHtml();
	expect(html).toContain(video(`{"id":7,"guid":"${guid}"}`));
	expect(html).toContain(`\nhttps://reelix.example/v/${guid}?`);
	host.send('toggleHTMLMode');
});

scenario('leaves an ordinary video as it is, beside one that becomes hosted', async () => {
	serve();
	const ordinary = block(
		'video',
		`<figure class="vt-block-video"><video loop src="${mediaUrl}" playsinline></video></figure>`,
	);
	await open(ordinary, { capabilities });
	expect(await savedHtml()).toBe(ordinary);
	host.send('mediaAppend', { mediaType: 'video', mediaId: 54, mediaUrl: 'file:///b.mp4' });
	await report(54, 1);
	await report(54, 2, { mediaUrl, mediaServerId: 7, metadata: { reelixGUID: guid } });
	expect(await savedHtml()).toContain(ordinary);
	expect(await savedHtml()).toContain(`\nhttps://reelix.example/v/${guid}?`);
});
