import { block, paragraphs, postOf } from '@veltrane/blocks/testing/markup';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { tap } from '@veltrane/preview/testing/touch';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const cover = (attributes: object | undefined, overlayClass: string, inside: string, media = '') =>
	block(
		'cover',
		`<div class="vt-block-cover"><span aria-hidden="true" class="vt-block-cover__background ${overlayClass}has-background-dim"></span>${media}<div class="vt-block-cover__inner-container">${inside}</div></div>`,
		attributes,
	);
const FULL = 'has-background-dim-100 ';
const EMPTY = cover(undefined, FULL, '');

const open = (html: string) => mountEditor({ html, title: 'Title', host: { uploadTime: 600_000 } });

const choose = (text: string) => userEvent.click(page.getByText(text, { exact: true }).last());
const colorOf = (text: string) => getComputedStyle(page.getByText(text).element()).color;

function tapBackground() {
	const { left, top } = page.getByTestId('cover-background').element().getBoundingClientRect();
	return tap({ x: left + 60, y: top + 30 });
}

test('a text on a dark cover is white, whatever colour the theme gives the texts around it', async () => {
	const pullquote =
		'<!-- vt:pullquote --><figure class="vt-block-pullquote"><blockquote><p>Pulled</p></blockquote></figure><!-- /vt:pullquote -->';
	const html = cover(undefined, FULL, paragraphs('Inside') + pullquote) + paragraphs('Outside');
	await mountEditor({ html, theme: 'light' });
	await expect.element(page.getByText('Outside')).toBeVisible();
	expect(colorOf('Inside')).toBe('rgb(255, 255, 255)');
	expect(colorOf('Pulled')).toBe('rgb(255, 255, 255)');
	expect(colorOf('Outside')).not.toBe(colorOf('Inside'));
});

test('a photo is uploaded behind a title, and a tap on it asks the host for what suits its state', async () => {
	const { host, savedHtml, requests } = await open(EMPTY);
	await choose('Add image or video');
	await choose('Take a Photo');
	await expect.element(page.getByText('Write title…')).toBeVisible();
	await expect.poll(() => document.activeElement?.getAttribute('contenteditable')).toBeTruthy();
	await userEvent.keyboard('Sea');
	expect(colorOf('Sea')).toBe('rgb(255, 255, 255)');
	expect(await savedHtml()).toMatch(/"dimRatio":50} -->\n<div class="vt-block-cover">.*src="file:/);

	const { mediaId } = host.state.uploads[0]!;
	const asked = () =>
		['UploadCancelDialog', 'FailedRetryDialog', 'FullscreenPreview'].map(
			(name) => requests(`requestImage${name}`).length,
		);
	const expectTapToAsk = async (counts: number[]) => {
		await tapBackground();
		await expect.poll(asked).toEqual(counts);
		document.querySelector('dialog')?.close();
	};
	await tapBackground();
	await expect.poll(() => document.activeElement?.getAttribute('contenteditable')).toBeFalsy();
	expect(asked()).toEqual([0, 0, 0]);
	await expectTapToAsk([1, 0, 0]);
	host.uploads.fail(mediaId);
	await expect.element(page.getByTestId('cover-upload-failed')).toBeVisible();
	await expectTapToAsk([1, 1, 0]);
	const mediaUrl = 'https://site.example/sea.png';
	host.emit('mediaUpload', { mediaId, state: 2, mediaUrl, mediaServerId: 77 });
	await expect.poll(savedHtml).toContain(`vt-image-77" alt="" src="${mediaUrl}"`);
	await expectTapToAsk([1, 1, 1]);

	await userEvent.click(page.getByLabelText('Open Settings'));
	await choose('Fixed background');
	await expect.poll(savedHtml).toContain('class="vt-block-cover has-parallax"');
	await choose('Fixed background');
	await expect.poll(savedHtml).toContain('"focalPoint":{"x":0.5,"y":0.5}');
	await choose('Clear Media');
	await expect.element(page.getByText('Overlay')).not.toBeInTheDocument();
	expect(await savedHtml()).toMatch(/^<!-- vt:cover {"dimRatio":50} -->[^]*>Sea</);
});

test('a colour of its own is mixed over the placeholder, and the title comes when the sheet has gone', async () => {
	const { savedHtml } = await open(EMPTY);
	await expect.element(page.getByLabelText('Pale pink')).toBeVisible();
	await userEvent.click(page.getByLabelText('Custom', { exact: true }));
	await expect.element(page.getByText('Select a color')).toBeVisible();
	await userEvent.click(page.getByLabelText('Apply'));
	await expect.element(page.getByText('Write title…')).toBeVisible();
	expect(await savedHtml()).toMatch(/^<!-- vt:cover {"customOverlayColor":"#\w+"} -->/);

	await tapBackground();
	await userEvent.click(page.getByLabelText('Open Settings'));
	await expect.element(page.getByText('Overlay')).toBeVisible();
	await expect.element(page.getByText('Opacity')).not.toBeInTheDocument();
	await userEvent.click(page.getByLabelText(/^Current unit is px/));
	await choose('Viewport height (vh)');
	await expect.poll(savedHtml).toContain('min-height:300vh');
	const { height } = page.getByTestId('cover-background').element().getBoundingClientRect();
	expect(height).toBe(3 * innerHeight);
});

test('the text follows the overlay without a step for undo, and looking changes nothing', async () => {
	const colored = (slug: string) =>
		cover(
			{ overlayColor: slug, isUserOverlayColor: true },
			`has-${slug}-background-color ${FULL}`,
			paragraphs('Hi'),
		);
	// The first cover is stored as dark although its colour is light. The comment of the second has a space
	// that no editor writes.
	const html = postOf(
		colored('white'),
		colored('black').replace('Hi', 'Ho').replace('":true', '": true'),
	);
	const { host, savedHtml } = await open(html);
	await expect.poll(() => colorOf('Ho')).toBe('rgb(255, 255, 255)');
	await expect.poll(() => colorOf('Hi')).toBe('rgb(0, 0, 0)');
	expect(await host.requestHtml()).toMatchObject({ html, changed: false });

	await tapAfter('Hi');
	await userEvent.keyboard('!');
	expect(await savedHtml()).toMatch(
		/"isDark":false.*\n<div class="vt-block-cover is-light">[^]*Hi!/,
	);
	expect(await savedHtml()).toContain('": true');
	host.emit('onUndoPressed');
	await expect.poll(savedHtml).not.toContain('Hi!');
	await expect.poll(() => colorOf('Hi')).toBe('rgb(0, 0, 0)');
	host.emit('onRedoPressed');
	await expect.poll(savedHtml).toContain('Hi!');
});

test('a picture has no overlay after one was mixed and cancelled', async () => {
	const src = 'https://site.example/sea.png';
	const picture = `<img class="vt-block-cover__image-background" alt="" src="${src}" data-object-fit="cover"/>`;
	const html = cover({ url: src, dimRatio: 50 }, '', paragraphs('Hi'), picture);
	const { savedHtml } = await open(html);
	await tapBackground();
	await userEvent.click(page.getByLabelText('Open Settings'));
	await userEvent.click(page.getByRole('button', { name: /^Color/ }));
	await userEvent.click(page.getByRole('button', { name: 'Custom', exact: true }));
	await userEvent.click(page.getByTestId('hsv-color-picker'), { position: { x: 195, y: 100 } });
	await expect.poll(savedHtml).toContain('customOverlayColor');
	await userEvent.click(page.getByRole('button', { name: 'Cancel' }));
	await expect.poll(savedHtml).toBe(html);
});
