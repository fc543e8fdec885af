import { memo } from 'react';
import type { ReactNode } from 'react';

import { SwitchCell } from '../choice-cells';
import type { SwitchCellProps } from '../choice-cells';
import { describeControl } from './describe-control';
import type { ControlProps } from './describe-control';

type Help = ReactNode | ((checked: boolean) => ReactNode);

export type ToggleControlProps = Omit<
	SwitchCellProps,
	'value' | 'onValueChange' | 'onChange' | 'help'
> &
	ControlProps<Help> & {
		checked?: boolean;
		onChange: (checked: boolean) => void;
	};

/** A setting that is on or off. Its help text may depend on the state. */
export const ToggleControl = memo(function ToggleControl({
	checked = false,
	onChange,
	help: anyHelp,
	instanceId,
	...props
}: ToggleControlProps) {
	const help = typeof anyHelp === 'function' ? anyHelp(checked) : anyHelp;
	return (
		<SwitchCell
			{...props}
			{...describeControl('toggle', { instanceId, help })}
			help={help}
			value={checked}
			onValueChange={onChange}
		/>
	);
});
