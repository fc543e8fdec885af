import { store as blockEditorStore } from '@veltrane/block-editor/store';
import * as model from '@veltrane/blocks';
import {
	ELSEWHERE,
	HARMFUL_COLOR,
	HARMFUL_VALUES,
	SHOWN,
	writeHarmfulPosts,
} from '@veltrane/blocks/testing/strangers';
import { addAction, doAction } from '@veltrane/hooks';
import setUpLayoutGrid from '@veltrane/layout-grid';
import { reelix } from '@veltrane/reelix';
import setUpZephra from '@veltrane/zephra';
import { offerTiledGallery } from '@veltrane/zephra/offer-tiled-gallery';
import { expect, it, vi } from 'vitest';
import { readChoices } from '../choices';
import { text } from '../host/site/rest/records';
import { gatherRequests } from '../testing/requests';
import { addPost, button, open } from './scene';

// The blocks of the plug-ins are tested too, as a site may add them to the editor.
setUpZephra(reelix);
setUpLayoutGrid();
offerTiledGallery(addAction);
doAction('native.pre-render', readChoices(''));
doAction('native.post-register-core-blocks', readChoices(''));

it.each(HARMFUL_VALUES)('%s in all of every block acts on nothing', async (name, value) => {
	const ran = vi.fn<() => void>();
	vi.stubGlobal('ran', ran);
	vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
	const asked = await gatherRequests(ELSEWHERE);
	const address = document.baseURI;
	const posts = writeHarmfulPosts(value, model);
	const id = 900 + HARMFUL_VALUES.findIndex((entry) => entry[0] === name);
	const { registry, blocks } = await open(addPost(id, { content: text(posts.join('\n\n')) }));
	const look = () => getComputedStyle(button('Actions').element()).color;

	// It is enough to select the top-level blocks, as there is one of each type. The blocks inside them
	// needn't be tested again.
	for (const clientId of blocks.getBlockOrder()) {
		registry.dispatch(blockEditorStore).selectBlock(clientId);
		// Waits until the settings of the selected block are shown.
		await new Promise(requestAnimationFrame);
		await new Promise(requestAnimationFrame);
		expect(look(), blocks.getBlockName(clientId)!).not.toBe(HARMFUL_COLOR);
	}
	expect(ran).not.toHaveBeenCalled();
	expect([...asked].filter((path) => !SHOWN.test(path))).toEqual([]);
	expect(document.baseURI).toBe(address);
	expect(window.host!.state.log.filter((entry) => entry.name === 'logException')).toEqual([]);
	const changed = blocks
		.getBlocks()
		.filter((block, index) => model.serialize([block]) !== posts[index])
		.map((block) => block.name);
	expect(changed).toEqual([]);
});
