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

/**
 * Adds or removes columns until there are `count`. Empty columns are removed first, beginning with the last
 * one; then the last columns, with their content.
 */
export function getResizedColumns(columns: readonly Block[], count: number): Block[] {
	const missing = count - columns.length;
	if (missing >= 0) {
		return [...columns, ...Array.from({ length: missing }, () => createBlock(COLUMN))];
	}
	const dropped = columns.filter(({ innerBlocks }) => innerBlocks.length === 0).slice(missing);
	return columns.filter((each) => !dropped.includes(each)).slice(0, count);
}

/** Returns the default spans and offsets for this many columns. */
export const getDefaultPlacements = (count: number): Placements =>
	Object.fromEntries(
		eachPlace(count).flatMap(([index, device]) => [
			[getSpanForDevice(index, device), getDefaultSpan(device, count, index)],
			[getOffsetForDevice(index, device), 0],
		]),
	);

/**
 * Returns the grid with `count` columns and their placements. The grid and the columns that stay keep their
 * ids: with a new id, the grid's settings would be rendered anew, and the second of two quick taps would hit
 * another number of columns.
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
