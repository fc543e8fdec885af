import { memo } from 'react';

import { Cell } from '../cell';
import type { CellProps } from '../cell';

export interface TextControlProps extends Omit<CellProps, 'onChange' | 'onChangeValue'> {
	onChange?: (text: string) => void;
}

/** A row with a text that is typed in its place; without `onChange` it is only shown. */
export const TextControl = memo(function TextControl({
	onChange,
	placeholder,
	type = 'text',
	...props
}: TextControlProps) {
	return <Cell onChangeValue={onChange} valuePlaceholder={placeholder} type={type} {...props} />;
});
