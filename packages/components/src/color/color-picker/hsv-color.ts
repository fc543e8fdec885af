import { colord, extend } from 'colord';
import namesPlugin from 'colord/plugins/names';

extend([namesPlugin]);

export interface HsvColor {
	/** In degrees. */
	hue: number;
	/** From 0 to 1, as is the value. */
	saturation: number;
	value: number;
}

export function readHsv(color: string): HsvColor {
	const { h, s, v } = colord(color).toHsv();
	return { hue: h, saturation: s / 100, value: v / 100 };
}

export const toHex = ({ hue, saturation, value }: HsvColor): string =>
	colord({ h: hue, s: saturation * 100, v: value * 100 }).toHex();

/** How a colour of any form is shown to the user: "#1A2B3C". */
export const toCode = (color: string): string => colord(color).toHex().toUpperCase();
