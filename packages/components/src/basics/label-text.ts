import { isValidElement } from 'react';
import type { ReactNode } from 'react';

/** Returns the text within a label, as a screen reader reads it. */
export function getLabelText(label: ReactNode): string {
	if (typeof label === 'string' || typeof label === 'number') {
		return String(label);
	}
	if (Array.isArray(label)) {
		return label.map(getLabelText).join('');
	}
	return isValidElement<{ children?: ReactNode }>(label) ? getLabelText(label.props.children) : '';
}
