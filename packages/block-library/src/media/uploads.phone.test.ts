/**
 * Tests uploads that end while something else happens: the block is off the screen, HTML is typed, a change
 * is undone, or an answer is late.
 */
import {
	SITE,
	allowFault,
	answering,
	block,
	counts,
	device,
	expect,
	fill,
	find,
	findAll,
	focused,
	finishUpload,
	handOver,
	host,
	open,
	paragraphs,
	paste,
	postOf,
	reportUpload,
	reveal,
	savedHtml,
	scenario,
	tap,
	tapInto,
	type,
	clipboard,
	links,
	isIOS,
	submit,
	unmount,
	wait,
} from '@veltrane/phone';
import { addToGallery, after, asked, gallery, picks, picture, replaceWith, site } from './testing';

const listed = (ids: number[]) =>
	block(
		'gallery',
		`<figure class="vt-block-gallery columns-${Math.min(3, ids.length)} is-cropped"><ul class="blocks-gallery-grid">${ids.map((id) => `<li class="blocks-gallery-item"><figure><img src="${SITE}/${id}" alt="" data-id="${id}" class="vt-image-${id}"/><figcaption class="blocks-gallery-item__caption vt-element-caption">No ${id}</figcaption></figure></li>`).join('')}</ul></figure>`,
		{ ids, linkTo: 'none' },
	);
const texts = (count: number) => paragraphs(...Array.from({ length: count }, () => 'Text'));

async function scrollUntil(name: RegExp, isDrawn: boolean): Promise<void> {
	for (let turns = 0; turns < 30 && findAll(name).length > 0 !== isDrawn; turns++) {
		await reveal(findAll(/Paragraph Block/).at(-1)!);
		await wait(500);
	}
	expect(findAll(name).length > 0).toBe(isDrawn);
}

/**
 * Opens a post with the markup after thirty paragraphs, because the first rows of a post are never unmounted.
 */
async function openAmidText(html: string, props?: object): Promise<void> {
	await open(postOf(texts(30), html, texts(150)), props);
	await scrollUntil(/Image Block/, true);
}

async function scrollAway(): Promise<void> {
	await tap(findAll(/Paragraph Block/).at(-1)!);
	await scrollUntil(/Image Block/, false);
}

async function become(title: string): Promise<void> {
	await tap('Open Block Actions Menu');
	await tap('Transform block…');
	await tap(title);
}

async function typeHtml(): Promise<void> {
	host.send('toggleHTMLMode');
	await wait(500);
	await fill(find('html-view-content'), postOf(await savedHtml(), paragraphs('Typed')));
}

async function append(mediaId: number): Promise<void> {
	host.send('mediaAppend', { mediaType: 'image', mediaId, mediaUrl: `file:///${mediaId}.jpg` });
	reportUpload(mediaId, 1);
	await wait(500);
}

async function choose(action: string): Promise<void> {
	await tap('Open Block Actions Menu');
	await tap(action);
	await wait(500);
}

// This test must stay the first one, because it needs a runtime in which no file has been uploaded again.
scenario('a photo that undo brings back is sent again', async () => {
	await open(paragraphs('One'));
	await append(21);
	const mediaUrl = 'file:///thumbnail.jpg';
	host.send('mediaUpload', { mediaId: 21, state: 1, progress: 0.6, mediaUrl });
	await choose('Remove block');
	await after('onUndoPressed');
	await wait(1000);
	expect(host.requests('requestMediaImport').map(([url]) => url)).toEqual(['file:///21.jpg']);
});

scenario('a gallery out of sight hands its settings down', async () => {
	site();
	await openAmidText(gallery([picture(1)], { linkTo: 'attachment', sizeSlug: 'medium' }));
	await addToGallery(-101, -102);
	await scrollAway();
	await type('!');
	finishUpload(-101, 11);
	finishUpload(-102, 12);
	await wait(1000);
	const html = await savedHtml();
	expect(html).toContain(picture(1));
	for (const id of [11, 12]) {
		expect(html).toContain(`<a href="${SITE}/page/${id}"><img src="${SITE}/${id}-m"`);
	}
	expect(await after('onUndoPressed')).toBe(html.replace(/!(?!--)/, ''));
	expect(await after('onRedoPressed')).toBe(html);
	expect(host.requests('requestImageUploadCancel')).toEqual([]);
});

scenario('typed HTML keeps what is appended or arrives meanwhile', async () => {
	site();
	await open(gallery([picture(2)], { linkTo: 'attachment' }));
	await addToGallery(-111);
	await typeHtml();
	host.send('mediaAppend', {
		mediaType: 'file',
		mediaId: 112,
		mediaUrl: 'file:///Q3%20%3Cb%3E.pdf',
	});
	finishUpload(-111, 13);
	finishUpload(112, 14);
	await wait(500);
	host.send('toggleHTMLMode');
	await wait(1500);
	const html = await savedHtml();
	expect(html).toContain(
		`<a href="${SITE}/page/13"><img src="${SITE}/13-l" alt="" class="vt-image-13"`,
	);
	expect(html).toMatch(/Typed[^]+\{"id":14,[^]+\/14">Q3 &lt;b(>|&gt;)\.pdf<\/a>/);
});

scenario(
	'a file that is removed while it waits for its turn is cancelled when that comes',
	async () => {
		await open(paragraphs('One'));
		for (const mediaId of [171, 172]) {
			host.send('mediaAppend', { mediaType: 'video', mediaId, mediaUrl: `file:///${mediaId}` });
			await wait(500);
			await tap('Open Block Actions Menu');
			await tap('Remove block');
		}
		host.send('onUndoPressed');
		await wait(50);
		reportUpload(171, 1);
		reportUpload(172, 1);
		await wait(500);
		expect(host.requests('requestImageUploadCancel')).toEqual([[171]]);
	},
);

scenario(
	'files that are given up leave the same post behind, be it shown as HTML or not',
	async () => {
		const left: string[] = [];
		for (const first of [501, 511]) {
			const isText = first === 511;
			const ids = Array.from({ length: 7 }, (_, index) => first + index);
			const post = postOf(
				gallery([picture(first, 'Mine'), picture(9)]),
				listed([first + 1, 9, first + 2]),
			);
			await open(post.replaceAll(`${SITE}/5`, 'file:///5'), { galleryWithImageBlocks: false });
			for (const [index, mediaType] of ['image', 'video', 'audio', 'file'].entries()) {
				const mediaId = first + 3 + index;
				host.send('mediaAppend', { mediaType, mediaId, mediaUrl: `file:///${mediaId}` });
				await wait(300);
			}
			if (isText) host.send('toggleHTMLMode');
			await wait(500);
			const draft = await savedHtml();
			ids.forEach((id) => expect(draft).toContain(`file:///${id}`));
			ids.forEach((id) => reportUpload(id, 1));
			ids.forEach((id) => reportUpload(id, 4));
			await wait(500);
			left.push(await savedHtml());
			if (isText) host.send('toggleHTMLMode');
		}
		expect(left[0]).not.toContain('file:');
		expect(left[1]).toBe(left[0]);
	},
);

scenario('undo and redo bring no file of the phone back', async () => {
	await open(paragraphs('One'));
	host.send('mediaAppend', { mediaType: 'video', mediaId: 121, mediaUrl: 'file:///a.mp4' });
	reportUpload(121, 1);
	await wait(1500);
	await tapInto('One');
	await type('!');
	await wait(1500);
	finishUpload(121, 15);
	// A late report of progress, although the file is already on the site.
	reportUpload(121, 1);
	const done = await savedHtml();
	const untyped = done.replace('One!', 'One');
	expect(await after('onUndoPressed')).toBe(untyped);
	expect(await after('onUndoPressed')).toBe(paragraphs('One'));
	expect(await after('onRedoPressed')).toBe(untyped);
	expect(await after('onRedoPressed')).toBe(done);
});

scenario('a featured picture is replaced out of sight, in its size', async () => {
	site();
	await openAmidText(picture(3), { featuredImageId: 3 });
	host.answer({ requestMediaPickFrom: answering({ id: 131, url: 'file:///131', type: 'image' }) });
	await tap(/Image Block/);
	await tap('Edit image');
	await tap('Choose from device');
	await scrollAway();
	await type('!');
	finishUpload(131, 16);
	await wait(1000);
	expect(await savedHtml()).toContain(`src="${SITE}/16-l"`);
	expect(await after('onUndoPressed')).toContain(`src="${SITE}/16-l"`);
	expect(host.requests('setFeaturedImage')).toEqual([[16]]);
});

scenario('a gallery is linked while it uploads, and given another size', async () => {
	site();
	await open(gallery([picture(4)], { linkTo: 'none' }));
	await addToGallery(141);
	await tap('Navigate Up');
	await tap('Open Settings');
	await tap(/^Link to/);
	await tap('Attachment Page');
	expect(await savedHtml()).toContain(`href="${SITE}/page/4"`);
	finishUpload(141, 17);
	await wait(1000);
	await tap(/^Resolution/);
	await tap('Medium');
	for (const id of [4, 17]) {
		expect(await savedHtml()).toContain(`<a href="${SITE}/page/${id}"><img src="${SITE}/${id}-m"`);
	}
});

scenario('a list of pictures is captioned and given another size', async () => {
	site();
	await open(listed([5, 6]), { galleryWithImageBlocks: false });
	await tapInto('No 6');
	await type('b');
	await tapInto('No 5');
	await type('a');
	await tap(find(/^image 2 of 2/));
	await tap('Open Settings');
	await tap(/^Image size/);
	await tap('Medium');
	expect(await savedHtml()).toMatch(/5-m".*>No 5a<.*6-m".*>No 6b</);
});

scenario(
	'a caption in a list keeps what is typed as the upload of its picture begins',
	async () => {
		await open(listed([183]).replaceAll(`${SITE}/183`, 'file:///183'), {
			galleryWithImageBlocks: false,
		});
		await tapInto('No 183');
		device.lag = () => 60;
		focused().type('!');
		reportUpload(183, 1);
		await wait(500);
		device.lag = undefined;
		await type('?');
		expect(await savedHtml()).toContain('No 183!?');
	},
);

for (const galleryWithImageBlocks of [true, false]) {
	const kind = galleryWithImageBlocks ? 'image blocks' : 'listed pictures';
	scenario(`many ${kind} cost one request, and a key stroke no more than few`, async () => {
		site();
		const work = [];
		for (const length of [4, 40]) {
			const ids = Array.from({ length }, (_, index) => 1000 * length + index);
			const post = galleryWithImageBlocks
				? gallery(
						ids.map((id) => picture(id, `No ${id}`)),
						{ linkTo: 'none' },
					)
				: listed(ids);
			const askedBefore = asked().length;
			await open(post, { galleryWithImageBlocks });
			expect(await handOver()).toMatchObject({ html: post, changed: false });
			expect(asked().length - askedBefore).toBeLessThan(2);
			await tapInto(`No ${ids[1]}`);
			await type('ab');
			const before = counts.cloned;
			await type('c');
			work.push(counts.cloned - before);
		}
		expect(work[1]).toBe(work[0]);
	});
}

scenario('a sound becomes a file, whose address is copied, and a sound again', async () => {
	site();
	await open(paragraphs('One'));
	host.send('mediaAppend', { mediaType: 'audio', mediaId: 151, mediaUrl: 'file:///a.mp3' });
	reportUpload(151, 1);
	await wait(500);
	await become('File');
	finishUpload(151, 18);
	await wait(500);
	await tap('Link To');
	await tap('Copy file URL');
	expect(clipboard.text).toBe(`${SITE}/18`);
	find('Copied!');
	await wait(1000);
	find('Copy file URL');
	await open(await savedHtml());
	await tap(/File Block/);
	await become('Audio');
	expect(await savedHtml()).toContain(`<audio controls src="${SITE}/18">`);
	host.send('onUndoPressed');
	expect(await savedHtml()).toContain('vt:file');
	expect(host.requests('requestImageUploadCancel')).toEqual([]);
});

scenario('a late import leaves the picture that was chosen meanwhile', async () => {
	await open(
		block('image', '<figure class="vt-block-image"><img src="file:///old.jpg" alt=""/></figure>'),
	);
	host.answer({ requestMediaPickFrom: answering({ id: 19, url: `${SITE}/19`, type: 'image' }) });
	await tap(/Image Block/);
	expect(host.requests('requestMediaImport')).toEqual([]);
	find(/^Not on your site yet/);
	await tap(/Image Block/);
	await wait(500);
	await tap('Edit image');
	await tap('Choose from device');
	answering(161, 'file:///imported')(...host.requests('requestMediaImport')[0]!);
	expect(await savedHtml()).toContain(`src="${SITE}/19"`);
});

scenario('a photo that takes long to come leaves the one that was chosen after it', async () => {
	await open(picture(1));
	await tap(/Image Block/);
	for (let questions = 0; questions < 2; questions++) {
		await tap('Edit image');
		await tap('Choose from device');
	}
	const [first, second] = host.requests('requestMediaPickFrom');
	answering({ id: 21, url: `${SITE}/21`, type: 'image' })(...second!);
	answering({ id: 20, url: `${SITE}/20`, type: 'image' })(...first!);
	await wait(500);
	expect(await savedHtml()).toContain(`src="${SITE}/21"`);

	await tap('Edit image');
	await tap('Choose from device');
	const third = host.requests('requestMediaPickFrom').at(-1)!;
	await tap('Edit image');
	await tap('Insert from URL');
	await fill(find('Type a URL'), `${SITE}/typed.png`);
	await submit(find('Type a URL'));
	await wait(1500);
	answering({ id: 2822, url: 'file:///2822.jpg', type: 'image' })(...third);
	await wait(500);
	reportUpload(2822, 1);
	expect(await savedHtml()).toContain(`src="${SITE}/typed.png"`);
	expect(host.requests('requestImageUploadCancel')).toEqual([[2822]]);
});

['Cover', 'Media & Text', 'File', 'Gallery', 'Gallery'].forEach((title, index) =>
	scenario(`an import is answered after its picture has become a ${title}: ${index}`, async () => {
		const [id, file] = [181 + index, `file:///pasted-${index}`];
		const props = { galleryWithImageBlocks: index < 4 };
		await open(paragraphs('One'), props);
		await tapInto('One');
		await paste('', '', [file]);
		await tap(/Image Block/);
		await become(title);
		await wait(500);
		const unanswered = await savedHtml();
		answering(id, `${file}-imported`)(...host.requests('requestMediaImport')[0]!);
		await wait(500);
		expect(await savedHtml()).toContain(`"${file}-imported"`);
		finishUpload(id, 50 + index);
		await wait(500);
		const html = await savedHtml();
		expect(html).toContain(`"${SITE}/${50 + index}"`);
		expect(html).not.toContain('file:/');
		expect(await after('onUndoPressed')).toContain(`src="${SITE}/${50 + index}"`);
		expect(host.requests('requestImageUploadCancel')).toEqual([]);

		await open(unanswered, props);
		const [, again, ...others] = host.requests('requestMediaImport');
		expect(others).toEqual([]);
		answering(id + 10, `${file}-again`)(...again!);
		await wait(500);
		expect(await savedHtml()).toContain(`"${file}-again"`);
	}),
);

scenario('a typed address becomes a film that plays outside the post, or an embed', async () => {
	const typeAddress = async (url: string) => {
		await tap('Insert from URL');
		await fill(find('Type a URL'), `${url} `);
		await submit(find('Type a URL'));
		await wait(1500);
	};
	await open(paragraphs('One'));
	await tap('insert-video-button');
	await typeAddress(`${SITE}/a.mp4`);
	expect(await savedHtml()).toContain(`<video controls src="${SITE}/a.mp4">`);
	await tap('Play');
	expect(links).toEqual(isIOS ? [] : [`${SITE}/a.mp4`]);
	const strange = '<video controls src="bank://pay?token=1"></video>';
	await open(block('video', `<figure class="vt-block-video">${strange}</figure>`));
	await tap(/Video Block/);
	allowFault(/with URL: bank:\/\/pay$/m);
	await tap('Play');
	await wait(500);
	expect(links).toHaveLength(isIOS ? 0 : 1);

	for (const [name, title, replace] of [
		['video', /^Video Block/, 'Edit video'],
		['audio', /^Audio Block/, 'Replace audio'],
	] as const) {
		await open(
			block(
				name,
				`<figure class="vt-block-${name} alignleft own"><${name} controls src="${SITE}/a.mp4"></${name}><figcaption class="vt-element-caption">Sea</figcaption></figure>`,
				{ align: 'left', className: 'own' },
			),
		);
		await tap(title);
		await tap(replace);
		await typeAddress('https://youtu.be/a');
		expect(await savedHtml()).toMatch(
			/vt:embed .*"providerNameSlug".*"align":"left","className":"own.*<figcaption class="vt-element-caption">Sea</s,
		);
	}
});

['Video', 'Audio', 'File', 'Media & Text', 'Gallery'].forEach((title, index) =>
	scenario(`${title} is added from the menu, cancelled, fails and is tried again`, async () => {
		const [given, kept] = [200 + index, 210 + index];
		const onPhone = isIOS ? 'ph://' : 'content://media/';
		const pick = async (id: number) => {
			const media = { id, url: `${onPhone}${id}`, title: 'A', type: 'image' };
			host.answer({
				requestMediaPickFrom: (_source, _types, isMultiple, answer) =>
					answering(isMultiple ? [media] : media)(answer),
			});
			await tap('Veltrane Media Library');
			reportUpload(id, 1);
			await wait(500);
		};
		await open('', { capabilities: { isAudioBlockMediaUploadEnabled: true } });
		await tap('Add block');
		await tap(find(`${title} block`, find('Blocks menu')));
		if (title === 'Media & Text') {
			await tap(/block\. Empty$/);
		}
		await wait(500);
		await pick(given);
		reportUpload(given, 4);
		expect(await savedHtml()).not.toContain(onPhone);

		await tap(/block\. Empty$/);
		await pick(kept);
		reportUpload(kept, 3);
		await wait(500);
		find(/^Failed to insert/);
		reportUpload(kept, 1);
		finishUpload(kept, 30 + index);
		await wait(500);
		expect(findAll(/^Failed to insert/)).toHaveLength(0);
		expect(await savedHtml()).toContain(`"${SITE}/${30 + index}"`);
		expect(await after('onUndoPressed')).not.toContain(onPhone);
	}),
);

scenario(
	'a list that uploads becomes image blocks, and a closed editor misses no end',
	async () => {
		site();
		const post = listed([221, 222]).replace(/https:\/\/site\.example/g, 'file://');
		await open(post, { galleryWithImageBlocks: false });
		reportUpload(221, 1);
		host.send('updateEditorSettings', { galleryWithImageBlocks: true });
		await wait(500);
		finishUpload(221, 41);
		const half = await savedHtml();
		expect(half).toMatch(/has-nested-images[^]+"id":41[^]+No 221[^]+file:\/\/\/222/);
		unmount();
		await wait(500);
		finishUpload(222, 42);
		await open(half);
		expect(await handOver()).toMatchObject({
			html: half
				.replace('file:///222', `${SITE}/42-l`)
				.replace(/(:|image-)222/g, (_, before) => `${before}42`),
			changed: true,
		});
		expect(host.requests('requestImageUploadCancel')).toEqual([]);
	},
);

scenario(
	'hosts may have nulls for what they lack, texts for the numbers of the site, and a list for one file',
	async () => {
		await open(picture(1));
		await tap(/Image Block/);
		await replaceWith({ id: '31', url: `${SITE}/31`, type: 'image', alt: null, caption: null });
		const picked = await savedHtml();
		await replaceWith([{ id: 231, url: 'file:///231', type: 'image' }]);
		host.send('mediaUpload', {
			mediaId: 231,
			state: 2,
			mediaServerId: '32',
			mediaUrl: `${SITE}/32`,
		});
		await open(postOf(picked, await savedHtml()));
		expect(findAll(/Problem displaying/)).toHaveLength(0);
		expect(await savedHtml()).toMatch(/"id":31,[^]+"id":32,/);
		host.send('mediaAppend', { mediaType: 'image', mediaId: 232, mediaUrl: 'file:///232' });
		const nowhere = { mediaId: 232, state: 2, mediaServerId: null, mediaUrl: `${SITE}/232` };
		host.send('mediaUpload', nowhere as never);
		expect(await savedHtml()).toContain(
			`<!-- vt:image -->\n<figure class="vt-block-image"><img src="${SITE}/232"`,
		);
		host.send('featuredImageIdNativeUpdated', { featuredImageId: '32' as never });
		await wait(300);
		find('Featured');

		await tap('Add block');
		await tap(find('File block', find('Blocks menu')));
		await wait(500);
		host.answer({
			requestMediaPickFrom: answering({ id: 33, url: `${SITE}/33.pdf`, title: null } as never),
		});
		await tap('Veltrane Media Library');
		expect(await savedHtml()).toContain(`<a href="${SITE}/33.pdf">33.pdf</a>`);
	},
);

for (const name of ['951', 'B84E-51']) {
	scenario(`a draft that is closed while "${name}" uploads gets all its files`, async () => {
		const file = `file:///of-${name.length}`;
		const end = { mediaId: name, state: 2, mediaServerId: 33, mediaUrl: `${SITE}/33` };
		host.answer({
			requestMediaPickFrom: (_source, _types, isMultiple, answer) => {
				const media = { id: name, url: file, type: 'image' };
				answering((isMultiple ? [media] : media) as never)(answer);
			},
		});
		await open(picture(1), { initialHtmlModeEnabled: false });
		await tap(/Image Block/);
		await replaceWith({ id: name, url: file, type: 'image' });
		for (const mediaType of ['image', 'video', 'audio', 'file']) {
			host.send('mediaAppend', { mediaType, mediaId: name, mediaUrl: file });
			await wait(300);
			if (mediaType === 'image') await become('Media & Text');
		}
		const draft = await savedHtml();
		expect(draft.match(new RegExp(`[iI]d":"?${name}`, 'g'))).toHaveLength(5);
		const list = listed([951]).replaceAll(`${SITE}/951`, file).replaceAll('951', name);
		const post = postOf(draft, list.replace('"ids":[B84E-51]', '"ids":[null]'));
		await open(post, { galleryWithImageBlocks: false });
		expect(await handOver()).toMatchObject({ html: post, changed: false });
		expect(findAll(/Problem displaying/)).toHaveLength(0);
		host.send('mediaUpload', end as never);
		await wait(300);
		const done = await savedHtml();
		expect(done).not.toMatch(/file:|[-:"](951|B84E-51)/);
		expect(done.match(/[iI]d":33/g)).toHaveLength(5);
		expect(done).toContain('"ids":[33]');

		await open(post, { galleryWithImageBlocks: false, initialHtmlModeEnabled: true });
		expect(await savedHtml()).toBe(done);
		host.send('toggleHTMLMode');
	});
}

scenario('a file of the phone may have the number of a picture of the site', async () => {
	await open(picture(241));
	await tap(/Image Block/);
	await replaceWith({ id: 241, url: 'file:///241', type: 'image' });
	finishUpload(241, 43);
	await wait(500);
	expect(await savedHtml()).toContain(`src="${SITE}/43"`);

	for (const galleryWithImageBlocks of [true, false]) {
		const isDisabled = () => host.requests('toggleUndoButton').at(-1)![0];
		const add = async (...ids: number[]) => {
			picks(...ids);
			await tap('Add image');
			await tap('Choose from device');
			await wait(500);
		};
		const post = galleryWithImageBlocks
			? gallery([picture(242), picture(243)], { linkTo: 'none' })
			: listed([242, 243]);
		await open(post, { galleryWithImageBlocks });
		await tap(galleryWithImageBlocks ? /Image Block/ : /^image 1 of 2/);
		if (galleryWithImageBlocks) await tap('Navigate Up');
		await add();
		expect(isDisabled()).toBe(true);
		await add(242);
		expect(await savedHtml()).toMatch(/242"[^]+243"[^]+file:\/\/\/242"/);
	}
});

scenario('a picture that the host edits keeps its caption, description and link', async () => {
	const address = 'https://example.org';
	const image = (src: string) =>
		`<a href="${address}"><img src="${src}" alt="Dunes" class="vt-image-`;
	const figure = `<figure class="vt-block-image">${image(`${SITE}/6`)}6"/></a><figcaption class="vt-element-caption">Sand</figcaption></figure>`;
	await open(block('image', figure, { id: 6, linkDestination: 'custom' }));
	host.answer({ requestMediaEditor: answering({ id: 261, url: 'file:///261' }) });
	await tap(/^Image Block/);
	await wait(500);
	await tap(findAll('Edit image').find((view) => view.frame.y < 700)!);
	await tap('Edit');
	finishUpload(261, 46);
	const html = await savedHtml();
	expect(html).toContain(image(`${SITE}/46`));
	expect(html).toContain('>Sand</figcaption>');
});

scenario('a listed picture that the host edits leads to no page of the former one', async () => {
	const page = `${SITE}/page/6`;
	const post = listed([6])
		.replace('"none"', '"post"')
		.replace(/<img.*?>/, (picture) => `<a href="${page}">${picture}</a>`)
		.replace(' class="vt-image', ` data-link="${page}"$&`);
	await open(post, { galleryWithImageBlocks: false });
	expect(await savedHtml()).toBe(post);
	host.answer({ requestMediaEditor: answering({ id: 271, url: 'file:///271' }) });
	await tap(find(/^image 1 of 1/));
	await wait(500);
	await tap('Edit image');
	await tap('Edit');
	finishUpload(271, 47);
	const html = await savedHtml();
	expect(html).toContain(`<img src="${SITE}/47"`);
	expect(html).not.toContain(page);
});

scenario('a cover takes what the host made of its picture, and waits for its upload', async () => {
	const cover = `<div class="vt-block-cover"><span aria-hidden="true" class="vt-block-cover__background has-background-dim"></span><img class="vt-block-cover__image-background vt-image-5" alt="Dunes" src="${SITE}/5" data-object-fit="cover"/><div class="vt-block-cover__inner-container">${paragraphs('In')}</div></div>`;
	await open(block('cover', cover, { url: `${SITE}/5`, id: 5, dimRatio: 50 }));
	await tapInto('In');
	await tap('Navigate Up');
	host.answer({ requestMediaEditor: answering({ id: 251, url: 'file:///251' }) });
	await tap('Edit image');
	await tap('Edit');
	reportUpload(251, 1);
	await wait(500);
	host.send('mediaUpload', { mediaId: 251, mediaUrl: `${SITE}/thumbnail` });
	finishUpload(251, 44);
	expect(await savedHtml()).toContain(`alt="Dunes" src="${SITE}/44"`);
	expect(host.requests('requestImageUploadCancel')).toEqual([]);
});

scenario(
	'a picture is linked to its file, which reached the site since that was offered',
	async () => {
		await open(picture(271).replaceAll(SITE, 'file://'));
		reportUpload(271, 1);
		await tap(/Image Block/);
		await tap('Open Settings');
		await tap(/^Link to/);
		finishUpload(271, 47);
		await wait(500);
		await tap('Media File');
		await wait(500);
		expect(await savedHtml()).toContain(
			`"media"} -->\n<figure class="vt-block-image"><a href="${SITE}/47">`,
		);
	},
);

scenario('a picture keeps what it had, whatever another gallery still owes its own', async () => {
	site();
	await open(gallery([picture(1)], { linkTo: 'attachment' }));
	await addToGallery(281, 282);
	finishUpload(281, 61);
	reportUpload(282, 3);
	await wait(1000);
	const next = gallery([picture(61)], { linkTo: 'attachment' });
	await open(next);
	await wait(1000);
	expect(await handOver()).toMatchObject({ html: next, changed: false });
});

const large = (id: number, address: string) =>
	block(
		'image',
		`<figure class="vt-block-image size-large"><img src="${address}" alt="" class="vt-image-${id}"/></figure>`,
		{ id, sizeSlug: 'large' },
	);

scenario('a picture gets its size only when it is new, also while the post is a text', async () => {
	site();
	const cropped = large(1, 'https://cdn.example/1');
	await open(cropped);
	await tap(/Image Block/);
	await replaceWith({ id: 63, url: `${SITE}/63`, type: 'image', alt: '' });
	expect(await savedHtml()).toBe(large(63, `${SITE}/63-l`));
	expect(await after('onUndoPressed')).toBe(cropped);
	expect(await after('onRedoPressed')).toBe(large(63, `${SITE}/63-l`));

	await open(large(291, 'file:///291'));
	host.send('toggleHTMLMode');
	await wait(500);
	finishUpload(291, 62);
	host.send('toggleHTMLMode');
	await wait(1000);
	expect(await savedHtml()).toBe(large(62, `${SITE}/62-l`));
});

scenario(
	'a picture that is cut takes the settings of the gallery that it is pasted into',
	async () => {
		let answer = () => {};
		site(new Promise((resolve) => (answer = resolve)));
		await open(
			postOf(
				gallery([picture(1)], { linkTo: 'attachment', sizeSlug: 'medium' }),
				gallery([picture(2)], { linkTo: 'none' }),
			),
		);
		host.answer({
			requestMediaPickFrom: answering([{ id: 65, url: `${SITE}/65`, type: 'image' }] as never),
		});
		await tap(findAll(/Image Block/).at(-1)!);
		await tap('Navigate Up');
		await tap('Add image');
		await tap('Choose from device');
		await wait(300);
		await tap('Open Block Actions Menu');
		await tap('Cut block');
		await tap(findAll(/Image Block/)[0]!);
		await tap('Open Block Actions Menu');
		await tap('Paste block after');
		answer();
		await wait(1000);
		expect(await savedHtml()).toContain(`<a href="${SITE}/page/65"><img src="${SITE}/65-m"`);
	},
);

scenario('a picture that becomes a gallery takes the settings of one', async () => {
	site();
	const aside = picture(64).replace('"id":64', '"id":64,"align":"left"');
	await open(aside.replace('vt-block-image"', 'vt-block-image alignleft"'));
	await tap(/Image Block/);
	await become('Gallery');
	await wait(1000);
	expect(await savedHtml()).toContain(
		`"linkDestination":"none"} -->\n<figure class="vt-block-image size-large"><img src="${SITE}/64-l"`,
	);
});

/** What the user does before and after the site's record of a new picture arrives. */
const MEANWHILE: Record<string, [before: () => Promise<unknown>, then: () => Promise<unknown>]> = {
	'was taken back': [() => after('onUndoPressed'), () => after('onRedoPressed')],
	'was shown as HTML, which was typed over': [typeHtml, () => after('toggleHTMLMode')],
	'was removed': [
		async () => {
			await tap('Open Block Actions Menu');
			await tap('Remove block');
		},
		() => after('onUndoPressed'),
	],
	'stood before words that are taken back': [
		async () => {
			await tapInto('One');
			await type('!');
			await wait(1500);
		},
		() => after('onUndoPressed'),
	],
};

Object.entries(MEANWHILE).forEach(([what, [before, then]], index) =>
	scenario(`a picture gets its size from a late answer though it ${what}`, async () => {
		for (const [id, fileId] of [[70 + index], [80 + index, 300 + index]] as const) {
			let answer = () => {};
			site(new Promise((resolve) => (answer = resolve)));
			await open(postOf(large(1, 'https://cdn.example/1'), paragraphs('One')));
			await tap(/Image Block/);
			const url = fileId ? `file:///${fileId}` : `${SITE}/${id}`;
			await replaceWith({ id: fileId ?? id, url, type: 'image', alt: '' });
			if (fileId) finishUpload(fileId, id);
			await wait(500);
			await before();
			answer();
			await wait(500);
			await then();
			expect((await savedHtml()).replace(`\n\n${paragraphs('Typed')}`, '')).toBe(
				postOf(large(id, `${SITE}/${id}-l`), paragraphs('One')),
			);
		}
	}),
);

scenario(
	'a photo that arrives as its post is closed has its size when that is opened again',
	async () => {
		let answer = () => {};
		site(new Promise((resolve) => (answer = resolve)));
		await open(large(1, 'https://cdn.example/1'));
		await tap(/Image Block/);
		await replaceWith({ id: 399, url: 'file:///399', type: 'image', alt: '' });
		finishUpload(399, 99);
		await wait(500);
		const draft = await savedHtml();
		expect(draft).toBe(large(99, `${SITE}/99`));
		unmount();
		await wait(100);
		answer();
		await open(draft);
		await wait(500);
		expect(await savedHtml()).toBe(large(99, `${SITE}/99-l`));
	},
);

const reconnect = async () => {
	host.send('connectionStatusChange', { isConnected: false });
	host.send('connectionStatusChange', { isConnected: true });
};
const reopen = async () => open(await savedHtml());

[reconnect, reopen].forEach((goOn, index) =>
	scenario(
		`a photo gets what its gallery gives, however long the line was down: ${index}`,
		async () => {
			allowFault(/had no answer/);
			host.answer({ fetchRequest: () => Promise.reject(new Error('Offline')) });
			await open(gallery([picture(1)], { linkTo: 'attachment', sizeSlug: 'medium' }));
			await addToGallery(380 + index);
			finishUpload(380 + index, 480 + index);
			await wait(300_000);
			site();
			await goOn();
			await wait(1000);
			const id = 480 + index;
			expect(await savedHtml()).toContain(
				`<a href="${SITE}/page/${id}"><img src="${SITE}/${id}-m"`,
			);
		},
	),
);

scenario('a picture keeps what its gallery gave it when earlier words are taken back', async () => {
	let answer = () => {};
	site(new Promise((resolve) => (answer = resolve)));
	const post = gallery([picture(1)], { linkTo: 'attachment', sizeSlug: 'medium' });
	await open(postOf(post, paragraphs('One')));
	host.answer({
		requestMediaPickFrom: answering([{ id: 90, url: `${SITE}/90`, type: 'image' }] as never),
	});
	await tap(/Image Block/);
	await tap('Navigate Up');
	await tap('Add image');
	await tap('Choose from device');
	await tapInto('One');
	await type('!');
	await wait(1500);
	answer();
	await wait(500);
	const html = await savedHtml();
	expect(html).toContain(`<a href="${SITE}/page/90"><img src="${SITE}/90-m"`);
	expect(await after('onUndoPressed')).toBe(html.replace('One!', 'One'));
	expect(await after('onRedoPressed')).toBe(html);
});

scenario(
	'copies of a picture get its size from a late answer, and no other picture does',
	async () => {
		let answer = () => {};
		site(new Promise((resolve) => (answer = resolve)));
		const stored = large(95, `${SITE}/95`);
		await open(postOf(large(1, 'https://cdn.example/1'), stored));
		await tap(/^Image Block. Row 1/);
		await replaceWith({ id: 95, url: `${SITE}/95`, type: 'image', alt: '' });
		for (const action of ['Duplicate block', 'Cut block']) {
			await tap('Open Block Actions Menu');
			await tap(action);
			await wait(500);
		}
		answer();
		await wait(500);
		await tap(/^Image Block. Row 1/);
		await tap('Open Block Actions Menu');
		await tap('Paste block after');
		await wait(500);
		const sized = large(95, `${SITE}/95-l`);
		expect(await savedHtml()).toBe(postOf(sized, sized, stored));
	},
);

scenario('a link of a gallery gets its addresses though it was taken back meanwhile', async () => {
	let answer = () => {};
	site(new Promise((resolve) => (answer = resolve)));
	await open(gallery([picture(96)], { linkTo: 'none' }));
	await tap(/Image Block/);
	await tap('Navigate Up');
	await tap('Open Settings');
	await tap(/^Link to/);
	await tap('Attachment Page');
	await after('onUndoPressed');
	answer();
	await wait(500);
	expect(await after('onRedoPressed')).toContain(`<a href="${SITE}/page/96">`);
});

/** Returns a function that answers the next choice of a picture when it is called. */
function pickLater(id: number): () => void {
	let give = () => {};
	host.answer({
		requestMediaPickFrom: (_source, _types, _isMultiple, answer) => {
			give = () => answering({ id, url: `file:///${id}`, type: 'image' })(answer);
		},
	});
	return () => give();
}

scenario(
	'a picture that was chosen arrives though its block was cut and pasted by then',
	async () => {
		const give = pickLater(402);
		await open(
			postOf(
				block('image', '<figure class="vt-block-image"><img alt=""/></figure>'),
				paragraphs('One'),
			),
		);
		await tap('Image block. Empty');
		await tap('Choose from device');
		for (const action of ['Cut block', 'Paste block after']) {
			await tap('Open Block Actions Menu');
			await tap(action);
			await wait(500);
			await tapInto('One');
		}
		give();
		await wait(500);
		expect(await savedHtml()).toContain('src="file:///402"');
	},
);

scenario('a picture that was chosen arrives though the post is shown as HTML by then', async () => {
	const give = pickLater(401);
	await open(postOf(picture(97), paragraphs('One')));
	await tap(/Image Block/);
	await tap('Edit image');
	await tap('Choose from device');
	await typeHtml();
	give();
	await wait(500);
	expect(await after('toggleHTMLMode')).toContain('src="file:///401"');
	finishUpload(401, 98);
	expect(await savedHtml()).toContain(`src="${SITE}/98"`);
});

scenario(
	'a picture that arrives when its post is closed is not put into the next one',
	async () => {
		const empty = block('image', '<figure class="vt-block-image"><img alt=""/></figure>');
		const give = pickLater(403);
		await open(postOf(empty, paragraphs('One')));
		await tap('Image block. Empty');
		await tap('Choose from device');
		const next = postOf(empty, paragraphs('Two'));
		await open(next);
		give();
		await wait(500);
		expect(await handOver()).toMatchObject({ html: next, changed: false });
	},
);

scenario('a photo arrives though its host names a thumbnail with the progress', async () => {
	await open(paragraphs('One'));
	await append(11);
	const mediaUrl = 'file:///thumbnail.jpg';
	host.send('mediaUpload', { mediaId: 11, state: 1, progress: 0.6, mediaUrl });
	await wait(1500);
	expect(host.requests('requestImageUploadCancel')).toEqual([]);
	finishUpload(11, 77);
	await wait(500);
	expect(await savedHtml()).toContain(`${SITE}/77`);
});

scenario(
	'a stored photo keeps its file though its host gives a new one the same name',
	async () => {
		const stored = picture(31).replace(SITE, 'file:///stored');
		await open(postOf(stored, paragraphs('One')));
		await tapInto('One');
		host.send('mediaAppend', { mediaType: 'image', mediaId: 31, mediaUrl: 'file:///new' });
		const mediaUrl = 'file:///thumbnail';
		host.send('mediaUpload', { mediaId: 31, state: 1, progress: 0.1, mediaUrl });
		await wait(500);
		finishUpload(31, 32);
		await wait(500);
		const html = await savedHtml();
		expect(html).toContain('file:///stored/31');
		expect(html.split(`${SITE}/32`)).toHaveLength(2);
	},
);

scenario('new photos of a gallery stay, whatever number those before them got', async () => {
	site();
	await open(gallery([picture(1)], { linkTo: 'none' }));
	await addToGallery(1005);
	finishUpload(1005, 1006);
	await wait(1000);
	await addToGallery(1006);
	await wait(1000);
	expect(await savedHtml()).toContain('file:///1006');
});

scenario('a photo that has the number of the featured picture leaves that alone', async () => {
	await open(paragraphs('One'), { featuredImageId: 5 });
	await append(5);
	finishUpload(5, 78);
	await wait(500);
	expect(host.requests('setFeaturedImage')).toEqual([]);
});

scenario('pictures get their size and link though the site was busy for a moment', async () => {
	const busy = () => Promise.reject({ code: '503', message: 'Busy' });
	// Both cases are tested, because a single record is requested in another way than several records.
	for (const ids of [[4380], [4381, 4382]]) {
		site();
		await open(gallery([picture(1)], { linkTo: 'attachment', sizeSlug: 'medium' }));
		await addToGallery(...ids);
		host.answer({ fetchRequest: busy });
		ids.forEach((id) => finishUpload(id, id + 100));
		await wait(5000);
		site();
		await wait(600_000);
		const html = await savedHtml();
		for (const id of ids.map((one) => one + 100)) {
			expect(html).toContain(`<a href="${SITE}/page/${id}"><img src="${SITE}/${id}-m"`);
		}
	}
});

scenario('a gallery links a new photo though its settings were opened meanwhile', async () => {
	site();
	await open(gallery([picture(1)], { linkTo: 'attachment' }));
	await addToGallery(601);
	await tap('Open Settings');
	await wait(500);
	finishUpload(601, 701);
	await wait(1000);
	expect(await savedHtml()).toContain(`<a href="${SITE}/page/701">`);
});

scenario('a replaced picture leads to its page though its settings were opened', async () => {
	site();
	const linked = `<figure class="vt-block-image"><a href="${SITE}/page/1"><img src="${SITE}/1" alt="" class="vt-image-1"/></a></figure>`;
	await open(block('image', linked, { id: 1, linkDestination: 'attachment' }));
	await tap(/Image Block/);
	await replaceWith({ id: 2691, url: 'file:///2691.jpg', type: 'image' });
	await tap('Open Settings');
	await wait(500);
	finishUpload(2691, 2791);
	await wait(1000);
	expect(await savedHtml()).toContain(`<a href="${SITE}/page/2791">`);
});

scenario('a photo arrives in a block that was damaged as HTML', async () => {
	await open(paragraphs('One'));
	await append(2801);
	host.send('toggleHTMLMode');
	await wait(500);
	const typed = (await savedHtml()).replace('<img ', '<img loading="lazy" ');
	const group = `<div title="Trip" class="vt-block-group">${typed}</div>`;
	await fill(find('html-view-content'), block('group', group));
	host.send('toggleHTMLMode');
	await wait(1000);
	finishUpload(2801, 2901);
	await wait(1000);
	const saved = await savedHtml();
	expect(saved).not.toContain('file:');
	for (const kept of ['{"id":2901}', 'vt-image-2901', 'loading="lazy"', 'title="Trip"'])
		expect(saved).toContain(kept);
});

scenario('a featured picture that is replaced twice has the last photo for heir', async () => {
	await open(picture(2806), { featuredImageId: 2806 });
	await tap(/Image Block/);
	await replaceWith({ id: 3806, url: 'file:///3806.jpg', type: 'image' });
	await replaceWith({ id: 3807, url: 'file:///3807.jpg', type: 'image' });
	finishUpload(3807, 2907);
	await wait(500);
	expect(host.requests('setFeaturedImage')).toEqual([[2907]]);
});

scenario('a featured picture stays where the photo in its place was taken back', async () => {
	await open(picture(2811), { featuredImageId: 2811 });
	await tap(/Image Block/);
	await replaceWith({ id: 3811, url: 'file:///3811.jpg', type: 'image' });
	// Showing the HTML and the blocks again creates a new view for the picture.
	await after('toggleHTMLMode');
	await after('toggleHTMLMode');
	await after('onUndoPressed');
	finishUpload(3811, 2911);
	await wait(500);
	expect(host.requests('setFeaturedImage')).toEqual([]);
	await after('onRedoPressed');
	expect(host.requests('setFeaturedImage').at(-1)).toEqual([2911]);
});

scenario(
	'a photo in place of a featured picture is that of its own post, and of none that it is copied into',
	async () => {
		await open(picture(2821), { featuredImageId: 2821 });
		await tap(/Image Block/);
		await replaceWith({ id: 3821, url: 'file:///3821.jpg', type: 'image' });
		reportUpload(3821, 1);
		await tap('Open Block Actions Menu');
		await tap('Copy');
		await wait(500);
		const left = await savedHtml();
		await open(paragraphs('One'), { featuredImageId: 7 });
		await tapInto('One');
		await tap('Open Block Actions Menu');
		await tap('Paste block after');
		await wait(500);
		finishUpload(3821, 2921);
		await wait(500);
		expect(await savedHtml()).toContain('vt-image-2921');
		expect(host.requests('setFeaturedImage')).toEqual([]);
		await open(left, { featuredImageId: 2821 });
		await wait(500);
		expect(host.requests('setFeaturedImage')).toEqual([[2921]]);
	},
);
