import { applyFilters } from '@veltrane/hooks';
import { RawHTML } from '@veltrane/markup';
import { createElement } from 'react';

import { EXTRA_PROPS, saving } from './save-context';
import { serialize } from './serialize';

type Props = Record<string, unknown>;

/**
 * Returns the props of a saved block's outermost element, with those that its supports add. For use in save
 * views.
 */
export function __unstableGetBlockProps(props: Props = {}): Props {
	if (__unstableGetBlockProps.skipFilters) return props;
	const { type, attributes } = saving.block;
	return applyFilters(EXTRA_PROPS, { ...props }, type, attributes);
}

/** Set by code that reads the elements of a save view and wants only the view's own props. */
__unstableGetBlockProps.skipFilters = false;

/**
 * Returns the props of the element that contains a saved block's inner blocks, with these as its children.
 * For use in save views.
 */
export function __unstableGetInnerBlocksProps(props: Props = {}): Props {
	const { block } = saving;
	if (!Array.isArray(block.innerBlocks)) return { ...props, children: block.innerBlocks };
	const html = serialize(block.innerBlocks, { isInnerBlocks: true });
	saving.block = block;
	return { ...props, children: createElement(RawHTML, null, html) };
}
