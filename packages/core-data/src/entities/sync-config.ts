import type { Block } from '@veltrane/blocks';
import { RichTextData } from '@veltrane/rich-text';
import type { SyncConfig } from '@veltrane/sync';
import { dequal } from 'dequal/lite';
import { SharedPost } from '../sync/shared-post';
import type { SharedDocument } from '../sync/shared-text';
import type { EntityRecord } from './types';

const fieldsOf = (document: SharedDocument) => document.getMap('document');

/**
 * Writes changes into a shared document, but never a post's password: the documents are stored in browsers
 * and sent to other editors.
 */
function write(document: SharedDocument, { password: _secret, ...changes }: EntityRecord): void {
	const fields = fieldsOf(document);
	for (const [name, value] of Object.entries(changes)) {
		if (value === undefined) {
			// The field is deleted and not set to an empty value, which could replace what somebody else
			// writes into the field at the same time.
			fields.delete(name);
		} else if (!dequal(fields.get(name), value)) {
			fields.set(name, value);
		}
	}
}

/** How records are shared whose fields are plain values. */
export const plainRecordSync = {
	applyChangesToDoc: write,
	fromCRDTDoc: (document) => fieldsOf(document).toJSON(),
} satisfies SyncConfig;

/**
 * Returns the post that a shared document contains. No version from the site is given, as it isn't needed for
 * reading and writing the blocks.
 */
const openPost = (document: SharedDocument) =>
	new SharedPost(document, { time: '', text: '', blocks: [], words: {} });

/**
 * How posts are shared. Several people can edit the blocks at once, and everybody has a selection of their
 * own.
 */
export const postSync = {
	applyChangesToDoc(document, { blocks, selection: _own, ...changes }) {
		const values = Object.entries(changes).filter(([, value]) => typeof value !== 'function');
		write(document, Object.fromEntries(values));
		if (blocks) {
			const shared = openPost(document);
			shared.read();
			shared.change({ blocks: blocks as Block[] });
		}
	},
	fromCRDTDoc(document) {
		const fields: EntityRecord = plainRecordSync.fromCRDTDoc(document);
		const shared = openPost(document);
		return shared.isEmpty
			? fields
			: {
					...fields,
					// The blocks are read only when they are needed. To read a long post takes a while, and
					// this object is created after each typed letter.
					get blocks() {
						return toPlain(shared.read().blocks);
					},
				};
	},
} satisfies SyncConfig;

/** Returns the value with every rich text in it converted to HTML. */
function toPlain(value: unknown): unknown {
	if (value instanceof RichTextData) {
		return value.valueOf();
	}
	if (Array.isArray(value)) {
		return value.map(toPlain);
	}
	return typeof value === 'object' && value !== null
		? Object.fromEntries(Object.entries(value).map(([name, inner]) => [name, toPlain(inner)]))
		: value;
}
