import { type CssUnit, __experimentalUseCustomUnits as useCustomUnits } from '@veltrane/components';
import { useSettings } from '../../edit-context';

export const FONT_UNITS = ['px', 'em', 'rem'];

/** The units that the theme allows the block around; where it doesn't say, the usual ones. */
export function useUnits(
	usual: readonly string[],
	defaultValues?: Readonly<Record<string, number>>,
): readonly CssUnit[] {
	const [allowed] = useSettings('spacing.units') as [string[]?];
	return useCustomUnits({ availableUnits: allowed?.length ? allowed : usual, defaultValues });
}
