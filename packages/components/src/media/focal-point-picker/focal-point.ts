/**
 * The spot of a picture or video that stays in view when the edges are cut off: fractions of its width
 * and height. Posts hold numbers; the picker gives texts with two decimals.
 */
export interface FocalPoint {
	x: number | string;
	y: number | string;
}

export const IMAGE_DEFAULT_FOCAL_POINT: FocalPoint = { x: 0.5, y: 0.5 };

/** A coordinate in whole percent. */
export const fractionToPercentage = (fraction: number): number => Math.round(100 * fraction);

/** How large the area is in which a point is chosen, as long as there is no media to fill it. */
export const INITIAL_BOUNDS = { width: 200, height: 170 };
