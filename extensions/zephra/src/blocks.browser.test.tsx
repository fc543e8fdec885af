import { store } from '@veltrane/block-editor/store';
import { dispatch, select } from '@veltrane/data';
import { addAction } from '@veltrane/hooks';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { addPicture } from '@veltrane/preview/testing/pictures';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { offerTiledGallery } from './offer-tiled-gallery';

async function open(html: string) {
	const editor = await mountEditor({ html, title: 'Title' });
	return { ...editor, read: editor.savedHtml };
}

const choose = (text: string) => userEvent.click(page.getByText(text, { exact: true }).last());
const press = (label: string | RegExp) => userEvent.click(page.getByLabelText(label).last());

test('a contact card is filled in, and its address linked to a map', async () => {
	const { read } = await open('');
	await press('Add block');
	await choose('Contact Info');
	await press(/^Address Block/);
	await userEvent.click(page.getByPlaceholder('City'));
	await userEvent.keyboard('New Ulm{Enter}');
	await expect.element(page.getByPlaceholder('State')).toHaveFocus();
	await userEvent.keyboard('MN');
	await press('Open Settings');
	await choose('Link address to Google Maps');
	await expect.poll(read).toContain('href="https://maps.example/maps/search/+New+Ulm,+MN,"');
});

test('a stored gallery is shown as it is; its last picture is removed, and undoing brings it back', async () => {
	offerTiledGallery(addAction);
	const url = await addPicture(300, 200, 'https://site.example/tile.png');
	const html = `<!-- vt:zephra/tiled-gallery {"ids":[4]} -->
<div class="vt-block-zephra-tiled-gallery aligncenter is-style-rectangular"><div class="tiled-gallery__gallery"><div class="tiled-gallery__row"><div class="tiled-gallery__col" style="flex-basis:100.00000%"><figure class="tiled-gallery__item"><img alt="" data-id="4" data-url="${url}" src="${url}" data-amp-layout="responsive"/></figure></div></div></div></div>
<!-- /vt:zephra/tiled-gallery -->`;
	const { host, read } = await open(html);
	await expect.element(page.getByLabelText(/^Image Block/)).toBeInTheDocument();
	expect(await host.requestHtml()).toMatchObject({ html, changed: false });

	const [gallery] = select(store).getBlocks();
	void dispatch(store).selectBlock(gallery!.innerBlocks[0]!.clientId);
	await press('Open Block Actions Menu');
	await choose('Remove block');
	await expect.element(page.getByText('ADD MEDIA')).toBeVisible();
	expect(await read()).toBe('<!-- vt:zephra/tiled-gallery /-->');
	host.emit('onUndoPressed');
	await expect.element(page.getByLabelText(/^Image Block/)).toBeInTheDocument();
	expect(await read()).toContain('data-id="4"');
});
