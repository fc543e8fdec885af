import {
	__unstableGetBlockProps as getBlockProps,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
} from '@veltrane/blocks';
import { type CSSProperties, type ReactElement, createElement } from 'react';

interface OwnProps {
	className?: string;
	style?: CSSProperties;
}

/**
 * Returns the markup of a container: one element with the block's classes and styles, directly around the
 * inner blocks.
 */
export const saveContainer = (props: OwnProps = {}, tagName = 'div'): ReactElement =>
	createElement(tagName, getInnerBlocksProps(getBlockProps({ ...props })));

/** Returns an element around the inner blocks that has only the given props. */
export const saveInnerBlocks = (props: OwnProps = {}): ReactElement =>
	createElement('div', getInnerBlocksProps({ ...props }));
