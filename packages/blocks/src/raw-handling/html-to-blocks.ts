import type { HtmlElement } from '@veltrane/html';
import { getBlockAttributes } from '../attributes/read';
import { createBlock } from '../creation/factory';
import { parse } from '../parse/parse';
import { hasBlockSupport } from '../registration/registry';
import { findTransform } from '../transforms';
import type { Block, RawTransform } from '../types';

/** Converts the HTML inside an element to blocks. Transforms call it if they create containers. */
type RawHandler = (request: { HTML: string }) => Block[];

/** Returns the block with the element's id and classes, but without the class that its alignment adds anyway. */
function withMarks(block: Block, { classList, id }: HtmlElement): Block {
	const { align = 'none' } = block.attributes;
	const className = [...classList].filter((name) => name !== `align${align}`).join(' ');
	const marks = {
		...(className && { className }),
		...(id && hasBlockSupport(block.name, 'anchor') && { anchor: id }),
	};
	return { ...block, attributes: { ...block.attributes, ...marks } };
}

function toBlocks(
	element: HtmlElement,
	transforms: readonly RawTransform[],
	handler: RawHandler,
): Block[] {
	const found = findTransform(transforms, ({ isMatch }) => isMatch!(element));
	if (!found) {
		return parse(`<!-- vt:html -->${element.outerHTML}<!-- /vt:html -->`);
	}
	const { transform, blockName = '' } = found;
	if (!transform) {
		return [createBlock(blockName, getBlockAttributes(blockName, element.outerHTML))];
	}
	const made: Block | Block[] | undefined = transform(element, handler);
	const blocks = Array.isArray(made) ? made : made ? [made] : [];
	if (blocks.length === 0) {
		const others = transforms.filter((other) => other !== found);
		return toBlocks(element, others, handler);
	}
	return blocks.map((block) => withMarks(block, element));
}

/**
 * Converts each element of a document to blocks. An element that no block type accepts becomes an HTML block
 * with all of its markup.
 */
export function htmlToBlocks(
	body: HtmlElement,
	transforms: readonly RawTransform[],
	handler: RawHandler,
): Block[] {
	const blocks: Block[] = [];
	for (const element of body.children) {
		for (const block of toBlocks(element, transforms, handler)) blocks.push(block);
	}
	return blocks;
}
