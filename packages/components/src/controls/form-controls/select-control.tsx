import { memo } from 'react';

import { CyclePickerCell } from '../choice-cells';
import type { CyclePickerCellProps } from '../choice-cells';
import { PickerCell } from '../../sheet/picker';
import type { PickerCellProps } from '../../sheet/picker';
import { describeControl } from './describe-control';
import type { ControlProps } from './describe-control';

type ForControl<Props extends { options: unknown; onChangeValue: unknown }> = Omit<
	Props,
	'options' | 'onChangeValue' | 'onChange' | 'help'
> &
	ControlProps & {
		options?: Props['options'];
		onChange: Props['onChangeValue'];
	};

export type SelectControlProps<Value> = ForControl<PickerCellProps<Value>>;
export type CycleSelectControlProps<Value> = ForControl<CyclePickerCellProps<Value>>;

/** A row that opens a list of options. */
export const SelectControl = memo(function SelectControl<Value extends string | number>({
	options = [],
	onChange,
	...props
}: SelectControlProps<Value>) {
	return (
		<PickerCell
			{...props}
			{...describeControl('select', props)}
			options={options}
			onChangeValue={onChange}
		/>
	);
}) as <Value>(props: SelectControlProps<Value>) => React.ReactNode;

/** A row for a few options. Each press selects the next one. */
export const CycleSelectControl = memo(function CycleSelectControl<Value>({
	options = [],
	onChange,
	...props
}: CycleSelectControlProps<Value>) {
	return (
		<CyclePickerCell
			{...props}
			{...describeControl('select', props)}
			options={options}
			onChangeValue={onChange}
		/>
	);
}) as <Value>(props: CycleSelectControlProps<Value>) => React.ReactNode;
