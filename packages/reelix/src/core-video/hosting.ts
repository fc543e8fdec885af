import { pickGUIDFromMedia, pickGUIDFromUrl } from '../address/guid';
import { type CoreVideoAttributes, playsInline } from './attributes';

/**
 * What changes in a block whose video is the one at this address from now on, hosted or not. What was read
 * from a video element has to move to the comment before a GUID does away with that element.
 */
export const getHosting = (
	video: CoreVideoAttributes,
	url: string | undefined,
	media: Parameters<typeof pickGUIDFromMedia>[0] = {},
): Partial<CoreVideoAttributes> => {
	const guid = pickGUIDFromMedia(media) ?? pickGUIDFromUrl(url) ?? undefined;
	return guid ? { guid, playsinline: playsInline(video) || undefined } : { guid };
};
