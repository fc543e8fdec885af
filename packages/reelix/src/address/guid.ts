// The GUID is the key of a video on the service. These functions find it in addresses and in media.
import { HOSTS } from '@veltrane/zephra/models';

const GUID = '[A-Za-z\\d]{8}';
const SEGMENT = '/(?:v|embed)';
const { publicPlayer, privatePlayer, shortLinks, files } = HOSTS.reelix;

const anyOf = (...hosts: string[]) => `(?:${hosts.join('|').replaceAll('.', '\\.')})`;

const WHOLE = new RegExp(`^${GUID}$`);
const LINK = new RegExp(
	`^https?://(?:${anyOf(publicPlayer, privatePlayer, shortLinks)}${SEGMENT}|${anyOf(shortLinks)})/${GUID}\\b`,
	'i',
);
const WITH_GUID = new RegExp(
	`^https?://${anyOf(publicPlayer, privatePlayer, files)}(?:${SEGMENT})?/(${GUID})`,
);
const PAGE = new RegExp(`^https?://${anyOf(publicPlayer)}/.`, 'i');

/** Returns the value if it is a GUID, otherwise false. */
export const isReelixGuid = (value: unknown): string | false =>
	typeof value === 'string' && WHOLE.test(value) && value;

/** Whether the text is a link by which people share a video: the address of a player, or a short link. */
export const isReelixUrl = (text: string): boolean => LINK.test(text);

/** Whether the address is any page on the host of the public player. */
export const isReelixPage = (url: string): boolean => PAGE.test(url);

/**
 * Returns the GUID in the address of a player or a file. A short link contains none: its key is not the GUID.
 */
export const pickGUIDFromUrl = (url: unknown): string | null =>
	(typeof url === 'string' && WITH_GUID.exec(url)?.[1]) || null;

/** Returns the GUID of picked or uploaded media. iOS and Android hosts report it under different names. */
export const pickGUIDFromMedia = (media: {
	metadata?: Readonly<Record<string, unknown>>;
}): string | undefined =>
	isReelixGuid(media.metadata?.reelixGUID) || isReelixGuid(media.metadata?.id) || undefined;
