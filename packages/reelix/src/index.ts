import { lazyView } from '@veltrane/compose';
import type { VideoService } from '@veltrane/zephra/models';
import { registerReelixVideoBlock } from './block';
import { extendVideoBlock } from './core-video';
import { forgetVideos } from './service/hosted-video';
import { views } from './views';

/** What the plug-in's set-up switches on, as far as the host grants it. */
export const reelix: VideoService = {
	extendVideoBlock: () => extendVideoBlock(lazyView(views.coreVideo)),
	registerBlock() {
		// They were those of another post, and perhaps of another site.
		forgetVideos();
		registerReelixVideoBlock(lazyView(views.block));
	},
};
