import { withWeakMapCache } from '@veltrane/data';

import { getBlockType, getBlockTypes } from '../registration/registry';
import type { BlockTransform, BlockType } from '../types';

type Direction = 'from' | 'to';

/** Whether the transform takes blocks of any kind. */
export const isWildcardBlockTransform = (transform?: BlockTransform | null): boolean =>
	transform?.type === 'block' && Boolean(transform.blocks?.includes('*'));

/** The phone switches blocks among a few kinds only; content from outside may become any of them. */
function isOffered(transform: BlockTransform, names: readonly string[]): boolean {
	const { type, blocks = [] } = transform;
	return (
		type === 'raw' ||
		(blocks.length > 0 &&
			(isWildcardBlockTransform(transform) || blocks.every((name) => names.includes(name))))
	);
}

/** The transforms that a block type offers in one direction, or those of all types without one. */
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

/** Where hooks without a priority run, and so where transforms without one stand. */
const DEFAULT_PRIORITY = 10;

/** Each Enter looks through all of them. */
const getTransformsInto = withWeakMapCache((blockTypes: readonly BlockType[]) =>
	blockTypes.flatMap((blockType) => getBlockTransforms('from', blockType)),
);

/** The transforms of one kind that turn other content into blocks. */
export const getTransformsOfType = <Type extends BlockTransform['type']>(
	type: Type,
): Extract<BlockTransform, { type: Type }>[] =>
	getTransformsInto(getBlockTypes()).filter(
		(transform): transform is Extract<BlockTransform, { type: Type }> => transform.type === type,
	);

/** The transform with the lowest priority for which the predicate holds; the first of equals. */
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
