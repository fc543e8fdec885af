// Functions that change a style's `background` after a choice in the background panel.
import type { Background } from '../../../styles/supports/features/background';

export interface BackgroundImage {
	url?: string;
	id?: number;
	source?: 'file';
	title?: string;
}

type Point = { x?: number; y?: number };

/** The default position of a tiled image: at the top, centred. */
const TILE_POSITION = '50% 0';

const isNumber = (value: number | undefined): value is number => Number.isFinite(value);

export function coordsToBackgroundPosition({ x, y }: Point = {}): string | undefined {
	if (!isNumber(x) && !isNumber(y)) return undefined;
	return [x, y].map((share) => `${100 * (isNumber(share) ? share : 0.5)}%`).join(' ');
}

export function backgroundPositionToCoords(position?: string | null): Point {
	const [x, y = x] = (position ?? '')
		.split(' ')
		.map((part) => parseFloat(part) / 100)
		.map((share) => (isNumber(share) ? share : undefined));
	return { x, y };
}

export const hasBackgroundSizeValue = (style?: { background?: Background }): boolean =>
	style?.background?.backgroundPosition !== undefined ||
	style?.background?.backgroundSize !== undefined;

/**
 * Returns the image that is shown: the style's own, or else the inherited one. The result is empty if the
 * style disables the inherited image.
 */
export function getShownImage(own: Background, inherited: Background): BackgroundImage {
	const image = own.backgroundImage || inherited.backgroundImage;
	return typeof image === 'object' ? { ...image } : {};
}

export function withImage(own: Background, { url, id, title }: BackgroundImage): Background {
	const backgroundImage: BackgroundImage = { url, id, source: 'file', title: title || undefined };
	const isTiled = (own.backgroundSize || 'auto') === 'auto';
	const backgroundPosition = own.backgroundPosition || (isTiled ? TILE_POSITION : undefined);
	return { ...own, backgroundImage, backgroundPosition };
}

/**
 * Returns the size, the position and the repetition of a background image. The style's own values take
 * precedence over the inherited ones.
 */
export function getSizing(own: Background, inherited: Background, defaultSize?: string) {
	const size = own.backgroundSize || inherited.backgroundSize;
	const repeat = own.backgroundRepeat || inherited.backgroundRepeat;
	const position = own.backgroundPosition || inherited.backgroundPosition;
	const fit = size === 'cover' || size === 'contain' ? size : size ? 'auto' : defaultSize;
	const isRepeated = repeat ? repeat !== 'no-repeat' : fit !== 'cover';
	return { size, repeat, position, fit, isRepeated };
}

export type Sizing = ReturnType<typeof getSizing>;

/**
 * Returns the background with another size. Removes the position and the repetition if they suited the former
 * size only.
 */
export function withSize(own: Background, sizing: Sizing, size: string): Background {
	const { fit, position, repeat } = sizing;
	const sized = (backgroundPosition?: string, backgroundRepeat?: string) => ({
		...own,
		backgroundPosition,
		backgroundRepeat,
		backgroundSize: size || (fit === 'auto' ? fit : undefined),
	});
	if (size === 'contain') return sized(undefined, 'no-repeat');
	if (size === 'cover') return sized();
	const becomesTiled = size === 'auto' && (fit === 'cover' || fit === 'contain');
	if (!becomesTiled) return sized(position, repeat);
	return sized(getShownImage(own, {}).id ? TILE_POSITION : position);
}
