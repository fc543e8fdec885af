/** Where blocks of any type hold files that only the phone has, and what the end of an upload makes of them. */
import { type BlockAttributeValues, getBlockType } from '@veltrane/blocks';
import type { MediaId, MediaUploadPayload } from '@veltrane/host';
import { isSuccess } from './ledger';

export interface LocalFile {
	/** The host's name for it until the site has given it a number. */
	id: MediaId;
	url: string;
}

/** What blocks call the address of their media, before what they call the links that may lead to it. */
const ADDRESSES = ['mediaUrl', 'url', 'src', 'href', 'textLinkHref', 'fullUrl', 'link'];

/** Whether only the phone has the file at this address. */
export const isOnPhone = (url: unknown): url is string =>
	typeof url === 'string' && /^file:/i.test(url);

const idKeyOf = (holder: BlockAttributeValues) => ('mediaId' in holder ? 'mediaId' : 'id');

function fileOf(holder: BlockAttributeValues): LocalFile | undefined {
	const id = holder[idKeyOf(holder)];
	const url = id && holder[ADDRESSES.find((key) => holder[key]) ?? 'url'];
	return isOnPhone(url) ? { id, url } : undefined;
}

/** Entries of a list are read from markup, where numbers are texts. */
function fileOfEntry(entry: BlockAttributeValues | null): LocalFile | undefined {
	const file = entry ? fileOf(entry) : undefined;
	return file && { ...file, id: Number(file.id) || file.id };
}

const entriesOf = ({ images }: BlockAttributeValues): readonly BlockAttributeValues[] =>
	Array.isArray(images) ? images : [];

/** The file of a block, and those of its list of pictures. */
export const getLocalFiles = (attributes: BlockAttributeValues): LocalFile[] =>
	[fileOf(attributes), ...entriesOf(attributes).map(fileOfEntry)].filter((file) => !!file);

const withAddress = (holder: BlockAttributeValues, url: string | undefined) =>
	Object.fromEntries(ADDRESSES.filter((key) => isOnPhone(holder[key])).map((key) => [key, url]));

/** What changes in a block whose file is on the site now, or was given up. */
export function getEndChanges(
	attributes: BlockAttributeValues,
	end: MediaUploadPayload,
): BlockAttributeValues {
	const [id, url] = isSuccess(end) ? [end.mediaServerId, end.mediaUrl] : [];
	if (fileOf(attributes)?.id === end.mediaId) {
		return { ...withAddress(attributes, url), [idKeyOf(attributes)]: id };
	}
	const images = entriesOf(attributes).flatMap((entry) => {
		if (fileOfEntry(entry)?.id !== end.mediaId) {
			return [entry];
		}
		const entryId = id && typeof entry.id === 'string' ? String(id) : id;
		return url ? [{ ...entry, ...withAddress(entry, url), id: entryId }] : [];
	});
	const hasIds = Array.isArray(attributes.ids);
	return { images, ...(hasIds && { ids: images.map((entry) => Number(entry.id) || null) }) };
}

/** What a block type may say in its settings. */
export interface UploadSettings<Attributes = BlockAttributeValues> {
	/** The host is asked to take on a file of the phone that stands in `url` without an `id`. */
	importsFile?: boolean;
	/** What else changes when an upload has ended; the attributes have its id and address already. */
	getUploadChanges?: (attributes: Attributes, end: MediaUploadPayload) => Partial<Attributes>;
}

/** What the end of an upload changes in a block of this type, beside id and address. */
export const getFurtherChanges = (
	name: string,
	attributes: BlockAttributeValues,
	end: MediaUploadPayload,
): BlockAttributeValues =>
	(getBlockType(name) as UploadSettings | undefined)?.getUploadChanges?.(attributes, end) ?? {};
