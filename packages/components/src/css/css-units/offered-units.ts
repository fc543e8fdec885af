import { getParsedQuantityAndUnit, parseQuantityAndUnitFromRawValue } from './quantity';
import type { RawLength } from './quantity';
import { ALL_CSS_UNITS, hasUnits } from './units';
import type { CssUnit } from './units';

/** Returns the available units that are allowed, in the order in which they are available. */
export const filterUnitsWithSettings = (
	allowedUnitValues: readonly string[] = [],
	availableUnits?: readonly CssUnit[] | null,
): readonly CssUnit[] =>
	hasUnits(availableUnits)
		? availableUnits.filter(({ value }) => allowedUnitValues.includes(value))
		: [];

interface CustomUnitsOptions {
	units?: readonly CssUnit[];
	/** The values of the allowed units, such as "px". A theme may allow none. */
	availableUnits?: readonly string[] | false | null;
	/** The initial quantity for each unit. */
	defaultValues?: Readonly<Record<string, RawLength>>;
}

/** Returns the units that a theme or a control allows. */
export const useCustomUnits = ({
	units = ALL_CSS_UNITS,
	availableUnits,
	defaultValues,
}: CustomUnitsOptions): readonly CssUnit[] =>
	filterUnitsWithSettings(availableUnits || [], units).map((unit) => {
		const value = defaultValues?.[unit.value];
		// The unit is copied, because all controls share the table of units.
		return value ? { ...unit, default: parseQuantityAndUnitFromRawValue(value)[0] } : unit;
	});

/**
 * Returns the available units. If a stored length has a unit that the theme no longer offers, that unit comes
 * first.
 */
export function getUnitsWithCurrentUnit(
	rawValue?: RawLength,
	legacyUnit?: string,
	availableUnits: readonly CssUnit[] | null = ALL_CSS_UNITS,
): readonly CssUnit[] {
	const units = availableUnits ?? [];
	const [, current] = getParsedQuantityAndUnit(rawValue, legacyUnit, ALL_CSS_UNITS);
	return [
		...ALL_CSS_UNITS.filter(
			({ value }) => value === current && !units.some((unit) => unit.value === value),
		),
		...units,
	];
}
