// The overlay is the colour or gradient that covers a cover's media.
import {
	getColorObjectByColorValue,
	getGradientSlugByValue,
	getGradientValueBySlug,
	getOwnValue,
	useMobileGlobalStylesColors,
} from '@veltrane/block-editor';
import type { CoverAttributes } from '../schema';

/** Clears the overlay. A cover has at most one of these four attributes. */
const NO_OVERLAY = {
	overlayColor: undefined,
	customOverlayColor: undefined,
	gradient: undefined,
	customGradient: undefined,
};

export interface Overlay {
	color?: string;
	gradient?: string;
}

/** Returns a function that reads a cover's overlay as CSS values. */
export function useOverlayReader(): (cover: CoverAttributes) => Overlay {
	const colors = useMobileGlobalStylesColors();
	const gradients = useMobileGlobalStylesColors('gradients');
	return (cover) => ({
		color:
			getOwnValue(cover.customOverlayColor, { colors }) ||
			getOwnValue(colors.find(({ slug }) => slug === cover.overlayColor)?.color, { colors }) ||
			getOwnValue(cover.style?.color?.background, { colors }),
		gradient:
			getOwnValue(cover.customGradient, { gradients }) ||
			getGradientValueBySlug(gradients, cover.gradient),
	});
}

/**
 * Returns a cover's overlay and the functions that change it. For colours and gradients of the theme, the
 * cover stores their slugs.
 */
export function useOverlay(
	cover: CoverAttributes,
	setAttributes: (attributes: Partial<CoverAttributes>) => void,
) {
	const colors = useMobileGlobalStylesColors();
	const gradients = useMobileGlobalStylesColors('gradients');
	const { overlayColor, customOverlayColor, gradient, customGradient } = cover;
	return {
		...useOverlayReader()(cover),
		/** Sets the overlay back to what it was when this function was returned. */
		restore: () => setAttributes({ overlayColor, customOverlayColor, gradient, customGradient }),
		setColor(value?: string) {
			const slug = value && getColorObjectByColorValue(colors, value)?.slug;
			setAttributes({
				...NO_OVERLAY,
				...(slug ? { overlayColor: slug } : { customOverlayColor: value || undefined }),
			});
		},
		setGradient(value: string) {
			const slug = getGradientSlugByValue(gradients, value);
			setAttributes({ ...NO_OVERLAY, ...(slug ? { gradient: slug } : { customGradient: value }) });
		},
	};
}
