// What lies over the media of a cover.
import {
	getColorObjectByColorValue,
	getGradientSlugByValue,
	getGradientValueBySlug,
	getOwnValue,
	useMobileGlobalStylesColors,
} from '@veltrane/block-editor';
import type { CoverAttributes } from '../schema';

/** An overlay is one of these four, or none. */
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

/** Gives a function that tells the overlay of a cover in terms of CSS. */
export function useOverlayReader(): (cover: CoverAttributes) => Overlay {
	const colors = useMobileGlobalStylesColors();
	const gradients = useMobileGlobalStylesColors('gradients');
	return (cover) => ({
		color:
			getOwnValue(cover.customOverlayColor, { colors }) ||
			colors.find(({ slug }) => slug === cover.overlayColor)?.color ||
			getOwnValue(cover.style?.color?.background, { colors }),
		gradient:
			getOwnValue(cover.customGradient, { gradients }) ||
			getGradientValueBySlug(gradients, cover.gradient),
	});
}

/** A cover's overlay, and the ways to choose another: by the theme's name where it has one. */
export function useOverlay(
	cover: CoverAttributes,
	setAttributes: (attributes: Partial<CoverAttributes>) => void,
) {
	const colors = useMobileGlobalStylesColors();
	const gradients = useMobileGlobalStylesColors('gradients');
	const { overlayColor, customOverlayColor, gradient, customGradient } = cover;
	return {
		...useOverlayReader()(cover),
		/** Puts back what the cover has now. */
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
