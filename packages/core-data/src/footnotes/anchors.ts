import { withWeakMapCache } from '@veltrane/data';
import { type Block, type BlockAttributeValues, serialize } from '@veltrane/blocks';
import { RichTextData, create, toHTMLString } from '@veltrane/rich-text';
import { mapItems, mapValues } from '../state/same-or-changed';

/**
 * Matches the start tag of a footnote's anchor in a text. The groups contain the element's name and the
 * footnote's id.
 */
const ANCHOR = /<(\w+)(?=[^<>]*\sdata-fn="([^"]*)")[^>]*>/g;

interface Anchor {
	id: string;
	/** Where the anchor's content begins in the HTML. `end` is where it ends. */
	start: number;
	end: number;
}

function findAnchors(html: string): Anchor[] {
	const anchors: Anchor[] = [];
	// The position of the next end tag for each element name. The HTML is searched again only after this
	// position was passed. Otherwise, a text with many unclosed anchors would take too long.
	const endTags = new Map<string, number>();
	for (const { 0: tag, 1: name, 2: id, index } of html.matchAll(ANCHOR)) {
		if (index < (anchors.at(-1)?.end ?? 0)) continue;
		const start = index + tag.length;
		let end = endTags.get(name!) ?? 0;
		if (end < start) {
			const found = html.indexOf(`</${name}>`, start);
			end = found < 0 ? Infinity : found;
			endTags.set(name!, end);
		}
		if (end < Infinity) anchors.push({ id: id!, start, end });
	}
	return anchors;
}

const mayHoldAnchor = (html: string): boolean => html.includes('data-fn="');

const footnoteIdsOf = withWeakMapCache((block: Block): readonly string[] => {
	// The anchors are searched in the block's HTML, as it also contains those of blocks whose type isn't
	// registered.
	const html = serialize(block);
	return mayHoldAnchor(html) ? findAnchors(html).map(({ id }) => id) : [];
});

/** Returns the ids of the footnotes, in the order of their anchors in the post. */
export const footnoteIdsInOrder = (blocks: readonly Block[]): readonly string[] =>
	blocks.flatMap(footnoteIdsOf);

/**
 * Returns the blocks with renumbered anchors: each shows the position of its footnote in `ids`. Anything
 * without anchors stays the same object.
 */
export function renumberAnchors(blocks: readonly Block[], ids: readonly string[]): Block[] {
	const renumber = (value: unknown): unknown => {
		if (typeof value === 'string') {
			return renumberHTML(value, ids);
		}
		if (value instanceof RichTextData) {
			return withHTML(value, renumberHTML(value.toHTMLString(), ids));
		}
		if (Array.isArray(value)) {
			return mapItems(value, renumber);
		}
		return typeof value === 'object' && value !== null
			? mapValues(value as BlockAttributeValues, renumber)
			: value;
	};
	const renumberBlock = (block: Block): Block => {
		const attributes = renumber(block.attributes) as BlockAttributeValues;
		const innerBlocks = mapItems(block.innerBlocks, renumberBlock);
		return attributes === block.attributes && innerBlocks === block.innerBlocks
			? block
			: { ...block, attributes, innerBlocks };
	};
	return mapItems(blocks as Block[], renumberBlock);
}

function renumberHTML(html: string, ids: readonly string[]): string {
	if (!mayHoldAnchor(html)) {
		return html;
	}
	let renumbered = '';
	let at = 0;
	for (const { id, start, end } of findAnchors(html)) {
		renumbered += html.slice(at, start) + writeNumber(html.slice(start, end), ids.indexOf(id) + 1);
		at = end;
	}
	return renumbered + html.slice(at);
}

/** Returns the anchor's content with the number in place of its text. The link around the text stays. */
function writeNumber(content: string, number: number): string {
	const text = String(number);
	const { formats, replacements } = create({ html: content });
	const all = <Item>(item: Item): Item[] => new Array<Item>(text.length).fill(item);
	return toHTMLString({
		value: { text, formats: all(formats[0]), replacements: all(replacements[0]) },
	});
}

function withHTML(data: RichTextData, html: string): RichTextData {
	if (html === data.toHTMLString()) {
		return data;
	}
	// Rich text doesn't say whether it was read with its white space preserved. This comparison finds out.
	const preserveWhiteSpace = RichTextData.fromHTMLString(data.toHTMLString()).text !== data.text;
	return RichTextData.fromHTMLString(html, { preserveWhiteSpace });
}
