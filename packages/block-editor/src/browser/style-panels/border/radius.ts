// The radius of a box's corners: one length for all, or one each.
import { parseQuantityAndUnitFromRawValue } from '@veltrane/components/plain';

export const CORNERS = ['topLeft', 'topRight', 'bottomLeft', 'bottomRight'] as const;

export type Corners = Readonly<Partial<Record<(typeof CORNERS)[number], string>>>;
export type Radius = string | Corners;

/**
 * The units that the fields show while they are empty. `flat` is the unit of a single length for all corners.
 */
export type SelectedUnits = Corners & { readonly flat?: string };

export const forAllCorners = (value: string | undefined): Corners =>
	Object.fromEntries(CORNERS.map((corner) => [corner, value]));

const unitOf = (length: string | undefined) => parseQuantityAndUnitFromRawValue(length)[1];

export const getSelectedUnits = (values: Radius | undefined): SelectedUnits =>
	typeof values === 'string'
		? { flat: unitOf(values) }
		: Object.fromEntries(CORNERS.map((corner) => [corner, unitOf(values?.[corner])]));

/** Returns the most frequent value of the list. If several are equally frequent, returns the first of them. */
export function mode<Value>(list: readonly Value[]): Value | undefined {
	const counts = list.map((value) => list.filter((other) => other === value).length);
	return list[counts.indexOf(Math.max(...counts))];
}

export const getAllUnit = ({ flat, ...corners }: SelectedUnits = {}): string =>
	flat || mode(Object.values(corners).filter(Boolean)) || 'px';

/**
 * Returns the length of all corners in their most frequent unit, or undefined if the numbers of the corners
 * differ.
 */
export function getAllValue(values: Radius = {}): string | undefined {
	if (typeof values === 'string') return values;
	const lengths = Object.values(values).map((value) => parseQuantityAndUnitFromRawValue(value));
	const [quantity, ...others] = lengths.map(([number]) => number);
	if (quantity === undefined || others.some((other) => other !== quantity)) return undefined;
	return `${quantity}${mode(lengths.map(([, unit]) => unit)) ?? 'px'}`;
}

export const hasDefinedValues = (values: Radius | undefined): boolean =>
	typeof values === 'string' ||
	Object.values<unknown>(values ?? {}).some((value) => Boolean(value) || value === 0);

export const hasMixedValues = (values: Radius | undefined): boolean =>
	typeof values !== 'string' && getAllValue(values) === undefined;

/** Converts a stored radius for the control. Older posts store a radius as a plain number of pixels. */
export const toRadius = (stored: Radius | number | null | undefined): Radius | undefined =>
	typeof stored === 'number' ? `${stored}px` : (stored ?? undefined);
