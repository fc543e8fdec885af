/**
 * Tests files whose upload the editor or the host has stopped. They stay in the post until they are on the
 * site.
 */
import {
	SITE,
	answering,
	block,
	expect,
	find,
	findAll,
	finishUpload,
	handOver,
	host,
	open,
	paragraphs,
	postOf,
	reportUpload,
	savedHtml,
	scenario,
	tap,
	tapInto,
	type,
	unmount,
	wait,
} from '@veltrane/phone';
import { addToGallery, after, asked, gallery, picks, picture, replaceWith, site } from './testing';

const FAILED = /^Failed to insert/;
const UNSENT = /^Not on your site yet/;

/** Makes the host refuse all imports, as the simplest hosts do. */
const refuseImports = () =>
	host.answer({ requestMediaImport: (_url, answer) => answering(0 as never, '')(answer) });

/** Chooses an action from the menu of the selected block. */
async function choose(action: string): Promise<void> {
	await tap('Open Block Actions Menu');
	await tap(action);
	await wait(500);
}

for (const [answer, meaning] of [
	[3, 'failed'],
	[4, 'given up'],
] as const) {
	scenario(
		`photos whose upload ends with a closed draft come back and arrive, though the host calls them ${meaning}`,
		async () => {
			site();
			host.answer({
				requestImageUploadCancel: (id: number) => void setTimeout(() => reportUpload(id, answer)),
			} as never);
			await open(gallery([picture(1)], { linkTo: 'attachment', sizeSlug: 'medium' }));
			const ids = [600, 601, 602].map((id) => id + 10 * answer);
			await addToGallery(...ids);
			const draft = await savedHtml();
			unmount();
			await wait(1000);
			await open(draft);
			await wait(1000);
			expect(await savedHtml()).toBe(draft);
			expect(findAll(FAILED)).toHaveLength(3);
			for (const id of ids) {
				reportUpload(id, 1);
				finishUpload(id, id + 100);
			}
			await wait(1000);
			const html = await savedHtml();
			for (const id of ids.map((one) => one + 100)) {
				expect(html).toContain(`<a href="${SITE}/page/${id}"><img src="${SITE}/${id}-m"`);
			}
		},
	);
}

scenario('a photo that failed leaves the post if the writer says so', async () => {
	host.answer({ requestImageUploadCancel: (id: number) => reportUpload(id, 4) } as never);
	await open(postOf(picture(1), paragraphs('One')));
	await tap(/Image Block/);
	await replaceWith({ id: 681, url: 'file:///681.jpg', type: 'image' });
	reportUpload(681, 1);
	await wait(500);
	const draft = await savedHtml();
	unmount();
	await wait(500);
	await open(draft);
	await wait(500);
	expect(await savedHtml()).toContain('file:///681.jpg');
	find(FAILED);
	await tap(/Image Block/);
	await tap(/Image Block/);
	expect(host.requests('requestImageFailedRetryDialog')).toEqual([[681]]);
	reportUpload(681, 4);
	await wait(500);
	expect(await savedHtml()).not.toContain('file:///681.jpg');
});

[
	['image', 'jpg'],
	['video', 'mp4'],
	['audio', 'mp3'],
	['file', 'pdf'],
].forEach(([mediaType, ending], index) =>
	scenario(
		`undo brings back a file of the type ${mediaType} whose upload was cancelled, with a sign if the host refuses it`,
		async () => {
			refuseImports();
			await open(paragraphs('One'));
			const mediaId = 5001 + index;
			const mediaUrl = `file:///${mediaId}.${ending}`;
			host.send('mediaAppend', { mediaType: mediaType!, mediaId, mediaUrl });
			reportUpload(mediaId, 1);
			await wait(500);
			await choose('Remove block');
			expect(await after('onUndoPressed')).toContain(`"${mediaUrl}"`);
			await wait(500);
			expect(findAll(FAILED)).toHaveLength(1);
			await tap(mediaType === 'image' ? /Image Block/ : find(FAILED));
			expect(host.requests('requestImageFailedRetryDialog')).toEqual([[mediaId]]);
		},
	),
);

scenario('a file of which the host says nothing has a sign, stored or new', async () => {
	await open(picture(971).replaceAll(SITE, 'file://'));
	expect(findAll(UNSENT)).toHaveLength(0);
	await wait(5000);
	find(UNSENT);
	await tap(/Image Block/);
	await tap(/Image Block/);
	expect(host.requests('requestImageFailedRetryDialog')).toEqual([[971]]);
	reportUpload(971, 1);
	await wait(500);
	expect(findAll(UNSENT)).toHaveLength(0);

	for (const [index, mediaType] of ['image', 'video', 'audio', 'file'].entries()) {
		await open(paragraphs('One'));
		const mediaId = 972 + index;
		host.send('mediaAppend', { mediaType, mediaId, mediaUrl: `file:///${mediaId}` });
		await wait(1000);
		const sign = mediaType === 'audio' ? /^Failed to insert audio/ : UNSENT;
		expect(findAll(sign)).toHaveLength(0);
		await wait(5000);
		find(sign);
	}
});

scenario('a stored photo stays as it was read, though the host calls another one so', async () => {
	await open(paragraphs('One'));
	host.send('mediaAppend', { mediaType: 'image', mediaId: 981, mediaUrl: 'file:///new.jpg' });
	const stored = postOf(paragraphs('One'), picture(981).replaceAll(SITE, 'file://'));
	await open(stored);
	await wait(500);
	expect(await handOver()).toMatchObject({ html: stored, changed: false });
	await tapInto('One');
	await type('!');
	expect(await savedHtml()).not.toContain('vt-image-981');
});

scenario(
	'a new featured picture is that of the post also after it was removed and came back',
	async () => {
		const again = answering(992 as never, 'file:///992.jpg');
		host.answer({ requestMediaImport: (_url, answer) => again(answer) });
		await open(postOf(picture(3), paragraphs('One')), { featuredImageId: 3 });
		await tap(/Image Block/);
		await replaceWith({ id: 991, url: 'file:///991.jpg', type: 'image' });
		reportUpload(991, 1);
		await wait(500);
		await choose('Remove block');
		await after('onUndoPressed');
		finishUpload(992, 93);
		await wait(500);
		expect(host.requests('setFeaturedImage')).toEqual([[93]]);
	},
);

scenario('a stored file without a number has a sign, and a way to the site', async () => {
	refuseImports();
	const film =
		'<figure class="vt-block-video"><video controls src="file:///old.mp4"></video></figure>';
	await open(block('video', film));
	await tap(/Video Block/);
	for (const sign of [UNSENT, FAILED]) {
		await tap(find(sign));
		await wait(500);
		find(FAILED);
	}
	expect(host.requests('requestMediaImport')).toHaveLength(2);

	// The user can't tell from its name what the file contains, and is therefore asked to choose it again.
	const file = '<div class="vt-block-file"><a href="file:///old.pdf">Old</a></div>';
	await open(block('file', file, { href: 'file:///old.pdf', showDownloadButton: false }));
	await tap(/File Block/);
	await tap(find(UNSENT));
	find('Veltrane Media Library');
	expect(host.requests('requestMediaImport')).toHaveLength(2);
});

scenario('a failed photo keeps none of its gallery from its size', async () => {
	site();
	await open(gallery([picture(1)], { linkTo: 'attachment', sizeSlug: 'medium' }));
	await addToGallery(651, 652);
	reportUpload(651, 3);
	finishUpload(652, 752);
	await wait(1000);
	expect(await savedHtml()).toContain(`<a href="${SITE}/page/752"><img src="${SITE}/752-m"`);
});

scenario(
	'a photo that is cut while it uploads arrives as one of the gallery that it is in by then',
	async () => {
		site();
		await open(
			postOf(
				gallery([picture(1)], { linkTo: 'attachment', sizeSlug: 'medium' }),
				gallery([picture(2)], { linkTo: 'none' }),
			),
		);
		picks(671);
		await tap(findAll(/Image Block/).at(-1)!);
		await tap('Navigate Up');
		await tap('Add image');
		await tap('Choose from device');
		reportUpload(671, 1);
		await wait(500);
		await choose('Cut block');
		await tap(findAll(/Image Block/)[0]!);
		await choose('Paste block after');
		finishUpload(671, 771);
		await wait(1000);
		const html = await savedHtml();
		expect(html).toContain(`<a href="${SITE}/page/771"><img src="${SITE}/771-m"`);
		expect(await after('onUndoPressed')).not.toContain('771');
		expect(await after('onRedoPressed')).toBe(html);
	},
);

scenario('a photo leads to its own page after it has replaced one that did', async () => {
	site();
	const linked = `<figure class="vt-block-image"><a href="${SITE}/page/1"><img src="${SITE}/1" alt="" class="vt-image-1"/></a></figure>`;
	await open(block('image', linked, { id: 1, linkDestination: 'attachment' }));
	await tap(/Image Block/);
	await replaceWith({ id: 691, url: 'file:///691.jpg', type: 'image' });
	finishUpload(691, 791);
	await wait(1000);
	expect(await savedHtml()).toContain(`<a href="${SITE}/page/791"><img src="${SITE}/791-l"`);
});

scenario('beside a text, a photo leads to itself after it has replaced one that did', async () => {
	site();
	for (const [id, linkDestination, folder] of [
		[692, 'media', SITE],
		[693, 'attachment', `${SITE}/page`],
	] as const) {
		const row = `<div class="vt-block-media-text is-stacked-on-mobile"><figure class="vt-block-media-text__media"><a href="${folder}/1"><img src="${SITE}/1" alt="" class="vt-image-1 size-full"/></a></figure><div class="vt-block-media-text__content">${paragraphs('Beside')}</div></div>`;
		const link = { linkDestination, mediaLink: `${SITE}/page/1` };
		await open(block('media-text', row, { mediaId: 1, ...link, mediaType: 'image' }));
		await tapInto('Beside');
		await tap('Navigate Up');
		await replaceWith({ id, url: `file:///${id}.jpg`, type: 'image' }, 'Edit media');
		finishUpload(id, 792);
		await wait(1000);
		const html = await savedHtml();
		expect(html).toContain(`<a href="${folder}/792"><img src="${SITE}/792"`);
		expect(html).not.toContain('/page/1');
		// Some hosts don't report the page of a picture from the site.
		await replaceWith({ id: 793, url: `${SITE}/793`, type: 'image' }, 'Edit media');
		expect(await savedHtml()).toContain(`<a href="${folder}/793"><img src="${SITE}/793"`);
	}
});

scenario('a picture that is chosen again is described as before', async () => {
	const img = (kind = '') => `<img class="${kind}vt-image-1" alt="Dunes" src="${SITE}/1"/>`;
	const row = `<div class="vt-block-media-text is-stacked-on-mobile"><figure class="vt-block-media-text__media">${img('size-full ')}</figure><div class="vt-block-media-text__content">${paragraphs('In')}</div></div>`;
	const cover = `<div class="vt-block-cover"><span aria-hidden="true" class="vt-block-cover__background has-background-dim"></span>${img('vt-block-cover__image-background ')}<div class="vt-block-cover__inner-container">${paragraphs('In')}</div></div>`;
	host.answer({ requestMediaPickFrom: answering({ id: 1, url: `${SITE}/1`, type: 'image' }) });
	for (const [post, ...buttons] of [
		[block('image', `<figure class="vt-block-image">${img()}</figure>`, { id: 1 }), 'Edit image'],
		[block('media-text', row, { mediaId: 1, mediaType: 'image' }), 'Edit media'],
		[
			block('cover', cover, { url: `${SITE}/1`, id: 1, alt: 'Dunes', dimRatio: 50 }),
			'Edit image',
			'Replace',
		],
	] as const) {
		await open(post);
		await tap(/^(Image|Media & Text|Cover) Block/);
		for (const button of [...buttons, 'Choose from device']) await tap(button);
		expect(await savedHtml()).toContain('alt="Dunes"');
	}
});

scenario('a picture that is replaced twice in a row comes back in two steps', async () => {
	await open(picture(1));
	await tap(/Image Block/);
	await replaceWith({ id: 11, url: `${SITE}/11`, type: 'image' });
	await replaceWith({ id: 12, url: `${SITE}/12`, type: 'image' });
	expect(await after('onUndoPressed')).toContain(`${SITE}/11`);
	expect(await after('onUndoPressed')).toBe(picture(1));
});

scenario('many pictures that are added at once share the questions about them', async () => {
	site();
	await open(gallery([picture(1)], { linkTo: 'attachment', sizeSlug: 'medium' }));
	const ids = Array.from({ length: 40 }, (_, index) => 2000 + index);
	host.answer({
		requestMediaPickFrom: answering(
			ids.map((id) => ({ id, url: `${SITE}/${id}`, type: 'image' })) as never,
		),
	});
	await tap(/Image Block/);
	await tap('Navigate Up');
	await tap('Add image');
	const before = asked().length;
	await tap('Choose from device');
	await wait(1000);
	expect((await savedHtml()).match(/-m" alt/g)).toHaveLength(40);
	expect(asked().length - before).toBeLessThan(4);
});

scenario(
	'a report from a journey gets all its media, whatever happens to them on the way',
	async () => {
		const [photos, cover, film, file] = [[801, 802, 803], 804, 805, 806] as const;
		const all = [...photos, cover, film, file];
		site();
		refuseImports();
		host.answer({
			// This host reports a file that the editor has cancelled as if the user had cancelled it.
			requestImageUploadCancel: (id: number) => void setTimeout(() => reportUpload(id, 4)),
			mediaUploadSync: () => void setTimeout(() => all.forEach((id) => reportUpload(id, 3))),
			requestImageFailedRetryDialog(id: number) {
				reportUpload(id, 1);
				finishUpload(id, id + 100);
			},
		} as never);
		await open(postOf(paragraphs('One'), gallery([picture(1)], { linkTo: 'none' })));
		await addToGallery(...photos);
		const append = async (mediaType: string, mediaId: number, ending: string) => {
			host.send('mediaAppend', { mediaType, mediaId, mediaUrl: `file:///${mediaId}.${ending}` });
			reportUpload(mediaId, 1);
			await wait(500);
		};
		await append('image', cover, 'jpg');
		await choose('Transform block…');
		await tap('Cover');
		await append('video', film, 'mp4');
		await append('file', file, 'pdf');

		host.send('connectionStatusChange', { isConnected: false });
		all.forEach((id) => reportUpload(id, 11));
		await choose('Remove block');
		await after('onUndoPressed');
		await tap(/Video Block/);
		await choose('Cut block');
		await tapInto('One');
		await choose('Paste block after');
		const draft = await savedHtml();
		all.forEach((id) => expect(draft).toContain(`file:///${id}`));
		unmount();
		await wait(1000);

		host.send('connectionStatusChange', { isConnected: true });
		await open(draft);
		await wait(1000);
		expect(await savedHtml()).toBe(draft);
		expect(findAll(FAILED)).toHaveLength(all.length);
		for (const name of [/Video Block/, /Image Block/, /File Block/]) {
			for (const index of findAll(name).keys()) {
				await tap(findAll(name)[index]!);
				await tap(findAll(name)[index]!);
			}
		}
		await tap(/Cover Block/);
		await tap('Navigate Up');
		// A tap on the middle of the cover would hit its text, so the upper edge is tapped.
		await tap(find('cover-background').children[0]!.children[0]!);
		await wait(1000);
		const html = await savedHtml();
		expect(html).not.toContain('file:');
		all.forEach((id) => expect(html).toContain(`${SITE}/${id + 100}`));
	},
);

scenario('a film takes neither the still nor the subtitles of the one before it', async () => {
	const film = (name: string, still = '', subtitles = '') =>
		`<figure class="vt-block-video"><video controls${still} src="${SITE}/${name}.mp4">${subtitles}</video></figure>`;
	const old = film(
		'old',
		` poster="${SITE}/a.jpg"`,
		`<track src="${SITE}/a.vtt" kind="captions"/>`,
	);
	const tracks = [{ src: `${SITE}/a.vtt`, kind: 'captions' }];
	for (const [id, capabilities] of [
		[694, {}],
		[695, { reelixBlock: true, reelixV5Support: true }],
	] as const) {
		await open(block('video', old, { id: 1, tracks }), { capabilities });
		await tap(/^Video Block/);
		await replaceWith({ id, url: `file:///${id}.mp4`, type: 'video' }, 'Edit video');
		finishUpload(id, 794, `${SITE}/new.mp4`);
		await wait(500);
		const html = await savedHtml();
		expect(html).toContain(film('new'));
		expect(html).not.toContain('a.vtt');
	}
});
