import { memo } from 'react';

import { Cell } from '../cell';
import type { CellProps } from '../cell';

export interface TextControlProps extends Omit<CellProps, 'onChange' | 'onChangeValue'> {
	onChange?: (text: string) => void;
}

/** A row with a text that is edited in the row itself. Without `onChange`, the text can't be edited. */
export const TextControl = memo(function TextControl({
	onChange,
	placeholder,
	type = 'text',
	...props
}: TextControlProps) {
	return <Cell onChangeValue={onChange} valuePlaceholder={placeholder} type={type} {...props} />;
});
