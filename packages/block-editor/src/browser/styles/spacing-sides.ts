// The sides of a box, and the views in which a control can show the length of each side.
import { deprecated } from '@veltrane/deprecated';
import { __, perLocale } from '@veltrane/i18n';
import {
	sidesAll,
	sidesBottom,
	sidesHorizontal,
	sidesLeft,
	sidesRight,
	sidesTop,
	sidesVertical,
} from '@veltrane/icons';

export const ALL_SIDES = ['top', 'right', 'bottom', 'left'] as const;
export const AXIAL_SIDES = ['vertical', 'horizontal'] as const;

export type Side = (typeof ALL_SIDES)[number];
export type SideValues = Partial<Record<Side, string | null>>;

type Sides = readonly string[];

/** @public */
export const DEFAULT_VALUES: SideValues = {
	top: undefined,
	right: undefined,
	bottom: undefined,
	left: undefined,
};

/** The largest number of sizes for which a control shows a slider. With more sizes, it shows a list. */
export const RANGE_CONTROL_MAX_SIZE = 8;

export const VIEWS = {
	axial: 'axial',
	top: 'top',
	right: 'right',
	bottom: 'bottom',
	left: 'left',
	custom: 'custom',
} as const;

export const ICONS = {
	top: sidesTop,
	bottom: sidesBottom,
	left: sidesLeft,
	right: sidesRight,
	vertical: sidesVertical,
	horizontal: sidesHorizontal,
	axial: sidesAll,
	custom: sidesAll,
};

const getLabels = perLocale(() => ({
	default: __('Spacing control'),
	top: __('Top'),
	bottom: __('Bottom'),
	left: __('Left'),
	right: __('Right'),
	mixed: __('Mixed'),
	vertical: __('Vertical'),
	horizontal: __('Horizontal'),
	axial: __('Horizontal & vertical'),
	custom: __('Custom'),
}));

type Labels = ReturnType<typeof getLabels>;

/**
 * The names of the sides and views. Each name is translated when it is read, into the language that is set
 * then.
 */
export const LABELS: Readonly<Labels> = new Proxy(getLabels(), {
	get: (_labels, key) => getLabels()[key as keyof Labels],
});

/**
 * Returns the length that most sides have. If several lengths are equally frequent, returns the last of them.
 */
export function getAllRawValue(sides: SideValues = {}): string | null | undefined {
	const values = Object.values(sides);
	const counts = values.map((value) => values.filter((other) => other === value).length);
	return values[counts.lastIndexOf(Math.max(...counts))];
}

/** Whether the sides have different lengths, or only some of them have one. @public */
export function isValuesMixed(values: SideValues = {}, sides: Sides = ALL_SIDES): boolean {
	const given = Object.values(values);
	return (given.length > 0 && given.length < sides.length) || new Set(given).size > 1;
}

/** @public */
export const isValuesDefined = (values: SideValues | null | undefined): boolean =>
	Object.values(values ?? {}).some(Boolean);

/**
 * Whether `sides` includes both ends of the axis. Without an axis, whether it includes both ends of any axis.
 */
export function hasAxisSupport(sides: Sides | null | undefined, axis?: string): boolean {
	const has = (...names: string[]) => names.every((name) => sides?.includes(name));
	const horizontal = has('horizontal') || has('left', 'right');
	const vertical = has('vertical') || has('top', 'bottom');
	if (axis === 'horizontal') return horizontal;
	return axis === 'vertical' ? vertical : horizontal || vertical;
}

/** Whether `sides` includes the opposite side of each of its sides. */
export function hasBalancedSidesSupport(sides: Sides = []): boolean {
	const isEven = (...pair: string[]) =>
		sides.filter((side) => pair.includes(side)).length % 2 === 0;
	return isEven('top', 'bottom') && isEven('left', 'right');
}

type MenuItem = { label: string; icon: typeof sidesAll };

/** Returns the views that a control offers for these sides. */
export function getSupportedMenuItems(sides: Sides | undefined) {
	const items: Partial<Record<keyof typeof VIEWS, MenuItem>> = {};
	const item = (key: keyof typeof ICONS) => ({ label: LABELS[key], icon: ICONS[key] });
	const [axis, other] = AXIAL_SIDES.filter((name) => hasAxisSupport(sides, name));
	if (axis) items.axial = item(other ? 'axial' : axis);
	const single = ALL_SIDES.filter((side) => sides?.includes(side));
	for (const side of single) items[side] = item(side);
	if (single.length > 1) items.custom = item('custom');
	return items;
}

/** Returns the simplest view that shows all lengths. */
export function getInitialView(values: SideValues = {}, sides?: Sides): string {
	const { top, right, bottom, left } = values;
	const given = ALL_SIDES.filter((side) => values[side]);
	const isAxial =
		given.length > 0 ? top === bottom && left === right : hasBalancedSidesSupport(sides);
	if (isAxial && hasAxisSupport(sides)) return VIEWS.axial;
	if (given.length === 1) return given[0]!;
	return given.length === 0 && sides?.length === 1 ? sides[0]! : VIEWS.custom;
}

/** Does nothing any more, as the panels read the sides of a block from its settings. @public */
export function useCustomSides(): void {
	deprecated('vt.blockEditor.__experimentalUseCustomSides', { since: '6.3', version: '6.4' });
}
