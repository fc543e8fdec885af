import {
	type Block,
	type BlockAttributeValues,
	cloneBlock,
	copyBlocks,
	disarmAttributes,
	disarmMade,
	flattenBlocks,
	getBlockType,
	isCommentValue,
	rebuildBlocks,
} from '@veltrane/blocks';

/** The attributes that differ where a synced pattern is used, by the names of the pattern's blocks. */
export type Overrides = Readonly<Record<string, BlockAttributeValues | null>>;

function getOverridden(block: Block, overrides: Overrides): BlockAttributeValues {
	const { name } = block.attributes.metadata;
	// Only own keys count: users choose these names, and one may be "constructor", which every object
	// inherits.
	const values = name !== undefined && Object.hasOwn(overrides, name) ? overrides[name] : undefined;
	const declared = getBlockType(block.name)?.attributes ?? {};
	const applied = Object.entries(values ?? {}).filter(
		([key, value]) => Object.hasOwn(declared, key) && isCommentValue(value, declared[key]!),
	);
	return disarmAttributes(block.name, Object.fromEntries(applied));
}

/** Returns copies of a pattern's blocks with the overrides applied. The copies have no bindings any more. */
export function copyWithOverrides(blocks: readonly Block[], overrides: Overrides): Block[] {
	const unbind = (block: Block, innerBlocks: Block[]): Block => {
		if (!block.attributes.metadata) {
			return cloneBlock(block, {}, innerBlocks);
		}
		const { id: _id, bindings: _bindings, ...kept } = block.attributes.metadata;
		const metadata = Object.keys(kept).length > 0 ? kept : undefined;
		return cloneBlock(block, { ...getOverridden(block, overrides), metadata }, innerBlocks);
	};
	const copies = blocks.flatMap((block) => {
		const isBound = flattenBlocks([block]).some(({ attributes }) => attributes.metadata);
		return isBound ? rebuildBlocks([block], unbind) : copyBlocks([block]);
	});
	return disarmMade(copies, blocks);
}
