import { useEffect, useRef } from 'react';
import { I18nManager, TextInput } from 'react-native';
import type { KeyboardTypeOptions, TextInputProps } from 'react-native';

import { useCellStyles } from './styles';

/** The keyboard for a number; one with decimals when its steps have them. */
export function getKeyboardType(type?: string, step?: number): KeyboardTypeOptions {
	if (type !== 'number') {
		return 'default';
	}
	return step && Math.abs(step) < 1 ? 'decimal-pad' : 'number-pad';
}

interface ValueFieldProps extends TextInputProps {
	isEditing: boolean;
	isDisabled: boolean;
}

/** The value of a row while it can be typed over. */
export function ValueField({ isEditing, isDisabled, style, ...props }: ValueFieldProps) {
	const styles = useCellStyles();
	const field = useRef<TextInput>(null);

	useEffect(() => {
		if (isEditing) {
			field.current?.focus();
		}
	}, [isEditing]);

	return (
		<TextInput
			ref={field}
			numberOfLines={1}
			placeholderTextColor={styles.placeholder.color}
			// Until then a tap is the row's, which begins the editing.
			pointerEvents={isEditing ? 'auto' : 'none'}
			style={[
				styles.value,
				styles.field,
				{ textAlign: I18nManager.isRTL ? 'left' : 'right' },
				isDisabled && styles.disabled,
				style,
			]}
			{...props}
		/>
	);
}
