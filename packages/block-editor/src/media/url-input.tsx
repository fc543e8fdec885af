import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { TextInput, type TextInputProps } from 'react-native';

interface URLInputProps extends Omit<TextInputProps, 'onChange'> {
	onChange?: (url: string) => void;
}

/** A text field for a URL. Further props are passed to the text field. */
export const URLInput = ({
	value = '',
	autoFocus = true,
	onChange,
	...props
}: URLInputProps): ReactNode => (
	<TextInput
		editable
		selectTextOnFocus
		autoCapitalize="none"
		autoCorrect={false}
		textContentType="URL"
		placeholder={__('Paste URL')}
		{...props}
		value={value}
		autoFocus={autoFocus}
		onChangeText={onChange}
	/>
);
