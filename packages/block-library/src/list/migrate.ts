import { type Block, rawHandler } from '@veltrane/blocks';
import { createElement } from '@veltrane/html';
import { createListBlockFromDOMElement, getNumbering } from './from-html';
import type { ListAttributes } from './index';

/** Makes blocks of the items that a list used to hold as one piece of markup. */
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
	// Something in an item may look like a block of its own. It stays where it is.
	const isWhole = list?.name === 'core/list' && rest.length === 0;
	const { attributes: own, innerBlocks } = isWhole ? list : createListBlockFromDOMElement(element);
	return [{ ...others, ...own }, innerBlocks];
}

/** Numberings used to be called by a letter. */
export function migrateTypeToInlineStyle(attributes: ListAttributes): ListAttributes {
	const type = getNumbering(attributes.type);
	return type ? { ...attributes, type } : attributes;
}
