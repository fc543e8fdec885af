import { __ } from '@veltrane/i18n';

import { getGradientType, gradients, isGradient } from './gradient/gradient-text';

/** What the screens of the colour settings agree on, and the tests that tell colours apart. */
export const colorsUtils = {
	/** The names of the screens. */
	screens: { palette: 'Palette', picker: 'Picker', gradientPicker: 'GradientPicker' },
	/** The labels of the two kinds of colours, plain ones first; a segment is known by its label. */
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
