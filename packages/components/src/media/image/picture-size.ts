import type { ImageStyle } from 'react-native';

import type { FocalPoint } from '../focal-point-picker/focal-point';

export interface Size {
	width: number;
	height: number;
}

/** A picture's own size in pixels. */
export interface ImageData extends Size {
	aspectRatio: number;
}

/** How a block asks for its picture. */
export interface PictureLayout {
	width?: number | '100%';
	height?: number | '100%';
	resizeMode?: 'contain' | 'cover' | 'stretch' | 'center';
	focalPoint?: FocalPoint;
}

/** How wide the box around a picture is: never wider than the picture, unless the block wants it so. */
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

/** How far a side has to be moved for the focal point to be as near to the middle as can be. */
function getOffset(containerSide: number, scaledSide: number, fraction: number | string): number {
	const side = Math.floor(scaledSide);
	const half = Math.floor(containerSide / 2);
	const focus = Math.floor(Number(fraction) * side);
	const missingAtTheEnd = Math.max(0, containerSide - half - (side - focus));
	return -Math.max(0, focus - half - missingAtTheEnd) || 0;
}

/** Lets a picture fill its container and cuts off what is farthest from the focal point. */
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
