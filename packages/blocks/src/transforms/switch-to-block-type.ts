import { applyFilters } from '@veltrane/hooks';
import { flattenBlocks } from '../creation/every-block';
import { disarmMade, hidesActing } from '../disarm/made-blocks';
import { getBlockType, getBlockTypes, getGroupingBlockName } from '../registration/registry';
import type { Block, BlockTransform, BlockType, SwitchTransform } from '../types';
import {
	findTransform,
	getBlockTransforms,
	isWildcardBlockTransform,
} from './get-block-transforms';

/** Whether blocks of this type do nothing but group other blocks. */
export const isContainerGroupBlock = (name: string): boolean => name === getGroupingBlockName();

/** Whether blocks of this type may only be in certain containers, and `container` isn't one of these. */
export const needsOtherParent = (name: string, container: string): boolean =>
	getBlockType(name)?.parent?.includes(container) === false;

/** Whether the transform would put these blocks into a container in which one of them may not be. */
const isWrongPlace = (transform: BlockTransform, blocks: readonly Block[]): boolean =>
	isWildcardBlockTransform(transform) &&
	blocks.some(({ name }) => needsOtherParent(name, transform.blockName ?? ''));

function isMatching(transform: SwitchTransform, blocks: readonly Block[]): boolean {
	const { isMatch, isMultiBlock } = transform;
	// An invalid block can only be put into a container, which keeps the block as it is. Any other transform
	// could lose content that the block's attributes don't contain.
	if (
		!isWildcardBlockTransform(transform) &&
		!flattenBlocks(blocks).every(({ isValid }) => isValid)
	) {
		return false;
	}
	if (typeof isMatch !== 'function') {
		return true;
	}
	return Boolean(
		isMultiBlock
			? isMatch(
					blocks.map(({ attributes }) => attributes),
					blocks,
				)
			: isMatch(blocks[0]!.attributes, blocks[0]),
	);
}

function convert(transform: SwitchTransform, blocks: readonly Block[]): Block | Block[] | null {
	const [first] = blocks;
	if (transform.isMultiBlock) {
		return transform.__experimentalConvert
			? transform.__experimentalConvert(blocks)
			: transform.transform?.(
					blocks.map(({ attributes }) => attributes),
					blocks.map(({ innerBlocks }) => innerBlocks),
				);
	}
	return transform.__experimentalConvert
		? transform.__experimentalConvert(first)
		: transform.transform?.(first!.attributes, first!.innerBlocks);
}

/** Converts the blocks to another type. Returns null if no transform can do that. */
export function switchToBlockType(blocks: Block | readonly Block[], name: string): Block[] | null {
	const sources = Array.isArray(blocks) ? (blocks as readonly Block[]) : [blocks as Block];
	const [first] = sources;
	if (!first) {
		return null;
	}
	const isMultiBlock = sources.length > 1;
	const suits =
		(otherName: string) =>
		(transform: BlockTransform): transform is SwitchTransform =>
			transform.type === 'block' &&
			(isWildcardBlockTransform(transform) || transform.blocks?.includes(otherName)) &&
			(!isMultiBlock || transform.isMultiBlock === true) &&
			isMatching(transform, sources);
	const transform =
		findTransform(getBlockTransforms('to', first.name), suits(name)) ??
		findTransform(
			getBlockTransforms('from', name).filter((from) => !isWrongPlace(from, sources)),
			suits(first.name),
		);
	const converted = transform && convert(transform, sources);
	if (!converted || typeof converted !== 'object') {
		return null;
	}
	const results = Array.isArray(converted) ? converted : [converted];
	const isUsable =
		results.every((result) => getBlockType(result.name)) &&
		results.some((result) => result.name === name);
	if (!isUsable) {
		return null;
	}
	const made = results.map(
		(result, index) =>
			applyFilters(
				'blocks.switchToBlockType.transformedBlock',
				result,
				blocks,
				index,
				results,
			) as Block,
	);
	return flattenBlocks(sources).some((block) => hidesActing(block))
		? disarmMade(made, sources)
		: made;
}

function isPossible(
	transform: BlockTransform,
	direction: 'from' | 'to',
	blocks: readonly Block[],
): boolean {
	const { name } = blocks[0]!;
	const isWildcard = isWildcardBlockTransform(transform);
	const isGroupOfGroup =
		direction === 'from' &&
		blocks.length === 1 &&
		isContainerGroupBlock(name) &&
		isContainerGroupBlock(transform.blockName ?? '');
	return (
		transform.type === 'block' &&
		(blocks.length === 1 || isWildcard || Boolean(transform.isMultiBlock)) &&
		(isWildcard || blocks.every((block) => block.name === name)) &&
		(direction === 'to' || isWildcard || Boolean(transform.blocks?.includes(name))) &&
		!isGroupOfGroup &&
		!(direction === 'from' && isWrongPlace(transform, blocks)) &&
		isMatching(transform, blocks)
	);
}

/** Returns the block types to which the blocks can be converted. */
export function getPossibleBlockTransformations(blocks: readonly Block[]): BlockType[] {
	const [first] = blocks;
	if (!first) {
		return [];
	}
	const takingThem = getBlockTypes().filter((blockType) =>
		findTransform(getBlockTransforms('from', blockType), (transform) =>
			isPossible(transform, 'from', blocks),
		),
	);
	const offered = getBlockTransforms('to', first.name)
		.filter((transform) => isPossible(transform, 'to', blocks))
		.flatMap((transform) => transform.blocks ?? [])
		.map((name) => getBlockType(name))
		.filter((blockType) => blockType !== undefined);
	return [...new Set([...takingThem, ...offered])];
}
