import { __ } from '@veltrane/i18n';
import { link } from '@veltrane/icons';

import { Cell, Chevron, useCellStyles } from '../cell';

export interface LinkCellProps {
	value?: string;
	/** A text that is shown instead of the address. */
	valueMask?: string;
	showIcon?: boolean;
	onPress?: () => void;
}

/** A row that shows the address of a link and opens the link picker. */
export function LinkCell({ value, valueMask, showIcon = true, onPress }: LinkCellProps) {
	const styles = useCellStyles();
	const target = valueMask || value;
	return (
		<Cell
			icon={showIcon ? link : null}
			label={__('Link to')}
			value={target || __('Search or type URL')}
			valueStyle={!target && styles.placeholder}
			// The placeholder gets two lines, because some translations are wider than the row and make no
			// sense when truncated.
			valueLines={target ? 1 : 2}
			onPress={onPress}
		>
			<Chevron />
		</Cell>
	);
}
