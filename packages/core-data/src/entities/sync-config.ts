import type { Block } from '@veltrane/blocks';
import { RichTextData } from '@veltrane/rich-text';
import type { SyncConfig } from '@veltrane/sync';
import { dequal } from 'dequal/lite';
import { SharedPost } from '../sync/shared-post';
import type { SharedDocument } from '../sync/shared-text';
import type { EntityRecord } from './types';

const fieldsOf = (document: SharedDocument) => document.getMap('document');

/** Documents are kept in browsers and go from one to another: that is no place for a post's password. */
function write(document: SharedDocument, { password: _secret, ...changes }: EntityRecord): void {
	const fields = fieldsOf(document);
	for (const [name, value] of Object.entries(changes)) {
		if (value === undefined) {
			// Never takes away what somebody else writes at the same time, as another value could.
			fields.delete(name);
		} else if (!dequal(fields.get(name), value)) {
			fields.set(name, value);
		}
	}
}

/** A record whose fields are plain values. */
export const plainRecordSync = {
	applyChangesToDoc: write,
	fromCRDTDoc: (document) => fieldsOf(document).toJSON(),
} satisfies SyncConfig;

/** A post's document before anybody has told what the site has. */
const openPost = (document: SharedDocument) =>
	new SharedPost(document, { time: '', text: '', blocks: [], words: {} });

/** A post: what is written in it is shared piece by piece, and everybody has a caret of their own. */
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
					// Reading a long post takes a while, and each letter would ask for it.
					get blocks() {
						return toPlain(shared.read().blocks);
					},
				};
	},
} satisfies SyncConfig;

/** The value with formatted texts as HTML, wherever they stand in it. */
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
