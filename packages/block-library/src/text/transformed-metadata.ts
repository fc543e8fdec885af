import { type BlockAttributeValues, getBlockType, hasBlockSupport } from '@veltrane/blocks';

type Metadata = BlockAttributeValues;

/**
 * Returns the metadata that a block keeps when it is transformed: its name and its bindings, if the new block
 * supports them.
 */
export function getTransformedMetadata(
	metadata: Metadata | undefined,
	newBlockName: string,
	mapBindings?: (bindings: Metadata) => Metadata,
): Metadata | undefined {
	if (!metadata) {
		return undefined;
	}
	const kept = [
		...(getBlockType(newBlockName)?.isBindable && mapBindings ? ['id', 'bindings'] : []),
		...(hasBlockSupport(newBlockName, 'renaming', true) ? ['name'] : []),
	];
	const entries = Object.entries(metadata)
		.filter(([key]) => kept.includes(key))
		.map(([key, value]) => [key, key === 'bindings' ? mapBindings!(value) : value]);
	return entries.length > 0 ? Object.fromEntries(entries) : undefined;
}

/** Returns the binding of the text alone, for transforms between blocks that share no other attribute. */
export const keepContentBinding = ({ content }: Metadata): Metadata =>
	content === undefined ? {} : { content };
