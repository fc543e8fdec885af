import { __ } from '@veltrane/i18n';

import { Cell, Chevron, useCellStyles } from '../cell';
import type { CellProps } from '../cell';
import { ColorIndicator } from '../../color/color-indicator';

export interface ColorCellProps extends Omit<CellProps, 'value'> {
	/** A colour or a gradient. */
	color?: string;
	/** Whether the row shows the colour, or that there is none of its own. */
	withColorIndicator?: boolean;
}

/** A row that leads to the settings of a colour. */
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
