import type { BlockType } from '@veltrane/blocks';
import { hasFeature } from '../feature';

export interface Background {
	backgroundImage?: string | { url?: string; id?: number };
	backgroundSize?: string;
	backgroundPosition?: string;
	backgroundRepeat?: string;
}

type Style = { background?: Background } | undefined;

export const hasBackgroundSupport = (type: string | BlockType, feature = 'any'): boolean =>
	hasFeature(type, 'background', feature, [
		'backgroundImage',
		'backgroundSize',
		'backgroundRepeat',
	]);

/**
 * Returns the size for a background picture that has none, or the centre as the position for a picture with
 * the size `contain` and no position. Returns nothing if there is no picture, or if nothing is missing.
 */
export function setBackgroundStyleDefaults(background: Background = {}): Background | undefined {
	const { backgroundImage: image, backgroundSize, backgroundPosition } = background;
	if (typeof image !== 'object' || !image?.url) return undefined;
	if (!backgroundSize) return { backgroundSize: 'cover' };
	const isAdrift = backgroundSize === 'contain' && !backgroundPosition;
	return isAdrift ? { backgroundPosition: 'center' } : undefined;
}

export function hasBackgroundImageValue(style: Style): boolean {
	const image = style?.background?.backgroundImage;
	return typeof image === 'string' || Boolean(image?.id || image?.url);
}

export const getBackgroundImageClasses = (style: Style): string =>
	hasBackgroundImageValue(style) ? 'has-background' : '';
