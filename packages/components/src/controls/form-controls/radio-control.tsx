import { RadioCell } from '../choice-cells';
import type { RadioCellProps } from '../choice-cells';

export interface RadioControlProps<Value> extends Omit<
	RadioCellProps,
	'selected' | 'onChange' | 'onPress' | 'label'
> {
	options?: ReadonlyArray<{ value: Value; label: string }>;
	selected?: Value;
	onChange: (value: Value) => void;
}

/** A choice with a row for each option. */
export const RadioControl = <Value,>({
	options = [],
	selected,
	onChange,
	...props
}: RadioControlProps<Value>) =>
	options.map(({ value, label }, index) => (
		<RadioCell
			{...props}
			key={`${String(value)}-${index}`}
			label={label}
			selected={value === selected}
			onPress={() => onChange(value)}
		/>
	));
