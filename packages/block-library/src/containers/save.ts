import {
	__unstableGetBlockProps as getBlockProps,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
} from '@veltrane/blocks';
import { type CSSProperties, type ReactElement, createElement } from 'react';

interface OwnProps {
	className?: string;
	style?: CSSProperties;
}

/** What a container saves: one element with the block's classes and styles, right around its blocks. */
export const saveContainer = (props: OwnProps = {}, tagName = 'div'): ReactElement =>
	createElement(tagName, getInnerBlocksProps(getBlockProps({ ...props })));

/** An element around the blocks that has only what it is given. */
export const saveInnerBlocks = (props: OwnProps = {}): ReactElement =>
	createElement('div', getInnerBlocksProps({ ...props }));
