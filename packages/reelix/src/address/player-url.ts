// Writes and reads the addresses of the service's player, whose query holds the player's options.
import { addQueryArgs, getQueryString, isURL, safeDecodeURIComponent } from '@veltrane/url';
import { HOSTS } from '@veltrane/zephra/models';
import { isReelixGuid, pickGUIDFromUrl } from './guid';

export interface PlayerOptions {
	autoplay?: boolean;
	controls?: boolean;
	loop?: boolean;
	muted?: boolean;
	playsinline?: boolean;
	poster?: string;
	preload?: string;
	seekbarColor?: string;
	seekbarPlayedColor?: string;
	seekbarLoadingColor?: string;
	useAverageColor?: boolean;
}

export const getVideoUrlBasedOnPrivacy = (guid: string, isPrivate: boolean): string =>
	`https://${HOSTS.reelix[isPrivate ? 'privatePlayer' : 'publicPlayer']}/v/${guid}`;

/**
 * Returns the address at which the player shows the video with these options. Saved posts contain this
 * address, so the order of its arguments must not change.
 */
export function getReelixUrl(guid: string | undefined, options: PlayerOptions): string | null {
	if (!guid) {
		return null;
	}
	return addQueryArgs(getVideoUrlBasedOnPrivacy(guid, false), {
		resizeToParent: true,
		cover: true,
		...(options.autoplay && { autoPlay: true }),
		...(!options.controls && { controls: false }),
		...(options.loop && { loop: true }),
		...(options.muted && { muted: true, persistVolume: false }),
		...(options.playsinline && { playsinline: true }),
		posterUrl: options.poster || undefined,
		preloadContent: options.preload || undefined,
		sbc: options.seekbarColor || undefined,
		sbpc: options.seekbarPlayedColor || undefined,
		sblc: options.seekbarLoadingColor || undefined,
		...(options.useAverageColor && { useAverageColor: true }),
	});
}

/** Returns the address of the player within the editor, where videos never start by themselves. */
export const getPreviewUrl = (block: PlayerOptions & { guid?: string }): string | null =>
	getReelixUrl(block.guid, { ...block, autoplay: false, useAverageColor: false });

/**
 * Returns the GUID and an address of a video, given either of the two. Returns an empty object for any other
 * text.
 */
export function buildReelixURL(
	value: string | undefined,
	options?: PlayerOptions,
): { url?: string; guid?: string } {
	const bare = isReelixGuid(value);
	if (bare) {
		const url = options ? getReelixUrl(bare, options)! : getVideoUrlBasedOnPrivacy(bare, false);
		return { url, guid: bare };
	}
	const guid = pickGUIDFromUrl(value);
	return guid ? { url: value, guid } : {};
}

const asText = (text: string) => text;
const asFlag = (text: string) =>
	/^(1|true)$/.test(text) ? true : /^(0|false)$/.test(text) ? false : null;

const ARGUMENTS: readonly [key: string, read: (text: string) => unknown, attribute?: string][] = [
	['autoPlay', asFlag, 'autoplay'],
	['cover', asFlag],
	['controls', asFlag],
	['hd', asFlag],
	['loop', asFlag],
	['muted', asFlag],
	['persistVolume', asFlag],
	['playsinline', asFlag],
	['posterUrl', asText, 'poster'],
	['preloadContent', asText, 'preload'],
	['sbc', asText, 'seekbarColor'],
	['sbpc', asText, 'seekbarPlayedColor'],
	['sblc', asText, 'seekbarLoadingColor'],
	['resizeToParent', asFlag],
	['useAverageColor', asFlag],
];

/** Returns the first value of a repeated argument, as the player does. Sites usually take the last one. */
function getFirstValue(query: string, key: string): string | undefined {
	const found = new RegExp(`(?:^|&)${key}(?:=([^&]*))?(?:&|$)`).exec(query);
	return found ? safeDecodeURIComponent((found[1] ?? '').replaceAll('+', ' ')) : undefined;
}

/** Returns the options in a player's address as attributes of the video block. */
export function pickVideoBlockAttributesFromUrl(url: string): Record<string, unknown> {
	const query = (isURL(url) && getQueryString(url)) || '';
	return Object.fromEntries(
		ARGUMENTS.flatMap(([key, read, attribute = key]) => {
			const text = getFirstValue(query, key);
			return text === undefined ? [] : [[attribute, read(text)]];
		}),
	);
}
