import { type HtmlElement, createBody } from '@veltrane/html';
import { getBlockAttributes } from '../attributes/read';
import { createBlock } from '../creation/factory';
import { parse } from '../parse/parse';
import { findTransform } from '../transforms';
import type { Block } from '../types';
import { getRawTransforms } from './content-schema';

/** Converts HTML inside an element, for transforms that make containers. */
export type RawHandler = (request: { HTML: string }) => Block[] | string;

/** A block for each top-level element; one that no block type takes keeps its markup. */
export function htmlToBlocks(html: string, handler: RawHandler): Block[] {
	const transforms = getRawTransforms();

	function toBlocks(element: HtmlElement): Block[] {
		const rawTransform = findTransform(transforms, ({ isMatch }) => isMatch!(element));
		if (!rawTransform) {
			return parse(`<!-- vt:html -->${element.outerHTML}<!-- /vt:html -->`);
		}
		const { transform, blockName = '' } = rawTransform;
		if (!transform) {
			return [createBlock(blockName, getBlockAttributes(blockName, element.outerHTML))];
		}
		const block: Block | Block[] = transform(element, handler);
		const className = element.getAttribute('class');
		return (Array.isArray(block) ? block : [block]).map((made) =>
			className ? { ...made, attributes: { ...made.attributes, className } } : made,
		);
	}
	return createBody(html).children.flatMap(toBlocks);
}
