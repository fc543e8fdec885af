import { store } from '@veltrane/block-editor/store';
import { getBlockTypes } from '@veltrane/blocks';
import { dispatch, select } from '@veltrane/data';
import { store as editPostStore } from '@veltrane/edit-post';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { HARMFUL_VALUES, writeHarmfulPosts } from '../posts/strangers';
import { mountEditor } from '../testing/mount-editor';

it.each(HARMFUL_VALUES)('%s in all of every block acts on nothing', async (_, value) => {
	const ran = vi.fn<() => void>();
	vi.stubGlobal('ran', ran);
	vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
	// The types are known once an editor has begun.
	const empty = await mountEditor();
	await expect.poll(getBlockTypes).not.toEqual([]);
	const html = writeHarmfulPosts(value).join('\n\n');
	empty.close();
	const { host } = await mountEditor({ html });
	await expect.poll(() => select(store).getBlockCount()).toBeGreaterThan(1);

	// Each type of block has a post of its own; what stands in them is harmless.
	for (const clientId of select(store).getBlockOrder()) {
		dispatch(store).selectBlock(clientId);
		dispatch(editPostStore).openGeneralSidebar('edit-post/block');
		await new Promise(requestAnimationFrame);
		await new Promise(requestAnimationFrame);
		const name = select(store).getBlockName(clientId)!;
		expect(document.body.textContent, name).not.toContain('encountered an');
		dispatch(editPostStore).closeGeneralSidebar();
	}
	expect(ran).not.toHaveBeenCalled();
	await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
	expect(await host.requestHtml()).toMatchObject({ html, changed: false });
});
