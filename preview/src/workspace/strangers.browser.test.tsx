import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { serialize } from '@veltrane/blocks';
import { expect, it, vi } from 'vitest';
import { text } from '../host/site/rest/records';
import { HARMFUL_COLOR, HARMFUL_VALUES, writeHarmfulPosts } from '../posts/strangers';
import { addPost, button, open } from './scene';

it.each(HARMFUL_VALUES)('%s in all of every block acts on nothing', async (name, value) => {
	const ran = vi.fn<() => void>();
	vi.stubGlobal('ran', ran);
	vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
	const address = document.baseURI;
	const posts = writeHarmfulPosts(value);
	const id = 900 + HARMFUL_VALUES.findIndex((entry) => entry[0] === name);
	const { registry, blocks } = await open(addPost(id, { content: text(posts.join('\n\n')) }));
	const look = () => getComputedStyle(button('Actions').element()).color;

	// Each type of block has a post of its own; what stands in them is harmless.
	for (const clientId of blocks.getBlockOrder()) {
		registry.dispatch(blockEditorStore).selectBlock(clientId);
		// Its settings stand beside the post once it is drawn.
		await new Promise(requestAnimationFrame);
		await new Promise(requestAnimationFrame);
		expect(look(), blocks.getBlockName(clientId)!).not.toBe(HARMFUL_COLOR);
	}
	expect(ran).not.toHaveBeenCalled();
	expect(document.baseURI).toBe(address);
	expect(document.body.textContent).not.toContain('encountered an');
	const changed = blocks
		.getBlocks()
		.filter((block, index) => serialize([block]) !== posts[index])
		.map((block) => block.name);
	expect(changed).toEqual([]);
});
