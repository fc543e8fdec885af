import { type BlockType, getBlockDefaultClassName, hasBlockSupport } from '@veltrane/blocks';
import { withWeakMapCache } from '@veltrane/data';
import type { RootProps } from '../feature';

const hasClassName = withWeakMapCache((type: BlockType) =>
	hasBlockSupport(type, 'className', true),
);

const withoutRepeats = (classes: string): string =>
	classes
		.split(' ')
		.filter((name, index, names) => names.indexOf(name) === index)
		.join(' ')
		.trim();

/**
 * Adds the class that is derived from the block type's name, such as "vt-block-image", before all other
 * classes.
 */
export function addGeneratedClassName(props: RootProps, type: BlockType): RootProps {
	if (!hasClassName(type)) return props;
	const own = getBlockDefaultClassName(type.name);
	props.className = props.className ? withoutRepeats(`${own} ${props.className}`) : own;
	return props;
}
