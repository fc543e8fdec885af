import { type CssUnit, __experimentalUseCustomUnits as useCustomUnits } from '@veltrane/components';
import { useSettings } from '../../edit-context';

export const FONT_UNITS = ['px', 'em', 'rem'];

/**
 * Returns the units that the theme allows for the current block, or the usual ones if the theme doesn't
 * restrict them.
 */
export function useUnits(
	usual: readonly string[],
	defaultValues?: Readonly<Record<string, number>>,
): readonly CssUnit[] {
	const [allowed] = useSettings('spacing.units') as [string[]?];
	return useCustomUnits({ availableUnits: allowed?.length ? allowed : usual, defaultValues });
}
