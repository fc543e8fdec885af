import { colord, extend } from 'colord';
import namesPlugin from 'colord/plugins/names';
import type { CoverAttributes } from '../schema';

extend([namesPlugin]);

type Cover = Partial<CoverAttributes>;

/**
 * Whether the overlay is dark. Returns undefined if media are visible through the overlay, or if its colour
 * can't be judged.
 */
function judge(cover: Cover, color: string | undefined, isEmpty: boolean): boolean | undefined {
	const { customGradient, dimRatio = 50, gradient, overlayColor, url, useFeaturedImage } = cover;
	if (gradient || customGradient || ((url || useFeaturedImage) && dimRatio <= 50)) {
		return undefined;
	}
	if (color) {
		return colord(color).isValid() ? colord(color).isDark() : undefined;
	}
	// An overlay without a colour is black. An empty cover has no overlay.
	return overlayColor ? undefined : !isEmpty;
}

/**
 * Returns the changes that make text readable on a cover, or undefined if there are none. `color` is that of
 * the overlay. `isEmpty` means that the cover has neither a background nor blocks.
 */
export function getDarknessChanges(
	cover: Cover,
	color: string | undefined,
	isEmpty: boolean,
): Cover | undefined {
	const isDark = judge(cover, color, isEmpty) ?? Boolean(cover.isDark);
	const classes = cover.className?.split(/\s+/) ?? [];
	const className =
		isDark && classes.includes('is-light')
			? classes.filter((name) => name !== 'is-light').join(' ') || undefined
			: cover.className;
	return isDark === cover.isDark && className === cover.className
		? undefined
		: { isDark, className };
}
