import { useRef } from 'react';

import { Cell } from '../../controls/cell';
import type { CellProps } from '../../controls/cell';
import { Picker } from './picker';
import type { PickerHandle, PickerOption } from './picker';

export interface PickerCellProps<Value> extends Omit<CellProps, 'onChangeValue' | 'value'> {
	options: ReadonlyArray<PickerOption<Value>>;
	value: Value;
	onChangeValue: (value: Value) => void;
	hideCancelButton?: boolean;
}

/** A row that shows the selected option, and opens a list of all options. */
export function PickerCell<Value extends CellProps['value']>({
	options,
	value,
	onChangeValue,
	hideCancelButton,
	...props
}: PickerCellProps<Value>) {
	const picker = useRef<PickerHandle>(null);
	return (
		<>
			<Cell
				value={options.find((option) => option.value === value)?.label ?? value}
				editable={false}
				onPress={() => picker.current?.presentPicker()}
				{...props}
			/>
			<Picker
				ref={picker}
				leftAlign
				hideCancelButton={hideCancelButton}
				options={options}
				onChange={onChangeValue}
			/>
		</>
	);
}
