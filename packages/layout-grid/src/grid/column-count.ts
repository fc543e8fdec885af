import { type Block, createBlock } from '@veltrane/blocks';
import { COLUMN, GRID } from '../names';
import {
	type Placements,
	eachPlace,
	getDefaultSpan,
	getOffsetForDevice,
	getSpanForDevice,
} from '../devices';
import { removeGridClasses } from './classes';

/** So many columns. Empty ones go first, from the end; then the last ones, whatever they hold. */
export function getResizedColumns(columns: readonly Block[], count: number): Block[] {
	const missing = count - columns.length;
	if (missing >= 0) {
		return [...columns, ...Array.from({ length: missing }, () => createBlock(COLUMN))];
	}
	const dropped = columns.filter(({ innerBlocks }) => innerBlocks.length === 0).slice(missing);
	return columns.filter((each) => !dropped.includes(each)).slice(0, count);
}

/** So many columns in their usual places. */
export const getDefaultPlacements = (count: number): Placements =>
	Object.fromEntries(
		eachPlace(count).flatMap(([index, device]) => [
			[getSpanForDevice(index, device), getDefaultSpan(device, count, index)],
			[getOffsetForDevice(index, device), 0],
		]),
	);

/**
 * The grid with so many columns, placed so. It keeps its id, as the columns that stay do: with another, its
 * settings would be drawn anew, and a second tap would meet another number.
 */
export function withColumnCount(
	grid: Block,
	count: number,
	placements = getDefaultPlacements(count),
): Block {
	const { className, ...kept } = grid.attributes;
	const attributes = { ...kept, ...placements };
	const custom = removeGridClasses(className);
	return {
		clientId: grid.clientId,
		name: GRID,
		isValid: true,
		attributes: custom ? { ...attributes, className: custom } : attributes,
		innerBlocks: getResizedColumns(grid.innerBlocks, count),
	};
}
