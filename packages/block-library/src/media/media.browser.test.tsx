import { type MountOptions, mountEditor } from '@veltrane/preview/testing/mount-editor';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const block = (name: string, html: string, comment = '') =>
	`<!-- vt:${name} ${comment && `${comment} `}-->\n${html}\n<!-- /vt:${name} -->`;
const paragraph = (text: string) => block('paragraph', `<p>${text}</p>`);
const SITE = 'https://site.example/uploads';

async function open(options: MountOptions) {
	// The video service is off, because it would replace the video block for the rest of the runtime.
	const capabilities = { isAudioBlockMediaUploadEnabled: true };
	const editor = await mountEditor({
		title: 'Title',
		capabilities,
		host: { uploadTime: 600_000 },
		...options,
	});
	const { host } = editor;
	return {
		...editor,
		report: (mediaId: number | string, state: number) =>
			host.emit('mediaUpload', { mediaId, state, progress: 0.5 }),
		finish: (mediaId: number | string, mediaServerId: number) =>
			host.emit('mediaUpload', {
				mediaId,
				state: 2,
				mediaServerId,
				mediaUrl: `${SITE}/${mediaServerId}`,
			}),
	};
}

const press = (name: string | RegExp) =>
	userEvent.click(page.getByRole('button', { name }).first());
const choose = (text: string) => userEvent.click(page.getByText(text, { exact: true }));
const openSettings = () => userEvent.click(page.getByLabelText('Open Settings'));

async function addPictures(source: string, ...titles: string[]) {
	await press('Add image');
	await choose(source);
	for (const title of titles) {
		await userEvent.click(page.getByTitle(title));
	}
	await userEvent.click(page.getByRole('button', { name: 'Add', exact: true }));
}

test('uploads end in blocks that were never drawn, links included, and the host is asked once', async () => {
	const held = (id: (local: number) => number, url: (local: number) => string) =>
		[
			block(
				'image',
				`<figure class="vt-block-image"><a href="${url(1)}"><img src="${url(1)}" alt="" class="vt-image-${id(1)}"/></a></figure>`,
				`{"id":${id(1)},"linkDestination":"media"}`,
			),
			block(
				'video',
				`<figure class="vt-block-video"><video controls src="${url(2)}"></video></figure>`,
				`{"id":${id(2)}}`,
			),
			block(
				'file',
				`<div class="vt-block-file"><a href="${url(3)}">A</a></div>`,
				`{"id":${id(3)},"href":"${url(3)}","showDownloadButton":false}`,
			),
			block(
				'media-text',
				`<div class="vt-block-media-text is-stacked-on-mobile"><figure class="vt-block-media-text__media"><video controls src="${url(4)}"></video></figure><div class="vt-block-media-text__content">${paragraph('B')}</div></div>`,
				`{"mediaId":${id(4)},"mediaType":"video"}`,
			),
		].join('\n\n');
	const text = Array.from({ length: 400 }, (_, index) => paragraph(`Text ${index}`)).join('\n\n');
	const { finish, savedHtml, requests } = await open({
		html: `${text}\n\n${held(
			(n) => 800 + n,
			(n) => `file:///${n}`,
		)}`,
	});
	await expect.poll(() => requests('mediaUploadSync')).toHaveLength(1);
	for (const n of [1, 2, 3, 4]) {
		finish(800 + n, n);
	}
	expect((await savedHtml()).slice(text.length + 2)).toBe(
		held(
			(n) => n,
			(n) => `${SITE}/${n}`,
		),
	);
	expect(requests('mediaUploadSync')).toHaveLength(1);
});

test('a video is appended, fails, arrives and is set; a sound that is given up leaves its block empty', async () => {
	const { finish, host, savedHtml, report, requests } = await open({
		html: paragraph('One'),
		capabilities: {},
	});
	host.emit('mediaAppend', { mediaType: 'video', mediaId: 811, mediaUrl: 'file:///a.mp4' });
	report(811, 3);
	await userEvent.click(page.getByText(/Failed to insert media/));
	expect(requests('requestImageFailedRetryDialog')).toEqual([[811]]);
	await userEvent.keyboard('{Escape}');
	finish(811, 11);
	await openSettings();
	await choose('Muted');
	expect(await savedHtml()).toContain(
		`{"id":11} -->\n<figure class="vt-block-video"><video controls muted src="${SITE}/11">`,
	);

	host.emit('mediaAppend', { mediaType: 'audio', mediaId: 812, mediaUrl: 'file:///song.mp3' });
	report(812, 1);
	await expect.element(page.getByText('Uploading…')).toBeInTheDocument();
	report(812, 4);
	await expect.element(page.getByText('Add audio')).toBeInTheDocument();
	expect(await savedHtml()).toContain('<!-- vt:audio /-->');
});

test('a file gets the text of its button without changing the post, its title as text, and a preview if it is a PDF', async () => {
	const preview = (href: string, name: string) =>
		`<object class="vt-block-file__embed" data="${href}" type="application/pdf" style="width:100%;height:600px" aria-label="${name}"></object>`;
	const post = block(
		'file',
		`<div class="vt-block-file">${preview('a.pdf', 'Tides')}<a href="a.pdf">Tides</a><a href="a.pdf" class="vt-block-file__button vt-element-button" download></a></div>`,
		'{"href":"a.pdf","displayPreview":true}',
	);
	const { host, savedHtml, requests } = await open({ html: post });
	await expect.element(page.getByText('Download')).toBeVisible();
	expect(await host.requestHtml()).toMatchObject({ html: post, changed: false });

	await press(/File Block/);
	const pick = async (url: string, title: string) => {
		const picked = requests('requestMediaPickFrom').length;
		await press('Edit file');
		await choose('Veltrane Media Library');
		await expect.poll(() => requests('requestMediaPickFrom')).toHaveLength(picked + 1);
		await userEvent.keyboard('{Escape}');
		(requests('requestMediaPickFrom')[picked]![3] as (media: object) => void)({
			id: 5,
			url,
			title,
		});
	};
	await pick('q3.pdf', 'Q3');
	await expect.poll(savedHtml).toContain(preview('q3.pdf', 'Q3'));
	await pick('q3.zip', 'Q3 <final>.zip');
	await expect.poll(savedHtml).toMatch(/Q3 &lt;final(>|&gt;)\.zip<\/a>.*>Download</);
	expect(await savedHtml()).not.toContain('<object');
	await press('Link To');
	await expect.element(page.getByText('Copy file URL')).toBeVisible();
	expect(page.getByText('Show download button').query()).toBeNull();
});

test('the button of a file leads where its link does, not to what runs in its comment', async () => {
	const post = block(
		'file',
		'<div class="vt-block-file"><a href="a.pdf">Tides</a></div>',
		'{"href":"javascript:ran()","showDownloadButton":false}',
	);
	const { host, savedHtml } = await open({ html: post });
	expect(await host.requestHtml()).toMatchObject({ html: post, changed: false });
	await press(/File Block/);
	await openSettings();
	await choose('Show download button');
	await expect.poll(savedHtml).toContain('<a href="a.pdf" class="vt-block-file__button');
});

test('media are set beside a text, and change sides', async () => {
	const { savedHtml } = await open({
		html: block(
			'media-text',
			'<div class="vt-block-media-text is-stacked-on-mobile"><figure class="vt-block-media-text__media"></figure><div class="vt-block-media-text__content"></div></div>',
		),
	});
	await press(/Media area block\. Empty/);
	await choose('Veltrane Media Library');
	await userEvent.click(page.getByTitle('Dunes'));
	await press('Show media on right');
	await openSettings();
	await choose('Crop image to fill');
	expect(await savedHtml()).toMatch(
		/is-image-fill"><div .*vt:paragraph.*<figure .*background-image.*vt-image-2 size-full/s,
	);
});

test('pictures that are added to a gallery follow those it has, and take its settings once they are on the site', async () => {
	const own = block('image', '<figure class="vt-block-image"><img src="own.jpg" alt=""/></figure>');
	const { finish, host, savedHtml } = await open({
		html: block(
			'gallery',
			`<figure class="vt-block-gallery has-nested-images columns-default is-cropped">${own}\n\n${own}</figure>`,
			'{"linkTo":"attachment","sizeSlug":"medium"}',
		),
	});
	await press(/Gallery Block/);
	await addPictures('Choose from device', 'Dunes');
	await expect.poll(savedHtml).toContain('src="file:');
	finish(host.state.uploads[0]!.mediaId, 3);
	await expect
		.poll(savedHtml)
		.toContain('{"id":3,"sizeSlug":"medium","linkDestination":"attachment"}');
	expect(await savedHtml()).toContain(`is-cropped">${own}\n\n${own}\n\n`);

	await press(/Navigate Up/i);
	await openSettings();
	await choose('Link to');
	await choose('Media File');
	await expect.poll(savedHtml).toContain('<a href="own.jpg">');
	expect((await savedHtml()).match(/"linkDestination":"media"/g)).toHaveLength(3);
	host.emit('onUndoPressed');
	await expect
		.poll(savedHtml)
		.toContain(
			`"attachment","sizeSlug":"medium"} -->\n<figure class="vt-block-gallery has-nested-images columns-default is-cropped">${own}`,
		);
});

test('a gallery of the first generation is sorted while it uploads, and becomes one of blocks with its host', async () => {
	const { finish, host, savedHtml, report, requests } = await open({ html: paragraph('One') });
	host.emit('updateEditorSettings', { galleryWithImageBlocks: false });
	await userEvent.click(page.getByTestId('insert-gallery-button'));
	await choose('Choose from device');
	for (const title of ['Dunes', 'Lemons', 'Harbour']) {
		await userEvent.click(page.getByTitle(title));
	}
	await userEvent.click(page.getByRole('button', { name: 'Add', exact: true }));
	await expect.poll(savedHtml).toContain('src="file:');
	const [first, second, third] = host.state.uploads.map(({ mediaId }) => mediaId) as [
		number,
		number,
		number,
	];
	report(first, 1);
	finish(second, 22);
	report(third, 4);
	await userEvent.click(page.getByLabelText('image 2 of 2 in gallery').first());
	await press('Move Image Backward');
	await userEvent.click(page.getByText('Add caption').first());
	await userEvent.keyboard('Hi');
	finish(first, 21);
	expect(await savedHtml()).toMatch(/"ids":\[22,21\].*data-id="22".*>Hi<.*uploads\/21/s);
	expect(requests('requestImageUploadCancel')).toEqual([]);

	host.emit('updateEditorSettings', { galleryWithImageBlocks: true });
	expect(await savedHtml()).toMatch(/has-nested-images.*"id":22.*>Hi<.*"id":21/s);
});

test('media stand on the side that was chosen, also where lines begin on the right', async () => {
	const file = (name: string, side?: string) =>
		block(
			'file',
			`<div class="vt-block-file${side ? ` align${side}` : ''}"><a href="${SITE}/a">${name} اسم</a><a href="${SITE}/a" class="vt-block-file__button vt-element-button" download>${name} زر</a></div>`,
			JSON.stringify({ href: `${SITE}/a`, align: side }),
		);
	const files = [file('1'), file('2', 'left'), file('3', 'right')];
	await open({ locale: 'ar', html: files.join('\n\n') });
	const isOnRight = (text: string) => {
		const range = document.createRange();
		range.selectNodeContents(page.getByText(text, { exact: true }).element());
		const { left, right } = range.getBoundingClientRect();
		return left + right > window.innerWidth;
	};
	await expect.element(page.getByText('3 زر', { exact: true })).toBeVisible();
	const sides = ['1', '2', '3'].map((name) => [isOnRight(`${name} اسم`), isOnRight(`${name} زر`)]);
	expect(sides).toEqual([
		[true, true],
		[false, false],
		[true, true],
	]);
});
