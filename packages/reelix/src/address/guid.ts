// A video's key on the service, and the places where it is found.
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

/** The value itself when it is a GUID. */
export const isReelixGuid = (value: unknown): string | false =>
	typeof value === 'string' && WHOLE.test(value) && value;

/** Whether this is a link to a video as people share it: to a player, or a short one. */
export const isReelixUrl = (text: string): boolean => LINK.test(text);

/** Whether this is any page of the public player's site. */
export const isReelixPage = (url: string): boolean => PAGE.test(url);

/** The GUID in the address of a player or of a file. A short link has none: its key is another. */
export const pickGUIDFromUrl = (url: unknown): string | null =>
	(typeof url === 'string' && WITH_GUID.exec(url)?.[1]) || null;

/** The GUID of picked or uploaded media, which each platform tells under a name of its own. */
export const pickGUIDFromMedia = (media: {
	metadata?: Readonly<Record<string, unknown>>;
}): string | undefined =>
	isReelixGuid(media.metadata?.reelixGUID) || isReelixGuid(media.metadata?.id) || undefined;
