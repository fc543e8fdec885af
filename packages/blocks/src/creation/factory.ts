import { createClientId } from './client-id';
import { rebuildBlocks } from './every-block';
import { __experimentalSanitizeBlockAttributes } from '../attributes/sanitize';
import type { GivenAttributes } from '../attributes/typed';
import { keepTextOfBlock } from '../serialize/post-source';
import type { Block, BlockAttributeValues, BlockExample, BlockTemplate } from '../types';

/**
 * Creates a block of a registered type, with the attributes that the type declares. Throws if the type isn't
 * registered.
 */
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
 * Returns a copy of the block with new client ids at every level. The given attributes replace those of the
 * block. If only the block's own inner blocks are passed, the copy stands in for the block, and is saved as
 * the block was read.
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

/**
 * Returns copies of the blocks with new client ids, so that both the originals and the copies can be shown.
 * Each copy is saved as its original was read, until it changes.
 */
export const copyBlocks = (blocks: readonly Block[]): Block[] =>
	rebuildBlocks(blocks, (block, innerBlocks) => {
		const copy = cloneBlock(block, {}, innerBlocks);
		keepTextOfBlock(block, copy);
		return copy;
	});

/** Copies the block as `cloneBlock` does, and makes the attributes fit the type as it is registered now. */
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

/** Creates the blocks that a template describes. */
export function createBlocksFromInnerBlocksTemplate(template: BlockTemplate = []): Block[] {
	return template.map((entry) => {
		const [name, attributes, innerBlocks] =
			'name' in entry ? [entry.name, entry.attributes, entry.innerBlocks] : entry;
		return createBlock(name, attributes, createBlocksFromInnerBlocksTemplate(innerBlocks));
	});
}

/**
 * Creates the block that a block type's example describes, as a preview of the type. If that fails, returns a
 * `core/missing` block with the type's name.
 */
export function getBlockFromExample(name: string, example: BlockExample): Block {
	try {
		const innerBlocks = example.innerBlocks?.map((inner) => getBlockFromExample(inner.name, inner));
		return createBlock(name, example.attributes, innerBlocks);
	} catch {
		return createMissingBlock(name);
	}
}

/** Creates the block that stands in for one of an unregistered type. */
export function createMissingBlock(originalName: string): Block {
	return createBlock('core/missing', {
		originalName,
		originalContent: '',
		originalUndelimitedContent: '',
	});
}
