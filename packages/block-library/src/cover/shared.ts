// The constants and functions that a cover's markup and its views share.
import { getBlobTypeByURL, isBlobURL } from '@veltrane/block-editor/blob-url';

export interface FocalPoint {
	x: number;
	y: number;
}

export const IMAGE_BACKGROUND_TYPE = 'image';
export const VIDEO_BACKGROUND_TYPE = 'video';
export const ALLOWED_MEDIA_TYPES = [IMAGE_BACKGROUND_TYPE, VIDEO_BACKGROUND_TYPE];

export const COVER_MIN_HEIGHT = 50;
export const COVER_MAX_HEIGHT = 1000;
export const COVER_DEFAULT_HEIGHT = 300;

export const DEFAULT_FOCAL_POINT: FocalPoint = { x: 0.5, y: 0.5 };

export const isContentPositionCenter = (position?: string): boolean =>
	!position || position === 'center center' || position === 'center';

/**
 * Returns the class for the position of the content: an empty text for the centre, and undefined for an
 * unknown position.
 */
export function getPositionClassName(position = ''): string | undefined {
	if (isContentPositionCenter(position)) {
		return '';
	}
	return /^(top|center|bottom) (left|center|right)$/.test(position)
		? `is-position-${position.replace(' ', '-')}`
		: undefined;
}

/** The overlay's opacity in per cent if no class sets it. The site's style sheets assume the same value. */
export const USUAL_OPACITY = 50;

/** Returns the class for an opacity. The site's style sheets have classes for every ten per cent. */
export const opacityClass = (ratio: number): string =>
	`has-background-dim-${10 * Math.round(ratio / 10)}`;

export const dimRatioToClass = (ratio?: number): string | undefined =>
	ratio === USUAL_OPACITY || ratio === undefined ? undefined : opacityClass(ratio);

/** Returns the focal point as a CSS position. */
export const mediaPosition = ({ x, y }: FocalPoint = DEFAULT_FOCAL_POINT): string =>
	`${Math.round(x * 100)}% ${Math.round(y * 100)}%`;

/** Picked media, or their record on the site. */
export interface CoverMedia {
	url?: string;
	id?: number | string;
	alt?: string;
	type?: string;
	media_type?: string;
}

function getBackgroundType({ media_type: ofSite, type, url }: CoverMedia): string | undefined {
	if (ofSite) {
		return ofSite === IMAGE_BACKGROUND_TYPE ? IMAGE_BACKGROUND_TYPE : VIDEO_BACKGROUND_TYPE;
	}
	const known = isBlobURL(url) ? getBlobTypeByURL(url!) : type;
	return ALLOWED_MEDIA_TYPES.find((allowed) => allowed === known);
}

/**
 * Returns the attributes that make the media a cover's background, or undefined if they are neither a picture
 * nor a video.
 */
export function attributesFromMedia(media?: CoverMedia) {
	if (!media?.url) {
		return { url: undefined, id: undefined };
	}
	const { alt, id, url } = media;
	const backgroundType = getBackgroundType(media);
	const ofVideo = backgroundType === VIDEO_BACKGROUND_TYPE && { hasParallax: undefined };
	return backgroundType ? { url, id, alt, backgroundType, ...ofVideo } : undefined;
}
