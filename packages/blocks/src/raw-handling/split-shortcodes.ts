import { getBlockAttributes } from '../attributes/read';
import { createBlock } from '../creation/factory';
import { getBlockType } from '../registration/registry';
import { findTransform, getBlockTransforms } from '../transforms';
import type { Block, BlockAttributeSchema, BlockTransform, BlockType } from '../types';
import { applyBuiltInValidationFixes } from '../validation/fix-class-name';
import { type ShortcodeMatch, findShortcode } from './shortcode';

type Piece = string | Block;

type ShortcodeSchema = BlockAttributeSchema & {
	shortcode?: (attrs: ShortcodeMatch['shortcode']['attrs'], match: ShortcodeMatch) => unknown;
};

const tagsOf = ({ tag = [] }: BlockTransform): readonly string[] =>
	typeof tag === 'string' ? [tag] : tag;

/** A shortcode on a line or paragraph of its own is a block; within a sentence it is text. */
function standsAlone(match: ShortcodeMatch, before: string, after: string): boolean {
	return (
		Boolean(match.shortcode.content?.includes('<')) ||
		(/(\n|<p>)\s*$/.test(before) && /^\s*(\n|<\/p>)/.test(after))
	);
}

const withFixes = (block: Block, match: ShortcodeMatch, blockType: BlockType): Block =>
	applyBuiltInValidationFixes({ ...block, originalContent: match.shortcode.content }, blockType);

function toBlocks(transform: BlockTransform, match: ShortcodeMatch): Block[] | undefined {
	const { attrs, content = '' } = match.shortcode;
	if (transform.transform) {
		const made: Block | Block[] = transform.transform(attrs, match);
		return (Array.isArray(made) ? made : [made]).map((block) =>
			withFixes(block, match, getBlockType(block.name)!),
		);
	}
	const blockType = getBlockType(transform.blockName ?? '');
	if (!blockType) {
		return undefined;
	}
	const schemas = transform.attributes as Readonly<Record<string, ShortcodeSchema>>;
	const values = Object.entries(schemas).flatMap(([key, { shortcode }]) =>
		shortcode ? [[key, shortcode(attrs, match)]] : [],
	);
	const ownType = { ...blockType, attributes: schemas };
	const attributes = getBlockAttributes(ownType, content, Object.fromEntries(values));
	return [withFixes(createBlock(blockType.name, attributes), match, ownType)];
}

/** The HTML cut at its shortcodes, those with a block type of their own turned into blocks. */
export function splitShortcodes(
	html: string,
	from: number = 0,
	excludedBlockNames: readonly string[] = [],
): Piece[] {
	const transform = findTransform(
		getBlockTransforms('from'),
		(candidate) =>
			candidate.type === 'shortcode' &&
			!excludedBlockNames.includes(candidate.blockName!) &&
			tagsOf(candidate).some((tag) => findShortcode(tag, html)),
	);
	const name = transform && tagsOf(transform).find((tag) => findShortcode(tag, html));
	const match = name && findShortcode(name, html, from);
	if (!transform || !match) {
		return [html];
	}
	const end = match.index + match.content.length;
	const [before, after] = [html.slice(0, match.index), html.slice(end)];
	if (!standsAlone(match, before, after)) {
		return splitShortcodes(html, end);
	}
	if (transform.isMatch && !transform.isMatch(match.shortcode.attrs)) {
		return splitShortcodes(html, from, [...excludedBlockNames, transform.blockName!]);
	}
	const blocks = toBlocks(transform, match);
	return blocks
		? [
				...splitShortcodes(before.replace(/(\n|<p>)\s*$/, '')),
				...blocks,
				...splitShortcodes(after.replace(/^\s*(\n|<\/p>)/, '')),
			]
		: [html];
}
