/** Where blocks of any type hold files that only the phone has, and what the end of an upload makes of them. */
import {
	type Block,
	type BlockAttributeValues,
	getBlockType,
	rebuildBlocks,
} from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { type MediaId, type MediaUploadPayload, type SiteId, readMediaId } from '@veltrane/host';
import { isOnPhone } from '@veltrane/url';
import { findingIn } from './finding-in';
import { ADDRESSES, type HeldFile, idKeyOf, mediumOf } from './medium';

/** Tells a file from others, which hosts may call by the same id or keep at the same address. */
export const isFile =
	({ id, url }: HeldFile) =>
	(other: HeldFile): boolean =>
		other.id === id && other.url === url;

const entriesOf = ({ images }: BlockAttributeValues): readonly BlockAttributeValues[] =>
	Array.isArray(images) ? images : [];

/** The numbers that stand beside a list of pictures; a file that has only the host's name for it has none. */
export const getIds = (images: readonly { id?: MediaId }[]): (number | null)[] =>
	images.map(({ id }) => {
		const read = readMediaId(id);
		return typeof read === 'number' ? read : null;
	});

/** The file of a block, and those of its list of pictures. */
export const getLocalFiles = (attributes: BlockAttributeValues): HeldFile[] =>
	[attributes, ...entriesOf(attributes)].flatMap((holder) => mediumOf(holder).file ?? []);

/** All files that blocks and those in them hold. */
export const filesIn = findingIn(({ attributes, clientId }) =>
	getLocalFiles(attributes).map((file) => ({ ...file, clientId })),
);

/**
 * The files that are to be seen or heard in blocks. What shows media has a place for their number at the site: an
 * address without one is a link, such as a button's.
 */
export const shownFilesIn = findingIn(({ name, attributes }) => {
	const places = getBlockType(name)?.attributes ?? {};
	const showsMedia = ['id', 'mediaId', 'images'].some((place) => place in places);
	return showsMedia ? getLocalFiles(attributes) : [];
});

const withAddress = (holder: BlockAttributeValues, url: string | undefined) =>
	Object.fromEntries(ADDRESSES.filter((key) => isOnPhone(holder[key])).map((key) => [key, url]));

/** What changes in a block when a file that it holds is known by another id and address, or was given up. */
export function getFileChanges(
	attributes: BlockAttributeValues,
	isMeant: (file: HeldFile) => boolean,
	{ id, url }: { id?: MediaId; url?: string },
): BlockAttributeValues {
	const own = mediumOf(attributes).file;
	if (own && isMeant(own)) {
		return { ...withAddress(attributes, url), [idKeyOf(attributes)]: id };
	}
	const images = entriesOf(attributes).flatMap((entry) => {
		const { file } = mediumOf(entry);
		if (!file || !isMeant(file)) {
			return [entry];
		}
		const entryId = id && typeof entry.id === 'string' ? String(id) : id;
		return url ? [{ ...entry, ...withAddress(entry, url), id: entryId }] : [];
	});
	return { images, ...(Array.isArray(attributes.ids) && { ids: getIds(images) }) };
}

/** The blocks without all files of the phone but these. */
export function keepOnlyFiles(blocks: readonly Block[], files: readonly string[]): Block[] {
	const isStrange = ({ url }: HeldFile) => !files.includes(url);
	return rebuildBlocks(blocks, (block, innerBlocks) => {
		const { attributes } = block;
		return {
			...block,
			attributes: getLocalFiles(attributes).some(isStrange)
				? { ...attributes, ...getFileChanges(attributes, isStrange, {}) }
				: attributes,
			innerBlocks,
		};
	});
}

/** What a block type may say in its settings. */
export interface UploadSettings<Attributes = BlockAttributeValues> {
	/** What else changes when an upload has ended; the attributes have its id and address already. */
	getUploadChanges?(attributes: Attributes, end: MediaUploadPayload): Partial<Attributes>;
	/** What the site has to be asked for before the block is as it should be, be it drawn or not. */
	completeUpload?: (registry: Registry, clientId: string, id: SiteId) => Promise<void>;
}

declare module '@veltrane/blocks' {
	interface BlockTypeExtensions<A = BlockAttributeValues> extends UploadSettings<A> {}
}

export const getUploadSettings = (name: string): UploadSettings => getBlockType(name) ?? {};
