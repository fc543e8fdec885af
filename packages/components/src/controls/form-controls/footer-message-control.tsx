import { memo } from 'react';
import type { TextStyle } from 'react-native';

import { Cell, useCellStyles } from '../cell';
import type { CellProps } from '../cell';

export interface FooterMessageControlProps extends CellProps {
	textAlign?: TextStyle['textAlign'];
}

/** A note below the settings that it explains. */
export const FooterMessageControl = memo(function FooterMessageControl({
	textAlign = 'left',
	...props
}: FooterMessageControlProps) {
	return (
		<Cell
			// If the row were a single element for screen readers, they couldn't reach the links in its text.
			accessible={false}
			{...props}
			accessibilityRole="text"
			labelStyle={[useCellStyles().footerMessageCell, { textAlign }]}
		/>
	);
});
