import { registerBlockModels } from '@veltrane/block-library/models';
import { doAction } from '@veltrane/hooks';
import { addLayoutGridHooks } from '@veltrane/layout-grid/models';
import { registerReelixVideoBlock } from '@veltrane/reelix/models';
import { addZephraHooks, getZephraData } from '@veltrane/zephra/models';

/** Registers all blocks that a host can allow, including those of the plug-ins. */
export function registerEveryBlock(): void {
	const props = { capabilities: { layoutGridBlock: true, contactInfoBlock: true } };
	addZephraHooks();
	addLayoutGridHooks();
	doAction('native.pre-render', props);
	getZephraData()!.available_blocks = {
		...getZephraData()!.available_blocks,
		'tiled-gallery': { available: true },
	};
	registerBlockModels();
	doAction('native.post-register-core-blocks', props);
	registerReelixVideoBlock();
}
