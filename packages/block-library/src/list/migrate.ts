import { type Block, rawHandler } from '@veltrane/blocks';
import { createElement } from '@veltrane/html';
import { createListBlockFromDOMElement, getNumbering } from './from-html';
import type { ListAttributes } from './index';

/** Converts a list whose items were saved as one piece of markup to a list of item blocks. */
export function migrateToListV2(
	attributes: ListAttributes,
): [attributes: Partial<ListAttributes>, items: Block[]] {
	const { values, start, reversed, ordered, type, ...others } = attributes;
	const element = createElement(ordered ? 'ol' : 'ul', {
		...(start && { start: String(start) }),
		...(reversed && { reversed: 'true' }),
		...(type && { type }),
	});
	element.innerHTML = values;
	const [list, ...rest] = rawHandler({ HTML: element.outerHTML });
	// `rawHandler` may take a part of an item for another block. The list is then read as a list alone, so
	// that the part stays in its item.
	const isWhole = list?.name === 'core/list' && rest.length === 0;
	const { attributes: own, innerBlocks } = isWhole ? list : createListBlockFromDOMElement(element);
	return [{ ...others, ...own }, innerBlocks];
}

/** Replaces the letter by which numberings used to be saved. */
export function migrateTypeToInlineStyle(attributes: ListAttributes): ListAttributes {
	const type = getNumbering(attributes.type);
	return type ? { ...attributes, type } : attributes;
}
