import { Cell } from '../cell';
import type { CellProps } from '../cell';

export interface CycleOption<Value> {
	value: Value;
	name: string;
}

export interface CyclePickerCellProps<Value> extends Omit<CellProps, 'onChangeValue' | 'value'> {
	options: ReadonlyArray<CycleOption<Value>>;
	value?: Value;
	onChangeValue: (value: Value) => void;
}

/** A row that selects the next option at every press. */
export function CyclePickerCell<Value>({
	options,
	value,
	onChangeValue,
	...props
}: CyclePickerCellProps<Value>) {
	const index = options.findIndex((option) => option.value === value);
	const next = options[(index + 1) % options.length];
	return (
		<Cell
			onPress={() => {
				if (index >= 0 && next) {
					onChangeValue(next.value);
				}
			}}
			editable={false}
			value={options[index]?.name}
			{...props}
		/>
	);
}
