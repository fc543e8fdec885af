import { pickGUIDFromMedia, pickGUIDFromUrl } from '../address/guid';
import { type CoreVideoAttributes, playsInline } from './attributes';

/**
 * Returns the changes to a block that gets the video at this address, hosted by the service or not. A hosted
 * video has no `<video>` element, so what was read from that element must be kept in the block's comment.
 */
export const getHosting = (
	video: CoreVideoAttributes,
	url: string | undefined,
	media: Parameters<typeof pickGUIDFromMedia>[0] = {},
): Partial<CoreVideoAttributes> => {
	const guid = pickGUIDFromMedia(media) ?? pickGUIDFromUrl(url) ?? undefined;
	return guid ? { guid, playsinline: playsInline(video) || undefined } : { guid };
};
