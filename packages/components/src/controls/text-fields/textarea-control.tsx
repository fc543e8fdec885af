/*
 * Draws a labelled text box whose content belongs to the caller: `value` is shown as it is, and
 * each edit goes to `onChange`, which has to store the text and pass it back.
 */
import { TextInput } from 'react-native';

import { BaseControl } from '../base-control';
import type { BaseControlProps } from '../base-control';
import { createStyles, spacing } from '../../style';
import { useControlLabel } from '../use-control-label';

export interface TextareaControlProps extends Pick<BaseControlProps, 'label' | 'help'> {
	value: string;
	onChange: (value: string) => void;
	/**
	 * With 1 or less, the field takes a single line. Its height is fixed at 80 either way.
	 */
	rows?: number;
}

/** A text field with several lines. */
export function TextareaControl({ label, help, value, onChange, rows = 4 }: TextareaControlProps) {
	return (
		<BaseControl label={label} help={help}>
			<TextInput
				accessibilityLabel={useControlLabel(label)}
				style={useStyles().field}
				value={value}
				onChangeText={onChange}
				numberOfLines={rows}
				multiline={rows > 1}
				textAlignVertical="top"
			/>
		</BaseControl>
	);
}

const useStyles = createStyles((colors) => ({
	field: {
		height: 80,
		padding: spacing.small,
		borderWidth: 1,
		borderColor: colors.field,
		color: colors.text,
	},
}));
