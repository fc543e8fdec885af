import { type BlockType, getBlockDefaultClassName, hasBlockSupport } from '@veltrane/blocks';
import type { RootProps } from '../feature';

/** Adds the class that tells which type a saved block is of, before all others. */
export function addGeneratedClassName(props: RootProps, type: BlockType): RootProps {
	if (hasBlockSupport(type, 'className', true)) {
		const names = [getBlockDefaultClassName(type.name), ...(props.className ?? '').split(' ')];
		const unique = names.filter((name, index) => names.indexOf(name) === index);
		props.className = unique.join(' ').trim();
	}
	return props;
}
