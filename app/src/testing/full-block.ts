import {
	type Block,
	type BlockAttributeSchema,
	type BlockAttributeValues,
	createBlock,
	getBlockType,
	getBlockTypes,
	parse,
	writesInnerBlocks,
} from '@veltrane/blocks';

/** Returns a word that occurs nowhere else in the post. */
export type NextWord = () => string;

function sample(
	key: string,
	{ type, source, query }: BlockAttributeSchema,
	word: NextWord,
): unknown {
	if (query) return [fill(query, word), fill(query, word)];
	if (type === 'rich-text' || source === 'html') return `${word()} <em>${word()}</em>`;
	// A title without a source stays empty: it is that of a hosted video, belongs to the video service and is
	// only repeated in the block.
	const isTitle = key === 'title' && source === 'attribute';
	if (source === 'text' || source === 'raw' || /^(caption|alt|customText)$/.test(key) || isTitle) {
		return word();
	}
	return type === 'string' && /^(url|src|mediaUrl|href)$/.test(key)
		? `https://example.org/${word()}.jpg`
		: undefined;
}

const fill = (
	schemas: Readonly<Record<string, BlockAttributeSchema>>,
	word: NextWord,
): BlockAttributeValues =>
	Object.fromEntries(
		Object.entries(schemas).map(([key, schema]) => [key, sample(key, schema, word)]),
	);

/**
 * Creates a block of the type with a value for every text and picture, and with inner blocks if it is a
 * container.
 */
export function createFullBlock(
	name: string,
	word: NextWord,
	look: BlockAttributeValues = {},
	depth = 0,
): Block {
	if (name === 'core/missing') {
		return parse(`<!-- vt:acme/unknown --><p>${word()}</p><!-- /vt:acme/unknown -->`)[0]!;
	}
	const { allowedBlocks, attributes } = getBlockType(name)!;
	const child = getBlockTypes().find(({ parent }) => parent?.includes(name));
	const inner = allowedBlocks?.find(getBlockType) ?? child?.name ?? 'core/paragraph';
	const own = { ...fill(attributes, word), ...look };
	const isContainer = writesInnerBlocks(name, createBlock(name, own).attributes);
	return createBlock(
		name,
		own,
		isContainer && depth < 3 ? [1, 2].map(() => createFullBlock(inner, word, {}, depth + 1)) : [],
	);
}
