import { colord, extend } from 'colord';
import namesPlugin from 'colord/plugins/names';
import type { CoverAttributes } from '../schema';

extend([namesPlugin]);

type Cover = Partial<CoverAttributes>;

/** What the overlay says about the cover's darkness; nothing where media shine through it, or it can't be told. */
function judge(cover: Cover, color: string | undefined, isEmpty: boolean): boolean | undefined {
	const { customGradient, dimRatio = 50, gradient, overlayColor, url, useFeaturedImage } = cover;
	if (gradient || customGradient || ((url || useFeaturedImage) && dimRatio <= 50)) {
		return undefined;
	}
	if (color) {
		return colord(color).isValid() ? colord(color).isDark() : undefined;
	}
	// Without a colour the overlay is black, as soon as there is one.
	return overlayColor ? undefined : !isEmpty;
}

/**
 * What has to change for a cover's text to be readable on it; nothing when it is. `color` is that of the overlay,
 * and an empty cover has neither a background nor blocks.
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
