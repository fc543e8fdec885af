import { __ } from '@veltrane/i18n';
import { link } from '@veltrane/icons';

import { Cell, Chevron, useCellStyles } from '../cell';

export interface LinkCellProps {
	value?: string;
	/** Shown in place of the address. */
	valueMask?: string;
	showIcon?: boolean;
	onPress?: () => void;
}

/** A row that shows where something links to, and leads to the link picker. */
export function LinkCell({ value, valueMask, showIcon = true, onPress }: LinkCellProps) {
	const styles = useCellStyles();
	const target = valueMask || value;
	return (
		<Cell
			icon={showIcon ? link : null}
			label={__('Link to')}
			value={target || __('Search or type URL')}
			valueStyle={!target && styles.placeholder}
			// Longer in some languages than the row is wide, and of no use in part.
			valueLines={target ? 1 : 2}
			onPress={onPress}
		>
			<Chevron />
		</Cell>
	);
}
