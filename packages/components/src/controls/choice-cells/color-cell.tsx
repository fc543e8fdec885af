import { __ } from '@veltrane/i18n';

import { Cell, Chevron, useCellStyles } from '../cell';
import type { CellProps } from '../cell';
import { ColorIndicator } from '../../color/color-indicator';

export interface ColorCellProps extends Omit<CellProps, 'value'> {
	/** The current colour or gradient. */
	color?: string;
	/** Whether the row shows the colour, or "Default" if there is none. */
	withColorIndicator?: boolean;
}

/** A row that opens the settings of a colour. */
export function ColorCell({
	color,
	withColorIndicator = true,
	disabled,
	...props
}: ColorCellProps) {
	const styles = useCellStyles();
	return (
		<Cell
			{...props}
			accessibilityRole="button"
			accessibilityHint={__('Double tap to go to color settings')}
			editable={false}
			disabled={disabled}
			value={withColorIndicator && !color ? __('Default') : ''}
		>
			{withColorIndicator && color && <ColorIndicator color={color} style={styles.colorCircle} />}
			{!disabled && <Chevron />}
		</Cell>
	);
}
