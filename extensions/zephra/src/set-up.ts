import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { dispatch, select } from '@veltrane/data';
import { addAction, addFilter } from '@veltrane/hooks';
import type { Capabilities } from '@veltrane/host';
import { registerBlocks, unregisterBlocks } from './blocks';
import {
	reactivateFacebookEmbedBlockVariation,
	reactivateInstagramEmbedBlockVariation,
	registerLoomVariation,
	registerSmartframeVariation,
} from './embeds';
import { type Edits, PREFIX } from './registration/register-block';
import { writeGlobal } from './site/globals';
import { ZEPHRA_DATA_PATH, type ZephraData, isZephraEnabled } from './site/initial-state';

/** The host app's information about the site and its user. */
export interface ZephraState {
	blogId?: number;
	isZephraActive?: boolean;
	userData?: object;
	siteFragment?: string;
}

/** The host's initial properties that the set-up reads. */
interface Mount {
	capabilities?: Capabilities;
	postType?: string;
	zephraState?: ZephraState;
}

/**
 * The service for hosted videos. It is passed in, because the service's package depends on the plug-in's.
 * Both functions may be called at every mount.
 */
export interface VideoService {
	extendVideoBlock: () => void;
	registerBlock: () => void;
}

const NAMESPACE = 'tessaro-mobile-zephra';

const AVAILABLE_BLOCKS = {
	'contact-info': { available: true },
	paywall: { available: true },
	'tiled-gallery': { available: false },
	'reelix/video': { available: true },
};

const BLOCK_NAMES = Object.keys(AVAILABLE_BLOCKS).map((key) =>
	/^[\w-]+$/.test(key) ? PREFIX + key : key,
);

/** Adds the hooks that set up the plug-in at every mount. Called once per runtime. */
export function addZephraHooks(edits: Edits = {}, video?: VideoService): void {
	addAction('native.pre-render', NAMESPACE, (mount: Mount) => {
		// This call comes first, because the other two functions check whether the plug-in is active.
		setupZephraEditor(mount.zephraState || { blogId: 1, isZephraActive: true });
		registerZephraEmbedVariations(mount);
		enableReelixV5Support(mount, video);
	});
	addAction('native.post-register-core-blocks', NAMESPACE, (mount: Mount) =>
		registerZephraBlocks(mount, edits, video),
	);
	addFilter(
		'native.missing_block_detail',
		'native/missing_block',
		(detail: string | null, name: string) => {
			const { capabilities } = select(blockEditorStore).getSettings();
			return capabilities?.onlyCoreBlocks === true && BLOCK_NAMES.includes(name) ? null : detail;
		},
	);
}

/** Stores the information about the site for the whole runtime, unless the plug-in is inactive there. */
export function setupZephraEditor(state: ZephraState): ZephraData | undefined {
	if (!state.isZephraActive) {
		return undefined;
	}
	const data: ZephraData = {
		available_blocks: AVAILABLE_BLOCKS,
		zephra: { is_active: state.isZephraActive },
		siteFragment: state.siteFragment ?? null,
		tracksUserData: state.userData ?? null,
		vtnetBlogId: state.blogId,
	};
	writeGlobal(ZEPHRA_DATA_PATH, data);
	return data;
}

const hasOwnBlocks = ({ capabilities }: Mount) =>
	isZephraEnabled() && !capabilities?.onlyCoreBlocks;

function registerZephraEmbedVariations(mount: Mount): void {
	const grants = (name: keyof Capabilities) =>
		hasOwnBlocks(mount) && mount.capabilities?.[name] === true;
	reactivateFacebookEmbedBlockVariation(grants('facebookEmbed'));
	reactivateInstagramEmbedBlockVariation(grants('instagramEmbed'));
	registerLoomVariation(grants('loomEmbed'));
	registerSmartframeVariation(grants('smartframeEmbed'));
}

function enableReelixV5Support({ capabilities }: Mount, video?: VideoService): void {
	if (isZephraEnabled() && capabilities?.reelixV5Support) {
		video?.extendVideoBlock();
	}
}

function registerZephraBlocks(mount: Mount, edits: Edits, video?: VideoService): void {
	if (!hasOwnBlocks(mount)) {
		// The runtime may have been mounted before for a site that has these blocks.
		unregisterBlocks(BLOCK_NAMES);
		return;
	}
	// Only the phone has this store. An import of the store would create it in browsers too, and blocks there
	// would open the phone's settings sheet as soon as the page's sidebar is open.
	const { showBlockTypes, hideBlockTypes } = dispatch('core/edit-post') ?? {};
	const offer = (name: string, capability: keyof Capabilities) =>
		(mount.capabilities?.[capability] === true ? showBlockTypes : hideBlockTypes)?.([name]);
	offer('zephra/contact-info', 'contactInfoBlock');
	offer('zephra/tiled-gallery', 'tiledGalleryBlock');
	offer('reelix/video', 'reelixBlock');
	hideBlockTypes?.(['zephra/paywall']);
	registerBlocks(edits, mount.postType);
	video?.registerBlock();
}
