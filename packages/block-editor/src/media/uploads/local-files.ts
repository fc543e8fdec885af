/**
 * Finds the files in blocks that are only on the phone, and replaces them once they are uploaded. Works for
 * all types of blocks.
 */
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

/**
 * Returns a function that tells whether a file is the given one. Both id and address have to match, as hosts
 * may use the same id or the same address for several files.
 */
export const isFile =
	({ id, url }: HeldFile) =>
	(other: HeldFile): boolean =>
		other.id === id && other.url === url;

const entriesOf = ({ images }: BlockAttributeValues): readonly BlockAttributeValues[] =>
	Array.isArray(images) ? images : [];

/**
 * Returns the ids for the attribute `ids`, which some blocks have beside their list of pictures. A picture
 * with a string as its id, which comes from the host, has null there.
 */
export const getIds = (images: readonly { id?: MediaId }[]): (number | null)[] =>
	images.map(({ id }) => {
		const read = readMediaId(id);
		return typeof read === 'number' ? read : null;
	});

/** Returns the files on the phone that a block refers to, directly or in its list of pictures. */
export const getLocalFiles = (attributes: BlockAttributeValues): HeldFile[] =>
	[attributes, ...entriesOf(attributes)].flatMap((holder) => mediumOf(holder).file ?? []);

/** Returns the files on the phone that the blocks and their inner blocks refer to. */
export const filesIn = findingIn(({ attributes, clientId }) =>
	getLocalFiles(attributes).map((file) => ({ ...file, clientId })),
);

/**
 * Returns the files on the phone that the blocks show or play. A block type that shows media has an attribute
 * for their id on the site. In other types, the address is only a link, such as that of a button.
 */
export const shownFilesIn = findingIn(({ name, attributes }) => {
	const places = getBlockType(name)?.attributes ?? {};
	const showsMedia = ['id', 'mediaId', 'images'].some((place) => place in places);
	return showsMedia ? getLocalFiles(attributes) : [];
});

const withAddress = (holder: BlockAttributeValues, url: string | undefined) =>
	Object.fromEntries(ADDRESSES.filter((key) => isOnPhone(holder[key])).map((key) => [key, url]));

/**
 * Returns the changes in a block when one of its files gets another id and address. Without a new address,
 * the file is removed from the block.
 */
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

/** Removes all files on the phone from the blocks, except those with the given addresses. */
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

/** The settings of a block type that concern uploads. */
export interface UploadSettings<Attributes = BlockAttributeValues> {
	/**
	 * Returns further changes in the block when an upload has ended. `attributes` already contain the new id
	 * and address.
	 */
	getUploadChanges?(attributes: Attributes, end: MediaUploadPayload): Partial<Attributes>;
	/**
	 * Requests further data that the block needs from the site after an upload. Also called for blocks that
	 * aren't rendered.
	 */
	completeUpload?: (registry: Registry, clientId: string, id: SiteId) => Promise<void>;
}

declare module '@veltrane/blocks' {
	interface BlockTypeExtensions<A = BlockAttributeValues> extends UploadSettings<A> {}
}

export const getUploadSettings = (name: string): UploadSettings => getBlockType(name) ?? {};
