// Converts the padding, margin and gap of a style to the four sides that controls edit, and back.
import type { BoxValues } from '@veltrane/components/browser';
import type { BlockGap } from '../../../styles/layout/gap';
import { joinOrigins } from '../../../styles/config/references';
import type { SettingsTree } from '../../../styles/config/types';
import { ALL_SIDES, type Side } from '../../styles/spacing-sides';

/** The names of sides and axes. Undefined means all sides. */
export type SideList = readonly string[] | undefined;

export const SIDES_OF_AXIS = {
	vertical: ['top', 'bottom'],
	horizontal: ['left', 'right'],
} as const;

/** Returns the sides that the user may edit, from a setting such as `spacing.padding`. */
export const getSideList = (setting: unknown): SideList =>
	Array.isArray(setting) ? setting : (setting as { sides?: SideList } | undefined)?.sides;

export const isAxial = (sides: SideList): boolean =>
	Boolean(sides?.some((name) => name in SIDES_OF_AXIS));

/** Returns the sides that the list names, either themselves or by their axis. */
export function getCoveredSides(sides: readonly string[]): Side[] {
	const names = sides.flatMap<string>(
		(name) => SIDES_OF_AXIS[name as keyof typeof SIDES_OF_AXIS] ?? name,
	);
	return ALL_SIDES.filter((side) => names.includes(side));
}

export const toSides = (value: string | BoxValues | undefined): BoxValues | undefined =>
	typeof value === 'string' ? Object.fromEntries(ALL_SIDES.map((side) => [side, value])) : value;

export const keepSides = (values: BoxValues, sides: SideList): BoxValues =>
	sides ? Object.fromEntries(getCoveredSides(sides).map((side) => [side, values[side]])) : values;

/**
 * Converts a gap to sides. If each axis has its own field, a single length is set for both, so that a change
 * of one field keeps the gap of the other.
 */
export function gapToSides(gap: BlockGap | undefined, sides: SideList): BoxValues | undefined {
	if (!gap) return undefined;
	if (typeof gap === 'string') return isAxial(sides) ? toSides(gap) : { top: gap };
	return { ...gap, right: gap.left, bottom: gap.top };
}

export const sidesToGap = (values: BoxValues, sides: SideList): BlockGap | undefined =>
	!isAxial(sides) && 'top' in values ? values.top : { top: values.top, left: values.left };

export function hasSpacingPresets(settings: SettingsTree | undefined): boolean {
	const { spacingSizes: lists, defaultSpacingSizes } = settings?.spacing ?? {};
	return joinOrigins(lists, defaultSpacingSizes !== false).length > 0;
}
