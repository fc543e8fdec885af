/*
 * Writes sample posts for the registered block types and their earlier versions. `write` fills the
 * attributes with words, lets `choose` supply what is still missing, and passes the sanitized
 * result to both the version's HTML and its block comment, so that the two agree. The types must
 * be registered before `getEveryVersion` is called and stay so until `write` has run, as inner
 * blocks are looked up in the registry again.
 */
import { sanitizeAttributes } from '../attributes/sanitize';
import { createBlock } from '../creation/factory';
import { getCommentDelimitedContent } from '../grammar/write-delimiters';
import { getBlockType, getBlockTypes } from '../registration/registry';
import { getSaveContent } from '../serialize/save';
import { getCommentAttributes } from '../serialize/serialize';
import type { Block, BlockAttributeSchema, BlockAttributeValues, BlockType } from '../types';
import { typeOfVersion } from '../validation/earlier-versions';
import { innerNameOf } from './inner-name';

/** Returns a word that occurs nowhere else in the post. */
type NextWord = () => string;

/**
 * The order of the checks matters: a `query` or `multiline` attribute also has a `source`, which
 * would otherwise decide. With `multiline` set to `li`, the result is two `li` elements with a
 * word each. Undefined leaves the value to `choose`.
 */
function sampleOf(key: string, schema: BlockAttributeSchema, word: NextWord): unknown {
	const { source, multiline, query, type } = schema;
	if (query) return [fill(query, word), fill(query, word)];
	if (multiline)
		return [word(), word()].map((text) => `<${multiline}>${text}</${multiline}>`).join('');
	if (source === 'html' || source === 'rich-text') return `${word()} <em>${word()}</em>`;
	if (source === 'text' || source === 'raw' || source === 'children') return word();
	if (key === 'mediaType') return 'image';
	return type === 'string' && /url$|src$|href$/i.test(key)
		? 'https://example.org/a.jpg'
		: undefined;
}

const fill = (schemas: BlockType['attributes'], word: NextWord): BlockAttributeValues =>
	Object.fromEntries(
		Object.entries(schemas).map(([key, schema]) => [key, sampleOf(key, schema, word)]),
	);

function createInner(name: string, word: NextWord): Block {
	const type = getBlockType(name)!;
	return createBlock(name, fill(type.attributes, word), innerBlocksOf(type, word, name));
}

function innerBlocksOf(type: BlockType, word: NextWord, within?: string): Block[] {
	// These two names end the recursion between `createInner` and `innerBlocksOf`: a list gets two
	// items, and the items get nothing. At the top level `within` is undefined, so even a
	// paragraph is given inner blocks, which its `save` ignores.
	if (within === 'core/list-item') return [];
	const inner = innerNameOf(type, getBlockTypes());
	return within === 'core/paragraph' ? [] : [createInner(inner, word), createInner(inner, word)];
}

export interface Version {
	/** The block type's name, and how many versions ago this one was in use. */
	label: string;
	/**
	 * Returns a block as this version saved it, with words in all of its texts. `choose` returns its other
	 * attributes.
	 */
	write: (word: NextWord, choose?: (schema: BlockAttributeSchema) => unknown) => string;
}

/** Returns all registered block types and all of their earlier versions. */
export const getEveryVersion = (): Version[] =>
	getBlockTypes().flatMap((current) =>
		[current, ...(current.deprecated ?? []).map((version) => typeOfVersion(current, version))].map(
			(type, age) => ({
				label: `${type.name} ${age}`,
				write(word, choose) {
					const values = fill(type.attributes, word);
					// `choose` is asked just for attributes without a sample, so it can't replace
					// a word.
					for (const [key, schema] of Object.entries(type.attributes))
						values[key] ??= choose?.(schema);
					const attributes = sanitizeAttributes(type, values);
					const html = getSaveContent(type, attributes, innerBlocksOf(current, word));
					return getCommentDelimitedContent(
						type.name,
						getCommentAttributes(type, attributes),
						html,
					);
				},
			}),
		),
	);
