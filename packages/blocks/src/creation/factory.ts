import { createClientId } from './client-id';
import { rebuildBlocks } from './every-block';
import { __experimentalSanitizeBlockAttributes } from '../attributes/sanitize';
import type { GivenAttributes } from '../attributes/typed';
import { keepTextOfBlock } from '../serialize/post-source';
import type { Block, BlockAttributeValues, BlockExample, BlockTemplate } from '../types';

/** A new block of a registered type, its attributes made to fit the type. Throws for any other name. */
export function createBlock<Name extends string>(
	name: Name,
	attributes?: GivenAttributes<Name>,
	innerBlocks: Block[] = [],
): Block {
	return {
		clientId: createClientId(),
		name,
		isValid: true,
		attributes: __experimentalSanitizeBlockAttributes(name, attributes ?? {}),
		innerBlocks,
	};
}

type Clone = (block: Block, attributes?: BlockAttributeValues, innerBlocks?: Block[]) => Block;

const cloneEach = (blocks: readonly Block[], clone: Clone): Block[] =>
	rebuildBlocks(blocks, (block, innerBlocks) => clone(block, {}, innerBlocks));

/**
 * A copy with client ids of its own at every level, the given attributes laid over the block's. One that is given
 * the block's own inner blocks, and nothing else, takes its place: it is written as the block was read.
 */
export function cloneBlock(
	block: Block,
	attributes: BlockAttributeValues = {},
	innerBlocks?: Block[],
): Block {
	const copy = {
		...block,
		clientId: createClientId(),
		attributes: { ...block.attributes, ...attributes },
		innerBlocks: innerBlocks ?? cloneEach(block.innerBlocks, cloneBlock),
	};
	if (innerBlocks === block.innerBlocks && Object.keys(attributes).length === 0) {
		keepTextOfBlock(block, copy);
	}
	return copy;
}

/** The blocks for a second place, with client ids of their own: each is written as it was read until it changes. */
export const copyBlocks = (blocks: readonly Block[]): Block[] =>
	rebuildBlocks(blocks, (block, innerBlocks) => {
		const copy = cloneBlock(block, {}, innerBlocks);
		keepTextOfBlock(block, copy);
		return copy;
	});

/** The same, with attributes that fit the type as it is registered now. */
export function __experimentalCloneSanitizedBlock(
	block: Block,
	attributes: BlockAttributeValues = {},
	innerBlocks?: Block[],
): Block {
	const clone = cloneBlock(
		block,
		attributes,
		innerBlocks ?? cloneEach(block.innerBlocks, __experimentalCloneSanitizedBlock),
	);
	return {
		...clone,
		attributes: __experimentalSanitizeBlockAttributes(clone.name, clone.attributes),
	};
}

/** New blocks as a template describes them. */
export function createBlocksFromInnerBlocksTemplate(template: BlockTemplate = []): Block[] {
	return template.map((entry) => {
		const [name, attributes, innerBlocks] =
			'name' in entry ? [entry.name, entry.attributes, entry.innerBlocks] : entry;
		return createBlock(name, attributes, createBlocksFromInnerBlocksTemplate(innerBlocks));
	});
}

/** The block that shows what a block type is for. One that can't be made is named by a `core/missing` block. */
export function getBlockFromExample(name: string, example: BlockExample): Block {
	try {
		const innerBlocks = example.innerBlocks?.map((inner) => getBlockFromExample(inner.name, inner));
		return createBlock(name, example.attributes, innerBlocks);
	} catch {
		return createMissingBlock(name);
	}
}

/** Stands in for a block of a type that isn't registered. */
export function createMissingBlock(originalName: string): Block {
	return createBlock('core/missing', {
		originalName,
		originalContent: '',
		originalUndelimitedContent: '',
	});
}
