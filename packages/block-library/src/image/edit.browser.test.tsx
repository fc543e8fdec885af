import { paragraphs } from '@veltrane/blocks/testing/markup';
import { addPicture } from '@veltrane/preview/testing/pictures';
import { type MountOptions, mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { Image } from 'react-native';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const figure = (html: string, comment = '') =>
	`<!-- vt:image ${comment && `${comment} `}-->\n<figure class="vt-block-image">${html}</figure>\n<!-- /vt:image -->`;
const EMPTY = figure('<img alt=""/>');
const SITE = 'https://site.example/picture.png';

async function open(options: MountOptions) {
	const editor = await mountEditor({ title: 'Title', ...options });
	return { ...editor, html: editor.savedHtml };
}

const press = (name: string | RegExp) =>
	userEvent.click(page.getByRole('button', { name }).first());
const choose = (text: string) => userEvent.click(page.getByText(text, { exact: true }));

/** Takes a photo for the post's empty image block. */
async function takePhoto() {
	await press(/Image block\. Empty/);
	await choose('Take a Photo');
}

test('a picture of the site is added from the toolbar, with what the site knows of it', async () => {
	const { html, requests } = await open({ html: paragraphs('One') });
	await userEvent.click(page.getByTestId('insert-image-button'));
	// The list of sources opens by itself.
	await choose('Veltrane Media Library');
	await userEvent.click(page.getByTitle('Harbour'));
	await expect.poll(html).toContain('vt-image-1"');
	expect((await html()).replace(/src="[^"]+"/, '')).toContain(
		'<figure class="vt-block-image size-large"><img  alt="A sailing boat at sunset" class="vt-image-1"/><figcaption class="vt-element-caption">The last boat home</figcaption></figure>',
	);
	expect(requests('requestMediaPickFrom')[0]!.slice(0, 3)).toEqual([
		'SITE_MEDIA_LIBRARY',
		['image'],
		false,
	]);

	const answer = requests('requestMediaPickFrom')[0]![3] as (media: object) => void;
	answer({ id: 2, url: SITE, type: 'image', caption: 'Boat<b onclick="ran()">s</b>' });
	await expect.poll(html).toContain('>Boat<b>s</b></figcaption>');
});

/**
 * Opens a post whose only picture is being uploaded, and returns the function with which the host reports the
 * end.
 */
async function openUploading(options: MountOptions = {}) {
	const editor = await open({ html: EMPTY, host: { uploadTime: 600_000 }, ...options });
	await takePhoto();
	await expect.poll(editor.html).toContain('src="file:');
	const { mediaId } = editor.host.state.uploads[0]!;
	const finish = () =>
		editor.host.emit('mediaUpload', { mediaId, state: 2, mediaUrl: SITE, mediaServerId: 77 });
	return { ...editor, mediaId, finish };
}

const ON_SITE = `<img src="${SITE}" alt="" class="vt-image-77"/>`;

test('an upload shows how far it is, fails, is tried again, and ends with the address on the site', async () => {
	const { host, html, mediaId, finish } = await openUploading();
	host.emit('mediaUpload', { mediaId, state: 1, progress: 0.4 });
	await expect.element(page.getByTestId('spinner')).toHaveStyle({ width: '40%' });

	host.uploads.fail(mediaId);
	const problem = page.getByText(/Failed to insert media/);
	await userEvent.click(problem);
	await press('Try again');
	await expect.element(problem).not.toBeInTheDocument();
	host.connect(false);
	await expect.element(page.getByText('Waiting for connection')).toBeVisible();
	host.connect(true);
	await expect.element(page.getByText('Waiting for connection')).not.toBeInTheDocument();

	finish();
	await expect.poll(html).toContain(ON_SITE);
	await expect.element(page.getByTestId('spinner')).not.toBeInTheDocument();
});

test('undo and redo pass over an upload, and never bring back a file that the host has sent', async () => {
	const { host, html, finish } = await openUploading();
	await userEvent.click(page.getByText('Add caption'));
	await userEvent.keyboard('Hi');
	finish();
	await expect.poll(html).toContain(ON_SITE);
	const seen: string[] = [];
	for (let step = 0; step < 6 && host.state.canUndo; step++) {
		host.emit('onUndoPressed');
		await expect.poll(html).not.toContain('file:');
		seen.push(await html());
	}
	expect(seen.at(-1)).toBe(EMPTY);
	for (let step = 0; step < 6 && host.state.canRedo; step++) {
		host.emit('onRedoPressed');
		await expect.poll(html).not.toContain('file:');
	}
	expect(await html()).toContain(`${ON_SITE}<figcaption class="vt-element-caption">Hi`);
});

test('an upload ends in its own block, wherever that is and whatever is selected', async () => {
	// In a long post, blocks far from the screen are unmounted, except for the selected one.
	const between = Array.from({ length: 100 }, (_, index) => paragraphs(`Text ${index}`));
	const { host, html, mediaId, finish, requests } = await openUploading({
		html: [EMPTY, ...between, paragraphs('End')].join('\n\n'),
	});
	host.emit('mediaUpload', { mediaId, state: 1, progress: 0.4 });
	await expect.element(page.getByTestId('spinner')).toBeVisible();
	page.getByLabelText('block-list').element().scrollTop = 1e6;
	await tapAfter('End');
	await expect.element(page.getByTestId('spinner')).not.toBeInTheDocument();
	finish();
	await expect.poll(html).toContain(ON_SITE);
	expect((await html()).match(/vt-image/g)).toHaveLength(1);
	expect(requests('requestImageUploadCancel')).toEqual([]);
});

test('an upload that ends while the post is typed as HTML changes that text, and nothing else of it', async () => {
	const { host, html, finish } = await openUploading();
	const before = await html();
	host.emit('toggleHTMLMode');
	await userEvent.fill(page.getByLabelText('html-view-content'), `${before}  <p>Half`);
	finish();
	expect(await html()).toContain(`${ON_SITE}</figure>\n<!-- /vt:image -->  <p>Half`);
	host.emit('toggleHTMLMode');
	await expect.element(page.getByLabelText('html-view-content')).not.toBeInTheDocument();
	expect(await html()).toMatch(/"id":77.*vt-image-77.*Half/s);
});

test('an upload whose block is removed is cancelled', async () => {
	const { host, mediaId, requests } = await openUploading();
	host.emit('mediaUpload', { mediaId, state: 1, progress: 0.4 });
	await expect.element(page.getByTestId('spinner')).toBeVisible();
	host.emit('updateHtml', { html: paragraphs('One') });
	await expect.poll(() => requests('requestImageUploadCancel')).toEqual([[mediaId]]);
});

test('a tap on a picture stops its upload, which leaves the block empty, or shows it in full', async () => {
	const { host, html, mediaId, requests } = await openUploading();
	host.emit('mediaUpload', { mediaId, state: 1, progress: 0.4 });
	await userEvent.click(page.getByTestId('spinner'));
	await press('Stop');
	await expect.poll(html).toContain('<img alt=""/>');
	await press(/Image block\. Empty/);
	await choose('Veltrane Media Library');
	await userEvent.click(page.getByTitle('Lemons'));
	await userEvent.click(page.getByLabelText('Three lemons in a white bowl').last());
	expect(requests('requestImageFullscreenPreview')).toHaveLength(1);
});

test('a post that is closed while a picture is sent shows it when it is opened again', async () => {
	const first = await openUploading();
	const saved = await first.html();
	first.host.emit('mediaUpload', { mediaId: first.mediaId, state: 1, progress: 0.2 });
	first.close();
	expect(first.requests('requestImageUploadCancel')).toEqual([[first.mediaId]]);

	const second = await open({ html: saved });
	await expect.poll(() => second.requests('mediaUploadSync')).toHaveLength(1);
	second.host.emit('mediaUpload', { mediaId: first.mediaId, state: 1, progress: 0.5 });
	await expect.element(page.getByTestId('spinner')).toBeVisible();
	second.close();

	// The upload ends while no post is open.
	first.finish();
	const third = await open({ html: saved });
	await expect.poll(third.html).toContain(ON_SITE);
});

test('what a post came with stays as it was written until somebody changes it', async () => {
	const wide = figure(
		'<img src="https://site.example/a-300x200.jpg" alt="" class="vt-image-3" style="width:300px"/>',
		'{"id":3,"width":"300px","sizeSlug":"large","align":"wide"}',
	).replace('"vt-block-image"', '"vt-block-image alignwide size-large is-resized"');
	const { host, html, requests } = await open({ html: `${wide}\n\n${paragraphs('One')}` });
	await expect.poll(() => requests('fetchRequest').flat().join()).toContain('/media/3');
	await tapAfter('One');
	await userEvent.keyboard('!');
	expect(await html()).toBe(`${wide}\n\n${paragraphs('One!')}`);
	host.emit('onUndoPressed');
	expect(await html()).toBe(`${wide}\n\n${paragraphs('One')}`);
});

test('a caption is written under the picture, and Enter goes on after it', async () => {
	const address = await addPicture(600, 300, 'https://site.example/wide.png');
	const { html } = await open({ html: figure(`<img src="${address}" alt="A"/>`) });
	await press(/Image Block/);
	await userEvent.click(page.getByText('Add caption'));
	await userEvent.keyboard('Hello{Enter}Next');
	expect(await html()).toBe(
		`${figure(`<img src="${address}" alt="A"/><figcaption class="vt-element-caption">Hello</figcaption>`)}\n\n${paragraphs('Next')}`,
	);
});

test('an address is taken once a picture is found there', async () => {
	const address = await addPicture(60, 30, 'https://site.example/small.png');
	const { html } = await open({ html: EMPTY });
	const enter = async (text: string, former = '') => {
		await press(/Image block\. Empty/);
		await choose('Insert from URL');
		const field = page.getByPlaceholder('Type a URL');
		await expect.element(field).toHaveValue(former);
		await userEvent.fill(field, text);
		await userEvent.keyboard('{Enter}');
	};
	await enter('no address');
	await expect.element(page.getByText('Invalid URL.')).toBeVisible();
	await enter('https://site.example/none.png', 'no address');
	await expect.element(page.getByText('Image file not found.')).toBeVisible();
	expect(await html()).toBe(EMPTY);
	await enter(address, 'https://site.example/none.png');
	await expect.poll(html).toContain(`size-large"><img src="${address}" alt=""/>`);
});

async function replaceFrom(source: string) {
	await userEvent.click(page.getByLabelText('Document tools').getByLabelText('Edit image'));
	await choose(source);
}

/**
 * Replaces the selected picture by the one at an address. Returns a function that reports that the address
 * leads to a picture.
 */
async function typeAddress(typed: string): Promise<() => void> {
	await replaceFrom('Insert from URL');
	await userEvent.fill(page.getByPlaceholder('Type a URL'), typed);
	const probe = vi.spyOn(Image, 'getSize').mockImplementation((() => {}) as never);
	await userEvent.keyboard('{Enter}');
	const findProbe = () => probe.mock.calls.find(([url]) => url === typed);
	await expect.poll(findProbe).toBeDefined();
	const [, answer] = findProbe()!;
	probe.mockRestore();
	return () => answer!(60, 30);
}

test('a picture that leads to itself does so after another address was typed', async () => {
	const shown = await addPicture(60, 30, 'https://site.example/first.png');
	const { html } = await open({
		html: figure(`<a href="${shown}"><img src="${shown}" alt=""/></a>`),
	});
	await press(/Image Block/);
	const find = await typeAddress(SITE);
	find();
	await expect.poll(html).toContain(`<a href="${SITE}"><img src="${SITE}"`);
});

test('a picture that is found late leaves the one that was chosen meanwhile', async () => {
	const address = await addPicture(60, 30, 'https://site.example/first.png');
	const { html } = await open({ html: figure(`<img src="${address}" alt=""/>`) });
	await press(/Image Block/);
	const find = await typeAddress(SITE);
	await replaceFrom('Take a Photo');
	await expect.poll(html).toContain('vt-image-');
	find();
	expect(await html()).not.toContain(SITE);
});

test('an address that was typed while a picture is sent is taken, though that ends first', async () => {
	const { html, finish } = await openUploading();
	const typed = 'https://site.example/typed.png';
	const find = await typeAddress(typed);
	finish();
	await expect.poll(html).toContain(ON_SITE);
	find();
	await expect.poll(html).toContain(typed);
});

test('its settings give a picture a text, a size and a link, and make it the picture of the post', async () => {
	const { html, host, requests } = await open({ html: EMPTY });
	await press(/Image block\. Empty/);
	await choose('Veltrane Media Library');
	await userEvent.click(page.getByTitle('Dunes'));
	const openSettings = () => userEvent.click(page.getByLabelText('Open Settings'));
	await openSettings();
	await choose('Alt Text');
	await userEvent.fill(page.getByLabelText('Alt Text').last(), 'Sand');
	await press('Go back');
	await choose('Size');
	await choose('Thumbnail');
	await choose('Link to');
	await choose('Media File');
	await userEvent.click(page.getByText('Open in new tab'));
	await choose('Set as Featured Image');
	expect(requests('setFeaturedImage')).toEqual([[2]]);
	await expect.element(page.getByText('Featured', { exact: true })).toBeVisible();
	const saved = await html();
	const [, url] = /<img src="([^"]+)"/.exec(saved)!;
	expect(saved.replaceAll(url!, 'URL')).toBe(
		figure(
			'<a href="URL" target="_blank" rel="noreferrer noopener"><img src="URL" alt="Sand" class="vt-image-2"/></a>',
			'{"id":2,"sizeSlug":"thumbnail","linkDestination":"media"}',
		).replace('vt-block-image', 'vt-block-image size-thumbnail'),
	);
	expect(host.state.featuredImageId).toBe(2);
});

test('a picture is linked to its file under the address that the post has for it', async () => {
	const { html } = await open({ html: figure('<img src="gallery/one.jpg" alt=""/>') });
	await press(/Image Block\. Row 1/);
	await userEvent.click(page.getByLabelText('Open Settings'));
	await choose('Link to');
	await choose('Media File');
	await expect.poll(html).toContain('<a href="gallery/one.jpg">');
	expect(await html()).toContain('"linkDestination":"media"');
});
