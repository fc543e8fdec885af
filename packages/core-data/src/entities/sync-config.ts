import { withWeakMapCache } from '@veltrane/data';
import type { Block, BlockAttributeValues } from '@veltrane/blocks';
import { RichTextData } from '@veltrane/rich-text';
import type { SyncConfig } from '@veltrane/sync';
import { dequal } from 'dequal/lite';
import type { EntityRecord } from './types';

type SharedDocument = Parameters<SyncConfig['fromCRDTDoc']>[0];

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

/** By their plain form, the blocks that this editor has put into documents. */
const originals = new WeakMap<readonly Block[], readonly Block[]>();

/** A post: a document can't hold functions, nor formatted text as such. Everybody has a caret of their own. */
export const postSync = {
	applyChangesToDoc(document, changes) {
		const values = Object.entries(changes).filter(([, value]) => typeof value !== 'function');
		const { selection: _own, ...fields } = Object.fromEntries(values) as EntityRecord;
		if (fields.blocks) {
			const { blocks } = fields;
			fields.blocks = toPlainBlocks(blocks);
			originals.set(fields.blocks, blocks);
		}
		write(document, fields);
	},
	fromCRDTDoc(document) {
		const fields: EntityRecord = plainRecordSync.fromCRDTDoc(document);
		const { blocks } = fields;
		return blocks ? { ...fields, blocks: originals.get(blocks) ?? blocks } : fields;
	},
} satisfies SyncConfig;

/** The blocks with formatted text as HTML; the same list for the same blocks. */
const toPlainBlocks = withWeakMapCache((blocks: Block[]): Block[] =>
	blocks.map((block) => ({
		...block,
		attributes: toPlain(block.attributes) as BlockAttributeValues,
		innerBlocks: toPlainBlocks(block.innerBlocks),
	})),
);

/** Tables have their texts deep inside. */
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
