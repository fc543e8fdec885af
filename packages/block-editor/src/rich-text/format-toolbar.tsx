import { Slot } from '@veltrane/components';
import { type ReactNode, memo } from 'react';
import { BlockFormatControls } from '../toolbar/block-controls';
import { TOOLBAR_CONTROLS } from './formats/toolbar-button';

/** Renders the buttons without keys, so that the buttons for the next selected text reuse the mounted views. */
const drawInPlace = (fills: ReactNode[][]): ReactNode => fills;

/** The buttons of the formats. Bold, italic and link come first, always in this order. */
export const FormatToolbar = memo(function FormatToolbar(): ReactNode {
	return (
		<BlockFormatControls>
			{['bold', 'italic', 'link'].map((name) => (
				<Slot key={name} name={`${TOOLBAR_CONTROLS}.${name}`}>
					{drawInPlace}
				</Slot>
			))}
			<Slot name={TOOLBAR_CONTROLS}>{drawInPlace}</Slot>
		</BlockFormatControls>
	);
});
