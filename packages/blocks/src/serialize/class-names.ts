import { applyFilters } from '@veltrane/hooks';

const classPart = (blockName: string) => blockName.replace('/', '-').replace(/^core-/, '');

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
