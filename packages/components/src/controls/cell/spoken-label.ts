import { _x, sprintf } from '@veltrane/i18n';
import type { ReactNode } from 'react';

import { getLabelText } from '../../basics/label-text';

interface Row {
	label: ReactNode;
	/** Absent in a row that never has one. */
	value?: string | number | boolean | null;
	help?: ReactNode;
}

/** What a screen reader says of a row: all that the row shows. */
export function getSpokenLabel({ label: shown, value, help: shownHelp }: Row): string | undefined {
	const label = typeof shown === 'string' ? shown : undefined;
	if (value == null || label === undefined) {
		return label;
	}
	const help = getLabelText(shownHelp);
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
