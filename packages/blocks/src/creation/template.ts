import { renderToHTML } from '@veltrane/markup';
import type { ReactNode } from 'react';
import { createBlock, createMissingBlock } from './factory';
import { convertLegacyBlockNameAndAttributes } from '../validation/convert-legacy-block';
import { getBlockType } from '../registration/registry';
import type {
	Block,
	BlockAttributeSchema,
	BlockAttributeSchemas,
	BlockAttributeValues,
	BlockTemplate,
	BlockTemplateRecord,
} from '../types';

const readEntry = (entry: BlockTemplate[number]): BlockTemplateRecord =>
	'name' in entry ? entry : { name: entry[0], attributes: entry[1], innerBlocks: entry[2] };

/** Whether the blocks have the types that the template names, at every level. Their content isn't compared. */
export function doBlocksMatchTemplate(
	blocks: readonly Block[] = [],
	template: BlockTemplate = [],
): boolean {
	return (
		blocks.length === template.length &&
		template.every((entry, index) => {
			const { name, innerBlocks } = readEntry(entry);
			const block = blocks[index]!;
			return block.name === name && doBlocksMatchTemplate(block.innerBlocks, innerBlocks);
		})
	);
}

/** Converts rich text to HTML, as templates may give it as a list of elements. */
function normalizeValue(schema: BlockAttributeSchema | undefined, value: unknown): unknown {
	if (schema?.source === 'html' && Array.isArray(value)) {
		return renderToHTML(value as ReactNode);
	}
	return schema?.source === 'query' && Array.isArray(value)
		? value.map((item) => normalizeAttributes(schema.query, item))
		: value;
}

const normalizeAttributes = (
	schemas: BlockAttributeSchemas = {},
	attributes: BlockAttributeValues = {},
): BlockAttributeValues =>
	Object.fromEntries(
		Object.entries(attributes).map(([key, value]) => [key, normalizeValue(schemas[key], value)]),
	);

function createFromEntry({ name, attributes, innerBlocks }: BlockTemplateRecord): Block {
	const [currentName, currentAttributes] = convertLegacyBlockNameAndAttributes(
		name,
		normalizeAttributes(getBlockType(name)?.attributes, attributes),
	);
	return getBlockType(currentName)
		? createBlock(currentName, currentAttributes, synchronizeBlocksWithTemplate([], innerBlocks))
		: createMissingBlock(name);
}

/**
 * Returns blocks that follow the template. A block that has the expected type at its index stays; others are
 * replaced by new ones.
 */
export function synchronizeBlocksWithTemplate(
	blocks: Block[] = [],
	template?: BlockTemplate,
): Block[] {
	return template
		? template.map((entry, index) => {
				const record = readEntry(entry);
				const block = blocks[index];
				return block?.name === record.name
					? {
							...block,
							innerBlocks: synchronizeBlocksWithTemplate(block.innerBlocks, record.innerBlocks),
						}
					: createFromEntry(record);
			})
		: blocks;
}
