import { __, sprintf } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { Warning } from '../block-edit';

/** How many containers may stand around a block that is still drawn. */
export const MAX_NESTING_DEPTH = 10;

/** Stands in a container whose inner blocks would be too narrow to be of use. */
export const DeepNestingWarning = (): ReactNode => (
	<Warning
		message={sprintf(
			__('Blocks nested deeper than %d levels may not render properly in the mobile editor.'),
			MAX_NESTING_DEPTH,
		)}
	/>
);
