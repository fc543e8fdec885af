import { memo } from 'react';
import type { TextStyle } from 'react-native';

import { Cell, useCellStyles } from '../cell';
import type { CellProps } from '../cell';

export interface FooterMessageControlProps extends CellProps {
	textAlign?: TextStyle['textAlign'];
}

/** A note below the settings that it is about. */
export const FooterMessageControl = memo(function FooterMessageControl({
	textAlign = 'left',
	...props
}: FooterMessageControlProps) {
	return (
		<Cell
			// The note's text speaks for itself: as one element, the row would hide the links in it.
			accessible={false}
			{...props}
			accessibilityRole="text"
			labelStyle={[useCellStyles().footerMessageCell, { textAlign }]}
		/>
	);
});
