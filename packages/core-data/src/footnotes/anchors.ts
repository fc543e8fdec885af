import { withWeakMapCache } from '@veltrane/data';
import { type Block, type BlockAttributeValues, serialize } from '@veltrane/blocks';
import { RichTextData, create, toHTMLString } from '@veltrane/rich-text';
import { mapItems, mapValues } from '../state/same-or-changed';

/** The element that stands in the text for a footnote: its start tag, name, the footnote's id, content and end tag. */
const ANCHOR = /(<(\w+)(?=[^>]*\sdata-fn="([^"]*)")[^>]*>)(.*?)(<\/\2>)/gs;

const mayHoldAnchor = (html: string): boolean => html.includes('data-fn="');

const footnoteIdsOf = withWeakMapCache((block: Block): readonly string[] => {
	// The saved text has all there is, also in blocks that nobody registered.
	const html = serialize(block);
	return mayHoldAnchor(html) ? Array.from(html.matchAll(ANCHOR), ([, , , id]) => id!) : [];
});

/** The ids of the footnotes in the order in which their anchors stand in the post. */
export const footnoteIdsInOrder = (blocks: readonly Block[]): readonly string[] =>
	blocks.flatMap(footnoteIdsOf);

/**
 * The blocks with anchors that show the place of their footnote among the ids. What holds no anchor stays
 * the same object.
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
	return html.replace(
		ANCHOR,
		(_anchor, start: string, _name, id: string, content: string, end: string) =>
			start + writeNumber(content, ids.indexOf(id) + 1) + end,
	);
}

/** The number in place of the anchor's text, with the link round it. */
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
	// Whether line breaks count as characters only shows in the text that was read.
	const preserveWhiteSpace = RichTextData.fromHTMLString(data.toHTMLString()).text !== data.text;
	return RichTextData.fromHTMLString(html, { preserveWhiteSpace });
}
