/*
 * Loads a post made from the block library with one harmful value in it, selects its blocks one
 * after another with the settings sheet open, and then checks for side effects. Requests are
 * gathered and the global `ran` is stubbed before any editor mounts, so early effects count too.
 * The test ends by asking the host for the HTML, which must come back unchanged.
 */
import { store } from '@veltrane/block-editor/store';
import * as blocks from '@veltrane/blocks';
import {
	ELSEWHERE,
	HARMFUL_VALUES,
	SHOWN,
	writeHarmfulPosts,
} from '@veltrane/blocks/testing/strangers';
import { dispatch, select } from '@veltrane/data';
import { store as editPostStore } from '@veltrane/edit-post';
import { addAction } from '@veltrane/hooks';
import { offerTiledGallery } from '@veltrane/zephra/offer-tiled-gallery';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { mountEditor } from '../testing/mount-editor';
import { gatherRequests } from '../testing/requests';

offerTiledGallery(addAction);

it.each(HARMFUL_VALUES)('%s in all of every block acts on nothing', async (_, value) => {
	const ran = vi.fn<() => void>();
	vi.stubGlobal('ran', ran);
	vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
	const asked = await gatherRequests(ELSEWHERE);
	// Mounts an editor first, because that registers the block types.
	(await mountEditor()).close();
	const html = writeHarmfulPosts(value, blocks).join('\n\n');
	const { host, requests } = await mountEditor({ html });

	// The settings sheet stays open and shows the settings of each block that is selected.
	dispatch(editPostStore).openGeneralSidebar('edit-post/block');
	for (const clientId of select(store).getBlockOrder()) {
		dispatch(store).selectBlock(clientId);
		// The second callback runs only after the frame of the first was drawn, so the editor
		// shows this block before the next is selected.
		await new Promise(requestAnimationFrame);
		await new Promise(requestAnimationFrame);
	}
	dispatch(editPostStore).closeGeneralSidebar();
	expect(ran).not.toHaveBeenCalled();
	expect([...asked].filter((path) => !SHOWN.test(path))).toEqual([]);
	expect(requests('logException')).toEqual([]);
	await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
	// Selecting blocks and showing their settings must not count as an edit, even with such
	// values.
	expect(await host.requestHtml()).toMatchObject({ html, changed: false });
});
