import type { ImageStyle } from 'react-native';

import type { FocalPoint } from '../focal-point-picker/focal-point';

export interface Size {
	width: number;
	height: number;
}

/** The natural size of a picture in pixels. */
export interface ImageData extends Size {
	aspectRatio: number;
}

/** The layout that a block wants for its picture. */
export interface PictureLayout {
	width?: number | '100%';
	height?: number | '100%';
	resizeMode?: 'contain' | 'cover' | 'stretch' | 'center';
	focalPoint?: FocalPoint;
}

/**
 * Returns the width of the box around a picture. The box is never wider than the picture, unless the block
 * wants that.
 */
export function getBoxWidth(
	{ width, resizeMode }: PictureLayout,
	image?: Size,
	container?: Size,
): number | '100%' {
	if (resizeMode || width === '100%' || !image || !container) {
		return '100%';
	}
	if (width && width > 0 && width < container.width) {
		return width;
	}
	return image.width < container.width ? image.width : '100%';
}

/**
 * Returns how far a side of the picture has to be moved so that the focal point is as close to the middle as
 * possible.
 */
function getOffset(containerSide: number, scaledSide: number, fraction: number | string): number {
	const side = Math.floor(scaledSide);
	const half = Math.floor(containerSide / 2);
	const focus = Math.floor(Number(fraction) * side);
	const missingAtTheEnd = Math.max(0, containerSide - half - (side - focus));
	return -Math.max(0, focus - half - missingAtTheEnd) || 0;
}

/**
 * Returns the style with which a picture fills its container. The parts that are farthest from the focal
 * point are cropped.
 */
export function getImageWithFocalPointStyles(
	focalPoint?: FocalPoint,
	container?: Size,
	image?: Size,
): ImageStyle {
	if (!focalPoint || !container || !image) {
		return {};
	}
	const widthRatio = image.width / container.width;
	const heightRatio = image.height / container.height;
	if (widthRatio > heightRatio) {
		const left = getOffset(container.width, image.width / heightRatio, focalPoint.x);
		return { resizeMode: 'stretch', width: undefined, left };
	}
	if (widthRatio < heightRatio) {
		const top = getOffset(container.height, image.height / widthRatio, focalPoint.y);
		return { resizeMode: 'stretch', height: undefined, top };
	}
	return { resizeMode: 'stretch' };
}
