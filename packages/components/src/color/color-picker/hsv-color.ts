import { colord, extend } from 'colord';
import namesPlugin from 'colord/plugins/names';

extend([namesPlugin]);

export interface HsvColor {
	/** The hue in degrees. */
	hue: number;
	/** The saturation from 0 to 1. `value` has the same range. */
	saturation: number;
	value: number;
}

export function readHsv(color: string): HsvColor {
	const { h, s, v } = colord(color).toHsv();
	return { hue: h, saturation: s / 100, value: v / 100 };
}

export const toHex = ({ hue, saturation, value }: HsvColor): string =>
	colord({ h: hue, s: saturation * 100, v: value * 100 }).toHex();

/** Returns the code that the user sees for a colour, such as "#1A2B3C". */
export const toCode = (color: string): string => colord(color).toHex().toUpperCase();
