import { parseCSSUnitValue } from './css-length/css-unit-value';

export interface Border {
	color?: string;
	style?: string;
	width?: string | number;
}

const SIDES = ['top', 'right', 'bottom', 'left'] as const;
const FIELDS = ['color', 'style', 'width'] as const;

/** A border for each side by itself; a side may have none. */
export type SplitBorders = { readonly [Side in (typeof SIDES)[number]]?: Border };
export type AnyBorder = Border | SplitBorders | null;

/** Whether nothing of the border is set. */
export const isEmptyBorder = (border?: Border | null): boolean =>
	!border || FIELDS.every((field) => border[field] === undefined);

/** Whether the value names a border for single sides, whatever else it holds. */
export const hasSplitBorders = (border?: AnyBorder): border is SplitBorders =>
	Boolean(border) && SIDES.some((side) => Object.hasOwn(border!, side));

export const isDefinedBorder = (border?: AnyBorder): boolean =>
	hasSplitBorders(border)
		? !SIDES.every((side) => isEmptyBorder(border[side]))
		: !isEmptyBorder(border);

export const isCompleteBorder = (border?: Border | null): boolean =>
	Boolean(border) && FIELDS.every((field) => border![field] !== undefined);

/**
 * The border as CSS writes it in one value, with what it lacks taken from the fallback. An empty border
 * gives the fallback itself.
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

/** Whether the sides differ. */
export function hasMixedBorders(borders?: AnyBorder): boolean {
	if (!hasSplitBorders(borders)) {
		return false;
	}
	const [first, ...others] = SIDES.map((side) => getShorthandBorderStyle(borders[side]));
	return others.some((style) => style !== first);
}

/** The border on each of the four sides. */
export const getSplitBorders = (border?: Border | null): SplitBorders | undefined =>
	isEmptyBorder(border)
		? undefined
		: Object.fromEntries(SIDES.map((side) => [side, border as Border]));

/** What the update changes; a part that it drops is there without a value. */
export const getBorderDiff = (current: Border, updated: Border): Border =>
	Object.fromEntries(
		FIELDS.filter((field) => current[field] !== updated[field]).map((field) => [
			field,
			updated[field],
		]),
	);

/** The unit that most of the widths have; of equally frequent ones the first to be that frequent. */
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

/** What all sides share; for widths that differ their most common unit. */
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
