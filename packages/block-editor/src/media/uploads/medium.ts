import { type MediaId, type SiteId, readMediaId } from '@veltrane/host';
import { isOnPhone } from '@veltrane/url';

/** A file on the phone. It has no id until the host has taken it on. */
export interface HeldFile {
	/** The host's id for the file, used until the site has given the file an id. */
	id?: MediaId;
	url: string;
}

export type LocalFile = Required<HeldFile>;

type Medium =
	| { onSite: SiteId; file?: undefined }
	| { onSite?: undefined; file: HeldFile }
	| { onSite?: undefined; file?: undefined };

/**
 * The attributes in which blocks store the address of their medium, followed by those for links that may lead
 * to it.
 */
export const ADDRESSES = ['mediaUrl', 'url', 'src', 'href', 'textLinkHref', 'fullUrl', 'link'];

type Holder = Readonly<Record<string, unknown>>;

export const idKeyOf = (holder: Holder) =>
	'mediaId' in holder || holder.mediaUrl ? 'mediaId' : 'id';

/**
 * Returns the medium of a block or of an entry in its list of pictures: either the id on the site or a file
 * on the phone. The address decides which of them it is, because a host may give its files any id.
 */
export function mediumOf(holder: object | null | undefined): Medium {
	const values = (holder ?? {}) as Holder;
	const id = readMediaId(values[idKeyOf(values)] as MediaId | undefined) || undefined;
	const url = values[ADDRESSES.find((key) => values[key]) ?? 'url'];
	if (isOnPhone(url)) return { file: { id, url } };
	return id ? { onSite: id as SiteId } : {};
}

/**
 * Whether two blocks, or a block and a picked medium, refer to the same medium of the site. False for files
 * on the phone.
 */
export function areSameMedium(one: object, other: object): boolean {
	const { onSite } = mediumOf(one);
	return onSite !== undefined && onSite === mediumOf(other).onSite;
}
