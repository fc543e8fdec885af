import { parseCSSUnitValue } from './css-length/css-unit-value';

export interface Border {
	color?: string;
	style?: string;
	width?: string | number;
}

const SIDES = ['top', 'right', 'bottom', 'left'] as const;
const FIELDS = ['color', 'style', 'width'] as const;

/** A separate border for each side. A side may have none. */
export type SplitBorders = { readonly [Side in (typeof SIDES)[number]]?: Border };
export type AnyBorder = Border | SplitBorders | null;

/** Whether no field of the border is set. */
export const isEmptyBorder = (border?: Border | null): boolean =>
	!border || FIELDS.every((field) => border[field] === undefined);

/** Whether the value has a border for single sides, whatever else it contains. */
export const hasSplitBorders = (border?: AnyBorder): border is SplitBorders =>
	Boolean(border) && SIDES.some((side) => Object.hasOwn(border!, side));

export const isDefinedBorder = (border?: AnyBorder): boolean =>
	hasSplitBorders(border)
		? !SIDES.every((side) => isEmptyBorder(border[side]))
		: !isEmptyBorder(border);

export const isCompleteBorder = (border?: Border | null): boolean =>
	Boolean(border) && FIELDS.every((field) => border![field] !== undefined);

/**
 * Returns the border as one CSS value. Missing fields are taken from the fallback. If the border is empty,
 * the fallback itself is returned.
 */
export function getShorthandBorderStyle<Fallback extends Border>(
	border?: Border | null,
	fallback?: Fallback,
): string | Fallback | undefined {
	if (isEmptyBorder(border)) {
		return fallback;
	}
	const { color, style, width } = { ...fallback, ...getBorderDiff({}, border!) };
	const isVisible = Boolean((width && width !== '0') || color);
	return [width, style || (isVisible && 'solid'), color].filter(Boolean).join(' ');
}

/** Whether the borders of the four sides differ. */
export function hasMixedBorders(borders?: AnyBorder): boolean {
	if (!hasSplitBorders(borders)) {
		return false;
	}
	const [first, ...others] = SIDES.map((side) => getShorthandBorderStyle(borders[side]));
	return others.some((style) => style !== first);
}

/** Returns the same border for each of the four sides, or undefined if the border is empty. */
export const getSplitBorders = (border?: Border | null): SplitBorders | undefined =>
	isEmptyBorder(border)
		? undefined
		: Object.fromEntries(SIDES.map((side) => [side, border as Border]));

/**
 * Returns the fields that the update changes. A field that the update removes is present, with the value
 * undefined.
 */
export const getBorderDiff = (current: Border, updated: Border): Border =>
	Object.fromEntries(
		FIELDS.filter((field) => current[field] !== updated[field]).map((field) => [
			field,
			updated[field],
		]),
	);

/**
 * Returns the unit that most of the widths have. Of equally common units, the one that reached that number
 * first is returned.
 */
export function getMostCommonUnit(widths: ReadonlyArray<Border['width']>): string | undefined {
	const counts = new Map<string, number>();
	let winner: string | undefined;
	for (const width of widths) {
		const unit = width != null && parseCSSUnitValue(String(width))[1];
		if (unit) {
			const count = (counts.get(unit) ?? 0) + 1;
			counts.set(unit, count);
			if (count > (counts.get(winner ?? '') ?? 0)) {
				winner = unit;
			}
		}
	}
	return winner;
}

/**
 * Returns the fields that are the same on all sides. If the widths differ, their most common unit is returned
 * as the width.
 */
export function getCommonBorder(borders?: SplitBorders | null): Border | undefined {
	if (!borders) {
		return undefined;
	}
	const shared = <Field extends keyof Border>(field: Field): Border[Field] => {
		const [first, ...others] = SIDES.map((side) => borders[side]?.[field]);
		return others.every((value) => value === first) ? first : undefined;
	};
	const widths = SIDES.map((side) => borders[side]?.width);
	return {
		color: shared('color'),
		style: shared('style'),
		width: new Set(widths).size > 1 ? getMostCommonUnit(widths) : widths[0],
	};
}
