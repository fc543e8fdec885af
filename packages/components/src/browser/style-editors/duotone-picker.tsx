/*
 * Offers duotone presets as swatches, with "Unset" in front. Swatches know only paint strings, so
 * `toPaint` turns each choice and the current value into one, and the chosen string is looked up
 * among the choices to get its colours back. Clearing matches no choice and reports undefined,
 * which differs from "unset".
 */
import { __ } from '@veltrane/i18n';
import { VStack } from '../layout/box';
import { ColorIndicator, Swatches } from './swatches';

/** The colours from shadows to highlights, or "unset" if the picture keeps its own colours. */
export type Duotone = readonly string[] | 'unset';

/**
 * Gives each colour an equal band with hard edges: two colours take 0% to 50% and 50% to 100%.
 * Equal colours must yield equal strings, as selection compares them.
 */
const toPaint = (colors: Duotone): string =>
	colors === 'unset'
		? 'transparent'
		: `linear-gradient(135deg, ${colors.map((color, index) => `${color} ${(100 * index) / colors.length}% ${(100 * (index + 1)) / colors.length}%`).join(', ')})`;

export const DuotoneSwatch = ({ values }: { values?: Duotone | null }) => (
	<ColorIndicator colorValue={values && values !== 'unset' ? toPaint(values) : undefined} />
);

export interface DuotonePickerProps {
	duotonePalette: readonly { name?: string; slug?: string; colors: readonly string[] }[];
	value?: Duotone | null;
	onChange: (value: Duotone | undefined) => void;
}

/** A choice of preset duotones. */
export function DuotonePicker({ duotonePalette, value, onChange }: DuotonePickerProps) {
	const choices = [{ name: __('Unset'), colors: 'unset' as const }, ...duotonePalette];
	const swatches = choices.map(({ name, colors }) => ({ name, colors, paint: toPaint(colors) }));
	return (
		<VStack spacing={3}>
			<Swatches
				label={__('Duotone')}
				groups={[{ swatches }]}
				value={value && toPaint(value)}
				onChange={(chosen) => onChange(swatches.find(({ paint }) => paint === chosen)?.colors)}
			/>
		</VStack>
	);
}
