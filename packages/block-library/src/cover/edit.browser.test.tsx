import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { tap } from '@veltrane/preview/testing/touch';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const paragraph = (text: string) => `<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;
const cover = (comment: string, overlayClasses: string, inside: string, media = '') =>
	`<!-- vt:cover ${comment}-->\n<div class="vt-block-cover"><span aria-hidden="true" class="vt-block-cover__background ${overlayClasses} has-background-dim"></span>${media}<div class="vt-block-cover__inner-container">${inside}</div></div>\n<!-- /vt:cover -->`;
const EMPTY = cover('', 'has-background-dim-100', '');

async function open(html: string) {
	const editor = await mountEditor({ html, title: 'Title', host: { uploadTime: 600_000 } });
	await expect.poll(() => editor.host.state.unsupportedBlocks).toBeDefined();
	return { ...editor, read: async () => (await editor.host.requestHtml()).html };
}

const choose = (text: string) => userEvent.click(page.getByText(text, { exact: true }).last());
const colorOf = (text: string) => getComputedStyle(page.getByText(text).element()).color;

function tapBackground() {
	const { left, top } = page.getByTestId('cover-background').element().getBoundingClientRect();
	return tap({ x: left + 60, y: top + 30 });
}

test('a text on a dark cover is white, whatever colour the theme gives the texts around it', async () => {
	const pullquote =
		'<!-- vt:pullquote --><figure class="vt-block-pullquote"><blockquote><p>Pulled</p></blockquote></figure><!-- /vt:pullquote -->';
	const html =
		cover('', 'has-background-dim-100', paragraph('Inside') + pullquote) + paragraph('Outside');
	await mountEditor({ html, theme: 'light' });
	await expect.element(page.getByText('Outside')).toBeVisible();
	expect(colorOf('Inside')).toBe('rgb(255, 255, 255)');
	expect(colorOf('Pulled')).toBe('rgb(255, 255, 255)');
	expect(colorOf('Outside')).not.toBe(colorOf('Inside'));
});

test('a photo is uploaded behind a title, and a tap on it asks the host for what suits its state', async () => {
	const { host, read, requests } = await open(EMPTY);
	await choose('Add image or video');
	await choose('Take a Photo');
	await expect.element(page.getByText('Write title…')).toBeVisible();
	await expect.poll(() => document.activeElement?.getAttribute('contenteditable')).toBeTruthy();
	await userEvent.keyboard('Sea');
	expect(colorOf('Sea')).toBe('rgb(255, 255, 255)');
	expect(await read()).toMatch(/"dimRatio":50} -->\n<div class="vt-block-cover">.*src="file:/);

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
	await expect.poll(read).toContain(`vt-image-77" alt="" src="${mediaUrl}"`);
	await expectTapToAsk([1, 1, 1]);

	await userEvent.click(page.getByLabelText('Open Settings'));
	await choose('Fixed background');
	await expect.poll(read).toContain('class="vt-block-cover has-parallax"');
	await choose('Fixed background');
	await expect.poll(read).toContain('"focalPoint":{"x":0.5,"y":0.5}');
	await choose('Clear Media');
	await expect.element(page.getByText('Overlay')).not.toBeInTheDocument();
	expect(await read()).toMatch(/^<!-- vt:cover {"dimRatio":50} -->[^]*>Sea</);
});

test('a colour of its own is mixed over the placeholder, and the title comes when the sheet has gone', async () => {
	const { read } = await open(EMPTY);
	await expect.element(page.getByLabelText('Pale pink')).toBeVisible();
	await userEvent.click(page.getByLabelText('Custom', { exact: true }));
	await expect.element(page.getByText('Select a color')).toBeVisible();
	await userEvent.click(page.getByLabelText('Apply'));
	await expect.element(page.getByText('Write title…')).toBeVisible();
	expect(await read()).toMatch(/^<!-- vt:cover {"customOverlayColor":"#\w+"} -->/);

	await tapBackground();
	await userEvent.click(page.getByLabelText('Open Settings'));
	await expect.element(page.getByText('Overlay')).toBeVisible();
	await expect.element(page.getByText('Opacity')).not.toBeInTheDocument();
	await userEvent.click(page.getByLabelText(/^Current unit is px/));
	await choose('Viewport height (vh)');
	await expect.poll(read).toContain('min-height:300vh');
	const { height } = page.getByTestId('cover-background').element().getBoundingClientRect();
	expect(height).toBe(3 * innerHeight);
});

test('the text follows the overlay without a step for undo, and looking changes nothing', async () => {
	const colored = (slug: string) =>
		cover(
			`{"overlayColor":"${slug}","isUserOverlayColor":true} `,
			`has-${slug}-background-color has-background-dim-100`,
			paragraph('Hi'),
		);
	// The first is stored as dark and isn't; the second is spaced as no editor writes it.
	const html = `${colored('white')}\n\n${colored('black').replace('Hi', 'Ho').replace('":true', '": true')}`;
	const { host, read } = await open(html);
	await expect.poll(() => colorOf('Ho')).toBe('rgb(255, 255, 255)');
	await expect.poll(() => colorOf('Hi')).toBe('rgb(0, 0, 0)');
	expect(await host.requestHtml()).toMatchObject({ html, changed: false });

	await tapAfter('Hi');
	await userEvent.keyboard('!');
	expect(await read()).toMatch(/"isDark":false.*\n<div class="vt-block-cover is-light">[^]*Hi!/);
	expect(await read()).toContain('": true');
	host.emit('onUndoPressed');
	await expect.poll(read).not.toContain('Hi!');
	await expect.poll(() => colorOf('Hi')).toBe('rgb(0, 0, 0)');
	host.emit('onRedoPressed');
	await expect.poll(read).toContain('Hi!');
});

test('a picture has no overlay after one was mixed and cancelled', async () => {
	const src = 'https://site.example/sea.png';
	const picture = `<img class="vt-block-cover__image-background" alt="" src="${src}" data-object-fit="cover"/>`;
	const html = cover(`{"url":"${src}","dimRatio":50} `, '', paragraph('Hi'), picture);
	const { read } = await open(html.replace('  ', ' '));
	await tapBackground();
	await userEvent.click(page.getByLabelText('Open Settings'));
	await userEvent.click(page.getByRole('button', { name: /^Color/ }));
	await userEvent.click(page.getByRole('button', { name: 'Custom', exact: true }));
	await userEvent.click(page.getByTestId('hsv-color-picker'), { position: { x: 195, y: 100 } });
	await expect.poll(read).toContain('customOverlayColor');
	await userEvent.click(page.getByRole('button', { name: 'Cancel' }));
	await expect.poll(read).toBe(html.replace('  ', ' '));
});
