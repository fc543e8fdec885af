import { convertLength, isShareUnit } from '../lengths';

/** The height in another unit, where keeping its number would make it absurd; else nothing. */
export const convertHeight = (height: string | undefined, to: string): string | undefined =>
	isShareUnit(to) && parseFloat(height ?? '') > 100 ? `100${to}` : convertLength(height, to);
