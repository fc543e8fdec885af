import { applyFilters } from '@veltrane/hooks';
import { RawHTML } from '@veltrane/markup';
import { createElement } from 'react';

import { EXTRA_PROPS, saving } from './save-context';
import { serialize } from './serialize';

type Props = Record<string, unknown>;

/** For save views: the props of the block's outermost element, with what its supports add. */
export function __unstableGetBlockProps(props: Props = {}): Props {
	if (__unstableGetBlockProps.skipFilters) return props;
	const { type, attributes } = saving.block;
	return applyFilters(EXTRA_PROPS, { ...props }, type, attributes);
}

/** Set by those who walk over save elements and want the save view's own props. */
__unstableGetBlockProps.skipFilters = false;

/** For save views: the props of the element that holds the inner blocks, with these as its children. */
export function __unstableGetInnerBlocksProps(props: Props = {}): Props {
	const { block } = saving;
	if (!Array.isArray(block.innerBlocks)) return { ...props, children: block.innerBlocks };
	const html = serialize(block.innerBlocks, { isInnerBlocks: true });
	saving.block = block;
	return { ...props, children: createElement(RawHTML, null, html) };
}
