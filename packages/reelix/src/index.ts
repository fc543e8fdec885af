import { lazyView } from '@veltrane/compose';
import type { VideoService } from '@veltrane/zephra/models';
import { registerReelixVideoBlock } from './block';
import { extendVideoBlock } from './core-video';
import { forgetVideos } from './service/hosted-video';
import { views } from './views';

/** The video service, of which the platform's plug-in switches on the parts that the host allows. */
export const reelix: VideoService = {
	extendVideoBlock: () => extendVideoBlock(lazyView(views.coreVideo)),
	registerBlock() {
		// The videos known so far belong to the post that was open before, perhaps on another site.
		forgetVideos();
		registerReelixVideoBlock(lazyView(views.block));
	},
};
