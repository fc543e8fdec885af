import { __, sprintf } from '@veltrane/i18n';
import { check } from '@veltrane/icons';

import { Cell, useCellStyles } from '../cell';
import type { CellProps } from '../cell';
import { Icon } from '../../basics/icon';

export interface OptionCellProps extends Pick<
	CellProps,
	'accessibilityHint' | 'icon' | 'onPress' | 'subLabel'
> {
	label: string;
	isChosen: boolean;
}

/** An option on a screen that closes as soon as an option is chosen. */
export function OptionCell({ label, isChosen, ...props }: OptionCellProps) {
	const styles = useCellStyles();
	return (
		<Cell
			{...props}
			label={label}
			leftAlign
			separatorType="none"
			accessibilityRole="button"
			accessibilityLabel={
				isChosen
					? /* translators: accessibility text. %s: an option, such as "Medium". */
						sprintf(__('Selected: %s'), label)
					: label
			}
		>
			{isChosen && <Icon icon={check} style={styles.selected} />}
		</Cell>
	);
}
