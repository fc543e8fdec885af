import { applyFilters } from '@veltrane/hooks';

function classPart(blockName: string): string {
	if (blockName.startsWith('core/')) return blockName.slice('core/'.length);
	return blockName.replace('/', '-').replace(/^core-/, '');
}

/** Returns the class that marks a saved block as one of its type. */
export function getBlockDefaultClassName(blockName: string): string {
	const className = `vt-block-${classPart(blockName)}`;
	return applyFilters('blocks.getBlockDefaultClassName', className, blockName);
}

/** Returns the class of the block type's entry in the inserter. */
export function getBlockMenuDefaultClassName(blockName: string): string {
	const className = `editor-block-list-item-${classPart(blockName)}`;
	return applyFilters('blocks.getBlockMenuDefaultClassName', className, blockName);
}
