import { type BlockType, getBlockDefaultClassName, hasBlockSupport } from '@veltrane/blocks';
import type { RootProps } from './feature';

/** The props with the class that tells which type a saved block is of, before all others. */
export function addGeneratedClassName(props: RootProps, type: BlockType): RootProps {
	if (!hasBlockSupport(type, 'className', true)) return props;
	const own = getBlockDefaultClassName(type.name);
	const className = props.className
		? [...new Set([own, ...props.className.split(' ')])].join(' ').trim()
		: own;
	return { ...props, className };
}
