import { type MediaId, type SiteId, readMediaId } from '@veltrane/host';
import { isOnPhone } from '@veltrane/url';

/** A file of the phone. One that the host has not taken on yet has no id. */
export interface HeldFile {
	/** The host's name for it until the site has given it a number. */
	id?: MediaId;
	url: string;
}

export type LocalFile = Required<HeldFile>;

type Medium =
	| { onSite: SiteId; file?: undefined }
	| { onSite?: undefined; file: HeldFile }
	| { onSite?: undefined; file?: undefined };

/** What blocks call the address of their media, before what they call the links that may lead to it. */
export const ADDRESSES = ['mediaUrl', 'url', 'src', 'href', 'textLinkHref', 'fullUrl', 'link'];

type Holder = Readonly<Record<string, unknown>>;

export const idKeyOf = (holder: Holder) =>
	'mediaId' in holder || holder.mediaUrl ? 'mediaId' : 'id';

/**
 * Which medium a block holds, or one of its list of pictures: one of the site, or a file of the phone. Hosts count
 * these files as they like, so an id alone says nothing.
 */
export function mediumOf(holder: object | null | undefined): Medium {
	const values = (holder ?? {}) as Holder;
	const id = readMediaId(values[idKeyOf(values)] as MediaId | undefined) || undefined;
	const url = values[ADDRESSES.find((key) => values[key]) ?? 'url'];
	if (isOnPhone(url)) return { file: { id, url } };
	return id ? { onSite: id as SiteId } : {};
}

/** Whether both hold the same medium of the site. */
export function areSameMedium(one: object, other: object): boolean {
	const { onSite } = mediumOf(one);
	return onSite !== undefined && onSite === mediumOf(other).onSite;
}
