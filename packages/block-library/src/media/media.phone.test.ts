import {
	SITE,
	answering,
	block,
	expect,
	field,
	find,
	findAll,
	finishUpload,
	focusedView,
	group,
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
	wait,
} from '@veltrane/phone';

scenario('follows a video and a sound through a failure to the site', async () => {
	await open(paragraphs('One'));
	for (const [mediaType, mediaId, failure] of [
		['video', 901, /Failed to insert media/],
		['audio', 902, /Failed to insert audio/],
	] as const) {
		host.send('mediaAppend', { mediaType, mediaId, mediaUrl: `file:///${mediaType}` });
		reportUpload(mediaId, 3);
		await wait(500);
		await tap(failure);
		expect(host.requests('requestImageFailedRetryDialog').at(-1)).toEqual([mediaId]);
		finishUpload(mediaId, mediaId - 900, `${SITE}/${mediaId - 900}.mp3`);
		await wait(500);
		expect(await savedHtml()).toContain(`src="${SITE}/${mediaId - 900}.mp3"`);
	}
	find('MP3 audio file');
	host.send('mediaAppend', { mediaType: 'file', mediaId: 903, mediaUrl: 'file:///903.pdf' });
	reportUpload(903, 3);
	await wait(500);
	await tap(field(/903/).view);
	expect(host.requests('requestImageFailedRetryDialog').at(-1)).toEqual([903]);
});

scenario('puts media from the host below the container that is written in', async () => {
	await open(postOf(group(paragraphs('One', 'Two', 'Three')), paragraphs('Four', 'Five')));
	await tapInto('Three');
	host.send('mediaAppend', { mediaType: 'image', mediaId: 7, mediaUrl: `${SITE}/a.jpg` });
	await wait(500);
	const order = (await savedHtml()).match(/Three|a\.jpg|Four|Five/g);
	expect(order).toEqual(['Three', 'a.jpg', 'Four', 'Five']);
});

for (const galleryWithImageBlocks of [true, false]) {
	scenario(`fills a gallery ${galleryWithImageBlocks ? 'of blocks' : 'with a list'}`, async () => {
		const [first, second] = galleryWithImageBlocks ? [911, 912] : [913, 914];
		host.answer({
			requestMediaPickFrom: answering(
				[first, second].map((id) => ({ id, url: `file:///${id}`, type: 'image' })),
			),
		});
		host.answer({ fetchRequest: async () => [] });
		await open(paragraphs('One'), { galleryWithImageBlocks });
		await tap('insert-gallery-button');
		await wait(1000);
		await tap('Choose from device');
		await wait(1000);
		reportUpload(first, 1);
		finishUpload(second, 12);
		finishUpload(first, 11);
		await wait(500);
		expect(/vt-image-11[\s\S]*vt-image-12/.test(await savedHtml())).toBe(true);
		expect(host.requests('requestImageUploadCancel')).toEqual([]);
	});
}

scenario('shows a file and a picture beside a text, and leaves them as they are', async () => {
	const post = postOf(
		block(
			'file',
			'<div class="vt-block-file"><a href="a.pdf">Tides</a><a href="a.pdf" class="vt-block-file__button vt-element-button" download>Get</a></div>',
			{ href: 'a.pdf' },
		),
		block(
			'media-text',
			`<div class="vt-block-media-text is-stacked-on-mobile"><figure class="vt-block-media-text__media"><img src="${SITE}/a.jpg" alt="Dunes"/></figure><div class="vt-block-media-text__content">${paragraphs('Sand')}</div></div>`,
			{ mediaType: 'image' },
		),
	);
	await open(post);
	await wait(500);
	const [picture, text] = [find('Dunes').frame, field('Sand').view.frame];
	expect(picture.height > 100 && text.y >= picture.y + picture.height).toBe(true);
	expect(field('Get').view.frame.width < 200).toBe(true);
	expect(await savedHtml()).toBe(post);
});

scenario('leaves the text where a row becomes its picture, which is selected then', async () => {
	const row = `<div class="vt-block-media-text is-stacked-on-mobile"><figure class="vt-block-media-text__media"><img src="${SITE}/a.jpg" alt="Dunes"/></figure><div class="vt-block-media-text__content">${paragraphs('Sand')}</div></div>`;
	await open(block('media-text', row, { mediaType: 'image' }));
	await tap(find('Dunes'));
	await tap('Open Block Actions Menu');
	await tap('Transform block…');
	await tap('Image');
	await wait(1000);
	const picture = `<figure class="vt-block-image"><img src="${SITE}/a.jpg" alt="Dunes"/></figure>`;
	expect(await savedHtml()).toBe(postOf(block('image', picture), paragraphs('Sand')));
	await tap('Edit image');
});

scenario('leads back from a caption to its picture, film or sound by a tap', async () => {
	for (const [name, html, part, button] of [
		['image', `<img src="${SITE}/a.jpg" alt="Dunes"/>`, 'Dunes', 'Edit image'],
		['video', `<video controls src="${SITE}/a.mp4"></video>`, /^Video Block/, 'Edit video'],
		['audio', `<audio controls src="${SITE}/a.mp3"></audio>`, 'MP3 audio file', 'Replace audio'],
	] as const) {
		await open(block(name, `<figure class="vt-block-${name}">${html}</figure>`));
		await tap(findAll(/^(Image|Video|Audio) Block/)[0]!);
		await tapInto('');
		await type('Hi');
		await tap(findAll(part)[0]!);
		expect(focusedView()).toBe(undefined);
		find(button);
	}
	expect(host.requests('requestImageFullscreenPreview')).toEqual([]);
});

scenario('names its button again where a host never says that somebody backed out', async () => {
	host.answer({ requestMediaPickFrom: () => {} });
	const empty = '<figure class="vt-block-image"><img alt=""/></figure>';
	await open(postOf(paragraphs('One'), block('image', empty)));
	await tap('Add image');
	await wait(500);
	await tap('Choose from device');
	await wait(500);
	expect(findAll('Add image')).toHaveLength(0);
	await tapInto('One');
	await wait(500);
	find('Add image');
});
