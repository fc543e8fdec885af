import { withWeakMapCache } from '@veltrane/data';

import { getBlockType, getBlockTypes } from '../registration/registry';
import type { BlockTransform, BlockType } from '../types';

type Direction = 'from' | 'to';

/** Whether the transform accepts blocks of any type. */
export const isWildcardBlockTransform = (transform?: BlockTransform | null): boolean =>
	transform?.type === 'block' && Boolean(transform.blocks?.includes('*'));

/**
 * Whether the phone offers the transform. Blocks are only converted from and to the types in `names`, while
 * pasted HTML may become any block.
 */
function isOffered(transform: BlockTransform, names: readonly string[]): boolean {
	const { type, blocks = [] } = transform;
	return (
		type === 'raw' ||
		(blocks.length > 0 &&
			(isWildcardBlockTransform(transform) || blocks.every((name) => names.includes(name))))
	);
}

/**
 * Returns the transforms that a block type offers in one direction. Without a block type, returns those of
 * all types.
 */
export function getBlockTransforms(
	direction: Direction,
	nameOrType?: string | BlockType,
): BlockTransform[] {
	if (nameOrType === undefined) {
		return getBlockTypes().flatMap((blockType) => getBlockTransforms(direction, blockType));
	}
	const blockType = typeof nameOrType === 'string' ? getBlockType(nameOrType) : nameOrType;
	const transforms = blockType?.transforms?.[direction];
	if (!blockType || !Array.isArray(transforms)) {
		return [];
	}
	const offered = blockType.transforms!.supportedMobileTransforms;
	return (transforms as readonly BlockTransform[])
		.filter((transform) => !Array.isArray(offered) || isOffered(transform, offered))
		.map((transform) => ({ ...transform, blockName: blockType.name }));
}

/** The priority of a transform that declares none. Hooks have the same default. */
const DEFAULT_PRIORITY = 10;

/** Cached, as all of these transforms are searched whenever the user presses Enter. */
const getTransformsInto = withWeakMapCache((blockTypes: readonly BlockType[]) =>
	blockTypes.flatMap((blockType) => getBlockTransforms('from', blockType)),
);

/** Returns all transforms of one kind that turn other content into blocks. */
export const getTransformsOfType = <Type extends BlockTransform['type']>(
	type: Type,
): Extract<BlockTransform, { type: Type }>[] =>
	getTransformsInto(getBlockTypes()).filter(
		(transform): transform is Extract<BlockTransform, { type: Type }> => transform.type === type,
	);

/**
 * Returns the transform with the lowest priority value that fulfils the predicate. Among equal ones, the
 * first is returned.
 */
export function findTransform<Transform extends BlockTransform, Found extends Transform>(
	transforms: readonly Transform[],
	predicate: (transform: Transform) => transform is Found,
): Found | null;
export function findTransform<Transform extends BlockTransform>(
	transforms: readonly Transform[],
	predicate: (transform: Transform) => unknown,
): Transform | null;
export function findTransform(
	transforms: readonly BlockTransform[],
	predicate: (transform: BlockTransform) => unknown,
): BlockTransform | null {
	let found: BlockTransform | null = null;
	for (const transform of transforms) {
		const isBetter =
			!found || (transform.priority ?? DEFAULT_PRIORITY) < (found.priority ?? DEFAULT_PRIORITY);
		if (isBetter && predicate(transform)) {
			found = transform;
		}
	}
	return found;
}
