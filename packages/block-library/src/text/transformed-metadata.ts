import { type BlockAttributeValues, getBlockType, hasBlockSupport } from '@veltrane/blocks';

type Metadata = BlockAttributeValues;

/** What a block made of another one keeps of that one's own name and bindings. */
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

/** For blocks that share nothing but their text. */
export const keepContentBinding = ({ content }: Metadata): Metadata =>
	content === undefined ? {} : { content };
