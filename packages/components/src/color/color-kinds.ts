import { __ } from '@veltrane/i18n';

import { getGradientType, gradients, isGradient } from './gradient/gradient-text';

/**
 * The names, labels and options that the screens of the colour settings share, and functions that tell
 * gradients from colours.
 */
export const colorsUtils = {
	/** The names of the colour settings' screens. */
	screens: { palette: 'Palette', picker: 'Picker', gradientPicker: 'GradientPicker' },
	/** The labels of the two segments, plain colours first. The screens identify a segment by its label. */
	get segments(): [color: string, gradient: string] {
		return [__('Color'), __('Gradient')];
	},
	gradients,
	get gradientOptions() {
		return [
			{ label: __('Linear'), value: gradients.linear },
			{ label: __('Radial'), value: gradients.radial },
		];
	},
	getGradientType,
	isGradient,
} as const;
