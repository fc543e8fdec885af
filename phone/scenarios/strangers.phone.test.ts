/** A post by an untrusted author must not run anything on the phone of the user who opens it. */
import type * as Blocks from '@veltrane/blocks';
import { HARMFUL_VALUES, writeHarmfulPosts } from '@veltrane/blocks/testing/strangers';
import type * as Data from '@veltrane/data';
import type * as Hooks from '@veltrane/hooks';
import {
	bundled,
	device,
	expect,
	handOver,
	host,
	isIOS,
	links,
	open,
	postOf,
	scenario,
	wait,
} from '@veltrane/phone';
import { offerTiledGallery } from '@veltrane/zephra/offer-tiled-gallery';
import { everything } from './everything';

device.pixelsPerPoint = 0;

// Each platform tries half of the values, because both platforms treat them alike.
for (const [name, value] of HARMFUL_VALUES.filter((_, at) => at % 2 === Number(isIOS))) {
	scenario(`${name} in all of every block acts on nothing`, async () => {
		offerTiledGallery(bundled<typeof Hooks>('packages/hooks/src/index.ts').addAction);
		// Mounts an editor first, because that registers the block types.
		await open('', everything);
		const blocks = bundled<typeof Blocks>('packages/blocks/src/index.ts');
		const html = postOf(...writeHarmfulPosts(value, blocks));
		await open(html, everything);

		// The settings sheet stays open and shows the settings of each block that is selected.
		const { dispatch, select } = bundled<typeof Data>('platform/data/src/index.ts');
		dispatch('core/edit-post')!.openGeneralSidebar('edit-post/block');
		for (const clientId of select('core/block-editor')!.getBlockOrder()) {
			dispatch('core/block-editor')!.selectBlock(clientId);
			await wait(16);
		}
		expect(links).toEqual([]);
		expect(host.requests('logException')).toEqual([]);
		expect(await handOver()).toMatchObject({ html, changed: false });
	});
}
