/**
 * The spot of a picture or video that stays in view when the edges are cut off: fractions of its width
 * and height. Posts hold numbers; the picker gives texts with two decimals.
 */
export interface FocalPoint {
	x: number | string;
	y: number | string;
}

export const IMAGE_DEFAULT_FOCAL_POINT: FocalPoint = { x: 0.5, y: 0.5 };
