import { convertLength, isShareUnit } from '../lengths';

/**
 * Converts a height to another unit if its number would be far too large or too small there. Returns
 * undefined if the number can stay.
 */
export const convertHeight = (height: string | undefined, to: string): string | undefined =>
	isShareUnit(to) && parseFloat(height ?? '') > 100 ? `100${to}` : convertLength(height, to);
