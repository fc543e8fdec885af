import { type MountOptions, mountEditor } from '@veltrane/preview/testing/mount-editor';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const paragraph = (text: string) => `<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;
const figure = (html: string, comment = '') =>
	`<!-- vt:image ${comment && `${comment} `}-->\n<figure class="vt-block-image">${html}</figure>\n<!-- /vt:image -->`;
const EMPTY = figure('<img alt=""/>');
const SITE = 'https://site.example/picture.png';

async function open(options: MountOptions) {
	const editor = await mountEditor({ title: 'Title', ...options });
	await expect.poll(() => editor.host.state.unsupportedBlocks).toBeDefined();
	return { ...editor, html: async () => (await editor.host.requestHtml()).html };
}

const press = (name: string | RegExp) =>
	userEvent.click(page.getByRole('button', { name }).first());
const choose = (text: string) => userEvent.click(page.getByText(text, { exact: true }));

/** Adds a picture that the phone takes, in the empty block of the post. */
async function takePhoto() {
	await press(/Image block\. Empty/);
	await choose('Take a Photo');
}

test('a picture of the site is added from the toolbar, with what the site knows of it', async () => {
	const { html, requests } = await open({ html: paragraph('One') });
	await userEvent.click(page.getByTestId('insert-image-button'));
	// The sources show by themselves.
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
});

test('an upload shows how far it is, fails, is tried again, and ends with the address on the site', async () => {
	const { host, html } = await open({ html: EMPTY, host: { uploadTime: 60_000 } });
	await takePhoto();
	await expect.poll(html).toContain('src="file:');
	const { mediaId } = host.state.uploads[0]!;
	host.emit('mediaUpload', { mediaId, state: 1, progress: 0.4 });
	await expect.element(page.getByTestId('spinner')).toHaveStyle({ width: '40%' });

	host.uploads.fail(mediaId);
	await expect.element(page.getByText(/Failed to insert media/)).toBeVisible();
	await userEvent.click(page.getByText(/Failed to insert media/));
	await press('Try again');
	await expect.element(page.getByText(/Failed to insert media/)).not.toBeInTheDocument();
	host.emit('mediaUpload', { mediaId, state: 2, mediaUrl: SITE, mediaServerId: 77 });
	await expect.poll(html).toContain(`<img src="${SITE}" alt="" class="vt-image-77"/>`);
});
