import { __, _x, sprintf } from '@veltrane/i18n';
import { Switch } from 'react-native';

import { getLabelText } from '../../basics/label-text';
import { Cell } from '../cell';
import type { CellProps } from '../cell';
import { useColors } from '../../style';
import { useControlLabel } from '../use-control-label';

export interface SwitchCellProps extends Omit<CellProps, 'value' | 'label' | 'onPress'> {
	label?: string;
	value?: boolean;
	onValueChange: (value: boolean) => void;
}

/** A row with a switch. */
export function SwitchCell({ value = false, onValueChange, disabled, ...props }: SwitchCellProps) {
	const { accent, outline } = useColors();
	const controlLabel = useControlLabel(props.label);
	return (
		<Cell
			{...props}
			accessibilityLabel={getSpokenLabel(props.label, getLabelText(props.help), value)}
			accessibilityRole="none"
			accessibilityHint={__('Double tap to toggle setting')}
			onPress={() => onValueChange(!value)}
			editable={false}
			value=""
			disabled={disabled}
			disabledStyle={null}
		>
			<Switch
				accessibilityLabel={controlLabel}
				value={value}
				onValueChange={onValueChange}
				disabled={disabled}
				trackColor={{ true: accent, false: outline }}
				thumbColor="#fff"
			/>
		</Cell>
	);
}

function getSpokenLabel(label = '', note: string, isOn: boolean): string {
	// Removes the full stop, because the sentence continues after the help text.
	const help = note.replace(/\.$/, '');
	if (help) {
		return isOn
			? /* translators: accessibility text. 1: the row's label. 2: its help text. */
				sprintf(_x('%1$s, %2$s. On', 'switch control'), label, help)
			: /* translators: accessibility text. 1: the row's label. 2: its help text. */
				sprintf(_x('%1$s, %2$s. Off', 'switch control'), label, help);
	}
	return isOn
		? /* translators: accessibility text. %s: the row's label. */
			sprintf(_x('%s. On', 'switch control'), label)
		: /* translators: accessibility text. %s: the row's label. */
			sprintf(_x('%s. Off', 'switch control'), label);
}
