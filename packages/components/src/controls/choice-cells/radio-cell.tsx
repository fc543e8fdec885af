import { __ } from '@veltrane/i18n';
import { check } from '@veltrane/icons';

import { Cell, useCellStyles } from '../cell';
import type { CellProps } from '../cell';
import { Icon } from '../../basics/icon';

export interface RadioCellProps extends Omit<CellProps, 'value'> {
	selected?: boolean;
}

/** One of several options, of which only one can be selected. */
export function RadioCell({ selected = false, ...props }: RadioCellProps) {
	const styles = useCellStyles();
	return (
		<Cell
			{...props}
			accessibilityRole="radio"
			accessibilityState={{ selected }}
			accessibilityHint={__('Double tap to select the option')}
			editable={false}
			value=""
			showLockIcon={selected}
		>
			{selected && <Icon icon={check} style={styles.selected} />}
		</Cell>
	);
}
