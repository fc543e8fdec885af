// The options of the grid's controls. Functions return them, so that the labels follow the current language.
import { __ } from '@veltrane/i18n';
import { desktop, mobile, tablet } from '@veltrane/icons';
import { DEVICE_DESKTOP, DEVICE_MOBILE, DEVICE_TABLET } from './devices';

const getSizes = () => [
	{ value: 'small', label: __('Small', 'layout-grid') },
	{ value: 'medium', label: __('Medium', 'layout-grid') },
	{ value: 'large', label: __('Large', 'layout-grid') },
	{ value: 'huge', label: __('Huge', 'layout-grid') },
];

export const getPaddingValues = () => [
	{ value: 'none', label: __('No padding', 'layout-grid') },
	...getSizes(),
];

/** @public */
export const getGutterValues = () => [
	{ value: 'none', label: __('No gutter', 'layout-grid') },
	...getSizes(),
];

/** @public */
export const getColumns = () => [
	{ value: 1, label: __('1 cols', 'layout-grid') },
	{ value: 2, label: __('2 cols', 'layout-grid') },
	{ value: 3, label: __('3 cols', 'layout-grid') },
	{ value: 4, label: __('4 cols', 'layout-grid') },
];

/** @public */
export const getLayouts = () => [
	{ value: DEVICE_DESKTOP, label: __('Desktop', 'layout-grid'), icon: desktop },
	{ value: DEVICE_TABLET, label: __('Tablet', 'layout-grid'), icon: tablet },
	{ value: DEVICE_MOBILE, label: __('Mobile', 'layout-grid'), icon: mobile },
];
