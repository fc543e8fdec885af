// The providers that the plug-in adds to the embed block. A later mount can remove each of them again.
import {
	type BlockSettings,
	type BlockVariation,
	getBlockType,
	registerBlockVariation,
	store as blocksStore,
	unregisterBlockVariation,
} from '@veltrane/blocks';
import { dispatch } from '@veltrane/data';
import { addFilter, hasFilter, removeFilter } from '@veltrane/hooks';
import { isZephraEnabled } from '../site/initial-state';
import { facebook, instagram, loom, smartframe } from './variations';

const EMBED = 'core/embed';
const REGISTER = 'blocks.registerBlockType';

/**
 * Returns a function that replaces the embed block's own variation for a provider by the plug-in's. The
 * inserter offers only the plug-in's. Called with false, the function restores the block's own variation.
 */
const replacing =
	(namespace: string, create: () => BlockVariation, applies = () => true) =>
	(isGranted = true): void => {
		if (isGranted === hasFilter(REGISTER, namespace)) {
			return;
		}
		if (isGranted) {
			addFilter(REGISTER, namespace, (settings: BlockSettings, name: string) => {
				if (name !== EMBED || !settings.variations || !applies()) {
					return settings;
				}
				const own = create();
				const others = settings.variations.filter((each) => each.name !== own.name);
				return { ...settings, variations: [...others, own] };
			});
		} else {
			removeFilter(REGISTER, namespace);
		}
		if (getBlockType(EMBED)) {
			dispatch(blocksStore).reapplyBlockTypeFilters();
		}
	};

const adding =
	(create: () => BlockVariation) =>
	(isGranted = true): void => {
		const variation = create();
		// A variation from an earlier mount has its texts in the language of that mount.
		unregisterBlockVariation(EMBED, variation.name);
		if (isGranted) {
			registerBlockVariation(EMBED, variation);
		}
	};

export const reactivateFacebookEmbedBlockVariation = replacing(
	'reactivateFacebookEmbedBlockVariation',
	facebook,
);
export const reactivateInstagramEmbedBlockVariation = replacing(
	'reactivateInstagramEmbedBlockVariation',
	instagram,
	isZephraEnabled,
);
export const registerLoomVariation = adding(loom);
export const registerSmartframeVariation = adding(smartframe);
