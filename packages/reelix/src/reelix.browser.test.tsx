import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const video = (comment = '') => `<!-- vt:reelix/video ${comment && `${comment} `}/-->`;

async function open(html: string, uploadTime = 600_000) {
	const editor = await mountEditor({
		html,
		title: 'Title',
		host: { hostsVideos: true, uploadTime },
	});
	await expect.poll(() => editor.host.state.unsupportedBlocks).toEqual([]);
	const { host, requests, savedHtml } = editor;
	return {
		host,
		requests,
		savedHtml,
		previews: () =>
			requests('fetchRequest').filter(([path]) => String(path).includes('oembed')).length,
		writes: () =>
			requests('postRequest').flatMap(([path, data]) =>
				String(path).endsWith('/meta') ? [data] : [],
			),
	};
}

const press = (name: string | RegExp) =>
	userEvent.click(page.getByRole('button', { name }).first());
const choose = (text: string) => userEvent.click(page.getByText(text, { exact: true }));
const openSettings = () => userEvent.click(page.getByLabelText('Open Settings'));

async function playerIsReady() {
	await expect.element(page.getByTestId('reelix-player')).toBeInTheDocument();
	await expect.element(page.getByText('Loading')).not.toBeInTheDocument();
}

async function pickFromDevice() {
	await choose('Choose from device');
	await press('Waves');
}

test('a film is uploaded, played and described, and the service gets exactly the changes', async () => {
	const { host, savedHtml, previews, requests, writes } = await open(video(), 300);
	await choose('Add video');
	await pickFromDevice();
	await playerIsReady();
	await expect.poll(savedHtml).toContain('"privacySetting":2');
	expect(await savedHtml()).toContain('"id":9,"guid":"Film0009"');

	await press('Play');
	expect(requests('requestEmbedFullscreenPreview')[0]![0]).toContain(
		'metadata_token=token-of-Film0009',
	);
	document.querySelector<HTMLDialogElement>('dialog.preview')!.close();

	await openSettings();
	await press(/^Title,/);
	await userEvent.fill(page.getByPlaceholder('Add title').last(), 'Tide');
	await choose('Privacy and Rating');
	await choose('Privacy');
	await choose('Private');
	await expect.poll(savedHtml).toContain('"isPrivate":true');
	expect([writes(), previews()]).toEqual([[], 1]);

	await host.save();
	await expect.poll(previews).toBe(2);
	expect(writes()).toEqual([{ id: 9, title: 'Tide', privacy_setting: 1, is_private: true }]);
	expect(host.site.videos.item('Film0009')).toMatchObject({ error: 'auth' });
});

test('opening changes nothing; a replacement that is given up restores the video, and another leaves nothing of it', async () => {
	const film = '"guid":"NotOurs1","poster":"p.jpg","videoRatio":56,"tracks":[{"src":"a.vtt"}]';
	const post = video(`{"caption":"Sea",${film}}`);
	const { host, savedHtml, requests } = await open(post);
	await playerIsReady();
	await press(/Reelix Block/);
	await openSettings();
	await expect.element(page.getByText(/not owned by this site/)).toBeVisible();
	expect(await host.requestHtml()).toMatchObject({ html: post, changed: false });
	expect(host.state.canUndo).toBe(false);
	await userEvent.keyboard('{Escape}');

	await press('Edit video');
	await pickFromDevice();
	await expect.element(page.getByTestId('reelix-uploading-video')).toBeVisible();
	host.uploads.fail(9001);
	await userEvent.click(page.getByText(/Failed to insert media/));
	expect(requests('requestImageFailedRetryDialog')).toEqual([[9001]]);
	await press('Remove');
	await expect.poll(savedHtml).toContain(`"caption":"Sea","id":7,${film}`);

	await press('Edit video');
	await choose('Veltrane Media Library');
	await press('Waves');
	await expect
		.poll(savedHtml)
		.toContain(
			'"title":"Waves","description":"","caption":"Sea","id":7,"guid":"Film0007","privacy',
		);
});

test('a film that only the phone has is shown as such, and goes to the site by a tap', async () => {
	const { requests } = await open(video('{"src":"file:///film.mp4"}'));
	await press(/Reelix Block/);
	await userEvent.click(page.getByText(/Not on your site yet/));
	await expect
		.poll(() => requests('requestMediaImport'))
		.toEqual([['file:///film.mp4', expect.anything()]]);
});

test('a burst of colours reaches the block whole', async () => {
	const { savedHtml } = await open(
		video(
			'{"guid":"Film0007","useAverageColor":false,"seekbarColor":"#111111","seekbarPlayedColor":"#222222"}',
		),
	);
	await press(/Reelix Block/);
	await openSettings();
	await choose('Playback Bar Color');
	for (const label of ['Main', 'Progress']) {
		await choose(label);
		await choose('Reset');
		await userEvent.click(page.getByLabelText('Go back').last());
	}
	await expect.poll(savedHtml).not.toContain('seekbar');
});

test('the video block of the core takes a hosted video, and an ordinary one in its place', async () => {
	const caption = '<figcaption class="vt-element-caption">Sea</figcaption>';
	const { host, savedHtml } = await open(
		`<!-- vt:video --><figure class="vt-block-video">${caption}</figure><!-- /vt:video -->`,
	);
	await choose('Add video');
	await choose('Veltrane Media Library');
	await press('Waves');
	await expect.poll(savedHtml).toContain('\nhttps://reelix.example/v/Film0007?');
	await expect
		.poll(() => document.querySelector('video')?.src)
		.toContain('metadata_token=token-of-Film0007');

	const typeAddress = async (address: string) => {
		await press('Edit video');
		await choose('Insert from URL');
		await userEvent.fill(page.getByPlaceholder('Type a URL'), address);
		await userEvent.keyboard('{Enter}');
	};
	await typeAddress('https://site.example/a.mp4');
	const ordinary = `<!-- vt:video -->\n<figure class="vt-block-video"><video controls src="https://site.example/a.mp4"></video>${caption}</figure>\n<!-- /vt:video -->`;
	await expect.poll(savedHtml).toBe(ordinary);

	for (const [provider, address] of [
		['youtube', 'https://youtu.be/a1b2c3'],
		['reelix', 'https://reelix.example/v/Film0007'],
	] as const) {
		await typeAddress(address);
		await expect.poll(savedHtml).toContain(`"providerNameSlug":"${provider}"`);
		expect(await savedHtml()).toContain(caption);
		// In a video that is already selected, the tap would play the film in a tab that covers this page.
		host.emit('updateHtml', { html: ordinary });
		await press(/Video Block/);
	}
});

test('a film that is less wide than usual is shown down to its controls', async () => {
	const { host } = await open('');
	const { videos } = host.site;
	const preview = videos.preview('https://films.example/v/Film0007')!;
	videos.preview = () => ({ ...preview, height: 360, html: preview.html.replace('270', '360') });
	host.emit('updateHtml', { html: video('{"guid":"Film0007"}') });
	await playerIsReady();
	const player = page.getByTestId('reelix-player').element();
	const room = player.parentElement!.clientHeight;
	await expect.poll(() => player.clientHeight).toBeLessThanOrEqual(room + 2);
});
