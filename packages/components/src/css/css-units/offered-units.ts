import { getParsedQuantityAndUnit, parseQuantityAndUnitFromRawValue } from './quantity';
import type { RawLength } from './quantity';
import { ALL_CSS_UNITS, hasUnits } from './units';
import type { CssUnit } from './units';

/** The available units that are allowed, in the order of the available ones. */
export const filterUnitsWithSettings = (
	allowedUnitValues: readonly string[] = [],
	availableUnits?: readonly CssUnit[] | null,
): readonly CssUnit[] =>
	hasUnits(availableUnits)
		? availableUnits.filter(({ value }) => allowedUnitValues.includes(value))
		: [];

interface CustomUnitsOptions {
	units?: readonly CssUnit[];
	/** Their values, such as "px"; a theme may allow none. */
	availableUnits?: readonly string[] | false | null;
	/** The quantity to begin with in each unit. */
	defaultValues?: Readonly<Record<string, RawLength>>;
}

/** The units that a theme or a control allows. */
export const useCustomUnits = ({
	units = ALL_CSS_UNITS,
	availableUnits,
	defaultValues,
}: CustomUnitsOptions): readonly CssUnit[] =>
	filterUnitsWithSettings(availableUnits || [], units).map((unit) => {
		const value = defaultValues?.[unit.value];
		// The rows belong to everybody: this one is a copy.
		return value ? { ...unit, default: parseQuantityAndUnitFromRawValue(value)[0] } : unit;
	});

/** The available units, before them that of a stored length which the theme doesn't offer any more. */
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
