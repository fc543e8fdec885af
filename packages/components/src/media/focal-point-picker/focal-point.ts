/**
 * The point of a picture or video that stays visible when the edges are cropped, as fractions of the width
 * and height. Stored posts have numbers here; the picker returns strings with two decimals.
 */
export interface FocalPoint {
	x: number | string;
	y: number | string;
}

export const IMAGE_DEFAULT_FOCAL_POINT: FocalPoint = { x: 0.5, y: 0.5 };

/** Converts a coordinate to a whole percentage. */
export const fractionToPercentage = (fraction: number): number => Math.round(100 * fraction);

/** The size of the area in which the focal point is chosen, before a picture or video fills that area. */
export const INITIAL_BOUNDS = { width: 200, height: 170 };
