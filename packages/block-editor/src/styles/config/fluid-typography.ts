import type { SettingsTree } from './types';

type Length = string | number;

export interface FluidOptions {
	minFontSize?: Length;
	minViewportWidth?: Length;
	maxViewportWidth?: Length;
}

/** A font size, which may stay fixed or name the ends between which it grows. */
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

/** The number rounded; nothing when it isn't finite. @public */
export const roundToPrecision = (value: number, digits?: number): number | undefined =>
	Number.isFinite(value) ? round(value, digits) : undefined;

/** A length as number and unit, bare numbers being pixels; null for anything else. */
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

/** The smallest and the largest size; none for a size that stays as it is. */
function getEnds(options: ClampOptions): (Length | undefined)[] {
	const { fontSize, minimumFontSize: min, maximumFontSize: max, minimumFontSizeLimit } = options;
	if (!fontSize) return [min, max];
	const size = parse(fontSize);
	if (!size) return [];
	const limit = parse(minimumFontSizeLimit, size.unit) ?? parse(SMALLEST_SIZE, size.unit)!;
	if (!min && !max && size.value <= limit.value) return [];
	// Large sizes shrink more than small ones.
	const pixels = size.unit === 'px' ? size.value : size.value * ROOT_SIZE;
	const factor = Math.min(Math.max(1 - 0.075 * Math.log2(pixels), 0.25), 0.75);
	const value = Math.max(round(size.value * factor), limit.value);
	return [min || write({ value, unit: size.unit }), max || write(size)];
}

/** The CSS of a size that grows with the window; null where there is none to be had. */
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
	// CSS takes no bare number for a length.
	const end = (length: Length | undefined) => (Number(length) ? `${length}px` : length);
	return `clamp(${end(smallest)}, ${preferred}, ${end(largest)})`;
}

function isFluid(settings: SettingsTree | undefined): boolean {
	const fluid = settings?.typography?.fluid;
	return fluid === true || Object.keys(fluid || {}).length > 0;
}

/** How the theme's sizes grow: up to the width of its wide blocks, unless it says otherwise. */
export function getFluidTypographyOptionsFromSettings(settings: SettingsTree | undefined): {
	fluid?: boolean | FluidOptions;
} {
	const fluid = settings?.typography?.fluid;
	const wideSize = settings?.layout?.wideSize;
	return isFluid(settings) && wideSize && parse(wideSize)
		? { fluid: { maxViewportWidth: wideSize, ...(typeof fluid === 'object' && fluid) } }
		: { fluid };
}

/** The CSS of a font size: fluid where the theme and the size allow it, else as it is. */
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
