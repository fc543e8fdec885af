import { _x, sprintf } from '@veltrane/i18n';
import type { ReactNode } from 'react';

import { getLabelText } from '../../basics/label-text';
import type { ValueProps } from './value';

/** Returns what a screen reader says for a row: the label, the value and the help text. */
export function getSpokenLabel(row: ValueProps & { help?: ReactNode }): string | undefined {
	const { value, editable = true } = row;
	const label = typeof row.label === 'string' ? row.label : undefined;
	// An empty value is announced only if the row can be edited.
	if (label === undefined || value == null || !(value || editable)) {
		return label;
	}
	const help = getLabelText(row.help);
	if (value) {
		return help
			? /* translators: accessibility text. 1: the row's label. 2: its value. 3: its help text. */
				sprintf(_x('%1$s, %2$s, %3$s', 'inline textinput cell'), label, String(value), help)
			: /* translators: accessibility text. 1: the row's label. 2: its value. */
				sprintf(_x('%1$s, %2$s', 'inline textinput cell'), label, String(value));
	}
	return help
		? /* translators: accessibility text. 1: the row's label. 2: its help text. */
			sprintf(_x('%1$s, %2$s. Empty', 'inline textinput cell'), label, help)
		: /* translators: accessibility text. %s: the row's label. */
			sprintf(_x('%s. Empty', 'inline textinput cell'), label);
}
