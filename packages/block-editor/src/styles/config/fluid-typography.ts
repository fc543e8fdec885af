import type { SettingsTree } from './types';

type Length = string | number;

export interface FluidOptions {
	minFontSize?: Length;
	minViewportWidth?: Length;
	maxViewportWidth?: Length;
}

/** A font size. If it is fluid, `fluid` can set the smallest and the largest size between which it grows. */
export interface FluidSize {
	size?: Length;
	fluid?: false | { min?: Length; max?: Length };
}

interface ParsedLength {
	value: number;
	unit: string;
}

const ROOT_SIZE = 16;
const SMALLEST_SIZE = '14px';

const round = (value: number, digits = 3) => Math.round(value * 10 ** digits) / 10 ** digits;
const write = ({ value, unit }: ParsedLength) => `${value}${unit}`;
const isRelative = (unit: string) => unit === 'em' || unit === 'rem';

/** Rounds a number; returns nothing when the number isn't finite. @public */
export const roundToPrecision = (value: number, digits?: number): number | undefined =>
	Number.isFinite(value) ? round(value, digits) : undefined;

/** Splits a CSS length into its number and unit. A bare number is in pixels; anything else gives null. */
export function getTypographyValueAndUnit(
	length: unknown,
	{ coerceTo = '', rootSizeValue = ROOT_SIZE, acceptableUnits = ['rem', 'px', 'em'] } = {},
): ParsedLength | null {
	if (typeof length !== 'string' && typeof length !== 'number') return null;
	const [, digits, written] = /^(\d*\.?\d+)(\D*)$/.exec(String(length)) ?? [];
	const unit = written || 'px';
	if (!digits || !acceptableUnits.includes(unit)) return null;
	const value = Number(digits);
	if (coerceTo === 'px' && isRelative(unit)) {
		return { value: round(value * rootSizeValue), unit: coerceTo };
	}
	if (unit === 'px' && isRelative(coerceTo)) {
		return { value: round(value / rootSizeValue), unit: coerceTo };
	}
	return { value: round(value), unit: isRelative(unit) && isRelative(coerceTo) ? coerceTo : unit };
}

const parse = (length: unknown, coerceTo?: string) =>
	getTypographyValueAndUnit(length, { coerceTo });

interface ClampOptions {
	fontSize?: Length;
	minimumFontSize?: Length;
	maximumFontSize?: Length;
	minimumFontSizeLimit?: Length;
	minimumViewportWidth?: Length;
	maximumViewportWidth?: Length;
	scaleFactor?: number;
}

/**
 * Returns the smallest and the largest size of a fluid font size, or an empty list for a size that doesn't
 * grow.
 */
function getEnds(options: ClampOptions): (Length | undefined)[] {
	const { fontSize, minimumFontSize: min, maximumFontSize: max, minimumFontSizeLimit } = options;
	if (!fontSize) return [min, max];
	const size = parse(fontSize);
	if (!size) return [];
	const limit = parse(minimumFontSizeLimit, size.unit) ?? parse(SMALLEST_SIZE, size.unit)!;
	if (!min && !max && size.value <= limit.value) return [];
	// Large font sizes shrink more than small ones.
	const pixels = size.unit === 'px' ? size.value : size.value * ROOT_SIZE;
	const factor = Math.min(Math.max(1 - 0.075 * Math.log2(pixels), 0.25), 0.75);
	const value = Math.max(round(size.value * factor), limit.value);
	return [min || write({ value, unit: size.unit }), max || write(size)];
}

/** Returns the CSS `clamp()` of a font size that grows with the window, or null where the options allow none. */
export function getComputedFluidTypographyValue(options: ClampOptions): string | null {
	const { minimumViewportWidth = '320px', maximumViewportWidth = '1600px' } = options;
	const [smallest, largest] = getEnds(options);
	const min = parse(smallest);
	if (!min) return null;
	const max = parse(largest, min.unit);
	const narrow = parse(minimumViewportWidth, min.unit);
	const wide = parse(maximumViewportWidth, min.unit);
	if (!max || !narrow || !wide || wide.value === narrow.value) return null;
	const growth = 100 * ((max.value - min.value) / (wide.value - narrow.value));
	const slope = round((growth || 1) * (options.scaleFactor ?? 1));
	const offset = write({ value: round(narrow.value / 100), unit: min.unit });
	const preferred = `${write(parse(smallest, 'rem')!)} + ((1vw - ${offset}) * ${slope})`;
	// `clamp()` accepts no number without a unit.
	const end = (length: Length | undefined) => (Number(length) ? `${length}px` : length);
	return `clamp(${end(smallest)}, ${preferred}, ${end(largest)})`;
}

function isFluid(settings: SettingsTree | undefined): boolean {
	const fluid = settings?.typography?.fluid;
	return fluid === true || Object.keys(fluid || {}).length > 0;
}

/**
 * Returns how the theme's font sizes grow: by default until the window is as wide as the theme's wide blocks.
 */
export function getFluidTypographyOptionsFromSettings(settings: SettingsTree | undefined): {
	fluid?: boolean | FluidOptions;
} {
	const fluid = settings?.typography?.fluid;
	const wideSize = settings?.layout?.wideSize;
	return isFluid(settings) && wideSize && parse(wideSize)
		? { fluid: { maxViewportWidth: wideSize, ...(typeof fluid === 'object' && fluid) } }
		: { fluid };
}

/** Returns the CSS of a font size: fluid if both the theme and the size allow that, else the size itself. */
export function getTypographyFontSizeValue(
	{ size, fluid: ends }: FluidSize,
	settings: SettingsTree | undefined,
): Length | undefined {
	if (!isFluid(settings) || !size || size === '0' || ends === false) return size;
	const { fluid } = getFluidTypographyOptionsFromSettings(settings);
	const options = typeof fluid === 'object' ? fluid : {};
	const clamp = getComputedFluidTypographyValue({
		fontSize: size,
		minimumFontSize: ends?.min,
		maximumFontSize: ends?.max,
		minimumFontSizeLimit: options.minFontSize,
		minimumViewportWidth: options.minViewportWidth,
		maximumViewportWidth: options.maxViewportWidth,
	});
	return clamp ?? size;
}
