import { __, _x } from '@veltrane/i18n';
import { getPlatform } from '@veltrane/keycodes';

/** A unit for CSS lengths. */
export interface CssUnit {
	/** The unit as CSS writes it, such as "px". */
	value: string;
	label: string;
	/** The name of the unit for screen readers. */
	a11yLabel: string;
	/** By how much a single step changes a length in this unit. */
	step: number;
	/** The initial quantity. */
	default?: number;
}

/** Creates a unit. Its names are getters, so that they are always in the current language. */
const unit = (
	value: string,
	step: number,
	getLabel: () => string,
	getSpokenLabel = getLabel,
): CssUnit => ({
	value,
	step,
	get label() {
		return getPlatform() === 'web' ? value : getLabel();
	},
	get a11yLabel() {
		return getSpokenLabel();
	},
});

/** All units, in the order in which they are offered. */
export const ALL_CSS_UNITS: readonly CssUnit[] = [
	unit('px', 1, () => __('Pixels (px)')),
	unit(
		'%',
		0.1,
		() => __('Percentage (%)'),
		() => __('Percent (%)'),
	),
	unit(
		'em',
		0.01,
		() => __('Relative to parent font size (em)'),
		() => _x('ems', 'Relative to parent font size (em)'),
	),
	unit(
		'rem',
		0.01,
		() => __('Relative to root font size (rem)'),
		() => _x('rems', 'Relative to root font size (rem)'),
	),
	unit('vw', 0.1, () => __('Viewport width (vw)')),
	unit('vh', 0.1, () => __('Viewport height (vh)')),
	unit('vmin', 0.1, () => __('Viewport smallest dimension (vmin)')),
	unit('vmax', 0.1, () => __('Viewport largest dimension (vmax)')),
	unit('ch', 0.01, () => __('Width of the zero (0) character (ch)')),
	unit('ex', 0.01, () => __('x-height of the font (ex)')),
	unit('cm', 0.001, () => __('Centimeters (cm)')),
	unit('mm', 0.1, () => __('Millimeters (mm)')),
	unit('in', 0.001, () => __('Inches (in)')),
	unit('pc', 1, () => __('Picas (pc)')),
	unit('pt', 1, () => __('Points (pt)')),
	unit('svw', 0.1, () => __('Small viewport width (svw)')),
	unit('svh', 0.1, () => __('Small viewport height (svh)')),
	unit(
		'svi',
		0.1,
		() => __('Viewport smallest size in the inline direction (svi)'),
		() => __('Small viewport width or height (svi)'),
	),
	unit(
		'svb',
		0.1,
		() => __('Viewport smallest size in the block direction (svb)'),
		() => __('Small viewport width or height (svb)'),
	),
	unit('svmin', 0.1, () => __('Small viewport smallest dimension (svmin)')),
	unit('lvw', 0.1, () => __('Large viewport width (lvw)')),
	unit('lvh', 0.1, () => __('Large viewport height (lvh)')),
	unit('lvi', 0.1, () => __('Large viewport width or height (lvi)')),
	unit('lvb', 0.1, () => __('Large viewport width or height (lvb)')),
	unit('lvmin', 0.1, () => __('Large viewport smallest dimension (lvmin)')),
	unit('dvw', 0.1, () => __('Dynamic viewport width (dvw)')),
	unit('dvh', 0.1, () => __('Dynamic viewport height (dvh)')),
	unit('dvi', 0.1, () => __('Dynamic viewport width or height (dvi)')),
	unit('dvb', 0.1, () => __('Dynamic viewport width or height (dvb)')),
	unit('dvmin', 0.1, () => __('Dynamic viewport smallest dimension (dvmin)')),
	unit('dvmax', 0.1, () => __('Dynamic viewport largest dimension (dvmax)')),
	unit('svmax', 0.1, () => __('Small viewport largest dimension (svmax)')),
	unit('lvmax', 0.1, () => __('Large viewport largest dimension (lvmax)')),
];

/** The units that are offered by default. */
export const CSS_UNITS = ALL_CSS_UNITS.slice(0, 6);

/** @public */
export const DEFAULT_UNIT = ALL_CSS_UNITS[0]!;

type Units = readonly CssUnit[];

export const hasUnits = (units?: Units | false | null): units is Units =>
	Array.isArray(units) && units.length > 0;

const findUnit = (value?: string) => ALL_CSS_UNITS.find((row) => row.value === value);

/** Returns the name of the unit for screen readers, or undefined for an unknown unit. */
export const getAccessibleLabelForUnit = (value?: string): string | undefined =>
	findUnit(value)?.a11yLabel;
