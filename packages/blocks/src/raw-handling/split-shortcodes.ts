import { getBlockAttributes } from '../attributes/read';
import { createBlock } from '../creation/factory';
import { disarmMade } from '../disarm/made-blocks';
import { getBlockType } from '../registration/registry';
import { findTransform, getTransformsOfType } from '../transforms';
import type { Block, BlockAttributeSchema, BlockType, ShortcodeTransform } from '../types';
import { applyBuiltInValidationFixes } from '../validation/fix-class-name';
import { type ShortcodeMatch, findShortcodes } from './shortcode';

type Piece = string | Block;

type ShortcodeSchema = BlockAttributeSchema & {
	shortcode?: (attrs: ShortcodeMatch['shortcode']['attrs'], match: ShortcodeMatch) => unknown;
};

const tagsOf = ({ tag = [] }: ShortcodeTransform): readonly string[] =>
	typeof tag === 'string' ? [tag] : tag;

/** Returns the start of the line or paragraph, or -1 if it contains anything before `start`. */
function findLineStart(html: string, start: number): number {
	let at = start;
	while (at > 0 && /\s/.test(html[at - 1]!)) at--;
	if (at >= 3 && html.startsWith('<p>', at - 3)) return at - 3;
	return html.slice(at, start).includes('\n') ? at : -1;
}

const LINE_END = /\s*(?:\n|<\/p>)/y;

/** Returns the end of the line or paragraph, or -1 if it contains anything after `end`. */
function findLineEnd(html: string, end: number): number {
	LINE_END.lastIndex = end;
	return LINE_END.test(html) ? LINE_END.lastIndex : -1;
}

const withFixes = (block: Block, match: ShortcodeMatch, blockType: BlockType): Block =>
	applyBuiltInValidationFixes({ ...block, originalContent: match.shortcode.content }, blockType);

function toBlocks(transform: ShortcodeTransform, match: ShortcodeMatch): Block[] | undefined {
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

const getTransforms = () => getTransformsOfType('shortcode');

/** Returns the names of the shortcodes that can become blocks. */
export const getShortcodeNames = (): ReadonlySet<string> =>
	new Set(getTransforms().flatMap(tagsOf));

/** Splits HTML at the shortcodes that can become blocks, and converts these. */
export function splitShortcodes(html: string): Piece[] {
	if (!html.includes('[')) {
		return [html];
	}
	const transforms = getTransforms();
	const pieces: Piece[] = [];
	let at = 0;
	let previousEnd = 0;
	for (const place of findShortcodes(getShortcodeNames(), html)) {
		if (place.start < previousEnd) {
			continue;
		}
		const lineStart = findLineStart(html, place.start);
		const lineEnd = lineStart !== -1 || place.holdsMarkup ? findLineEnd(html, place.end) : -1;
		// A shortcode becomes a block if it has a line or a paragraph of its own. Within a sentence, it stays
		// text.
		if (!place.holdsMarkup && lineEnd === -1) {
			continue;
		}
		const match = place.read();
		const transform = findTransform(
			transforms,
			(candidate) =>
				tagsOf(candidate).includes(place.name) &&
				(!candidate.isMatch || candidate.isMatch(match.shortcode.attrs)),
		);
		// Only the shortcode's content was HTML before. Markup in its attributes is disarmed.
		const made = transform && toBlocks(transform, match);
		const blocks = made && disarmMade(made, [], match.shortcode.content ?? '');
		previousEnd = place.end;
		if (blocks) {
			pieces.push(html.slice(at, lineStart === -1 ? place.start : lineStart), ...blocks);
			at = lineEnd === -1 ? place.end : lineEnd;
		}
	}
	return [...pieces, html.slice(at)];
}
