import { applyFilters } from '@veltrane/hooks';

function classPart(blockName: string): string {
	if (blockName.startsWith('core/')) return blockName.slice('core/'.length);
	return blockName.replace('/', '-').replace(/^core-/, '');
}

/** The class that marks a saved block by its kind. */
export function getBlockDefaultClassName(blockName: string): string {
	const className = `vt-block-${classPart(blockName)}`;
	return applyFilters('blocks.getBlockDefaultClassName', className, blockName);
}

/** The class of a block's entry in the inserter. */
export function getBlockMenuDefaultClassName(blockName: string): string {
	const className = `editor-block-list-item-${classPart(blockName)}`;
	return applyFilters('blocks.getBlockMenuDefaultClassName', className, blockName);
}
