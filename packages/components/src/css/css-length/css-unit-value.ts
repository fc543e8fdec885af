const UNITS = [
	'fr',
	...['cm', 'mm', 'Q', 'in', 'pc', 'pt', 'px'],
	...['em', 'ex', 'ch', 'rem', 'lh', 'cap', 'ic', 'rlh', '%'],
	...['w', 'h', 'i', 'b', 'min', 'max'].flatMap((side) =>
		['v', 'sv', 'lv', 'dv'].map((viewport) => viewport + side),
	),
	...['deg', 'grad', 'rad', 'turn', 's', 'ms', 'Hz', 'kHz', 'dpi', 'dpcm', 'dppx'],
];

const UNIT_VALUE = new RegExp(`^([\\d.+-]*)\\s*(${UNITS.join('|')})?$`);

/** Splits a text such as "12px" into its number and its unit. A part that is missing is undefined. */
export function parseCSSUnitValue(text: string): [value?: number, unit?: string] {
	const [, digits = '', unit] = UNIT_VALUE.exec(text.trim()) ?? [];
	const value = parseFloat(digits);
	return [Number.isNaN(value) ? undefined : value, unit];
}

export const createCSSUnitValue = (value: number | string, unit = ''): string => `${value}${unit}`;
