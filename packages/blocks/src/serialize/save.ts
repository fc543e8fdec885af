import { applyFilters, hasFilter } from '@veltrane/hooks';
import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { renderToHTML } from '@veltrane/markup';
import { cloneElement, Component, isValidElement, type ReactNode } from 'react';

import { normalizeBlockType } from '../registration/registry';
import type { Block, BlockAttributeValues, BlockSave, BlockSaveProps, BlockType } from '../types';
import { EXTRA_PROPS, saving } from './save-context';

type Props = Record<string, unknown>;
type SaveFunction = (props: BlockSaveProps) => ReactNode;

/** Returns the elements that a block saves, or null if its type isn't registered. */
export function getSaveElement(
	nameOrType: string | BlockType,
	attributes: BlockAttributeValues,
	innerBlocks: Block[] = [],
): ReactNode {
	const type = normalizeBlockType(nameOrType);
	if (!type?.save) return null;

	saving.block = { type, attributes, innerBlocks };
	let element = saveFunction(type.save, attributes)({ attributes, innerBlocks });
	// From API version 2 on, save views add these props themselves, with `__unstableGetBlockProps`.
	if (!(type.apiVersion! > 1) && isValidElement<Props>(element) && hasFilter(EXTRA_PROPS)) {
		const props = applyFilters(EXTRA_PROPS, { ...element.props }, type, attributes);
		if (!isShallowEqual(props, element.props)) element = cloneElement(element, props);
	}
	return applyFilters('blocks.getSaveElement', element, type, attributes);
}

function saveFunction(save: BlockSave, attributes: BlockAttributeValues): SaveFunction {
	if (!(save.prototype instanceof Component)) return save as SaveFunction;
	const View = save as new (props: object) => Component;
	const view = new View({ attributes });
	return () => view.render();
}

/** Returns the HTML that a block saves. Throws if its save view throws. */
export function getSaveContent(
	nameOrType: string | BlockType,
	attributes: BlockAttributeValues,
	innerBlocks?: Block[],
): string {
	return renderToHTML(getSaveElement(nameOrType, attributes, innerBlocks));
}

/** Returns the HTML that the block would save if all settings with the value `text` had the value `other`. */
export function saveWith(
	nameOrType: string | BlockType,
	attributes: BlockAttributeValues,
	text: string,
	other: string,
): string {
	const settings = JSON.stringify(attributes)
		.split(JSON.stringify(text))
		.join(JSON.stringify(other));
	return getSaveContent(nameOrType, JSON.parse(settings) as BlockAttributeValues);
}
