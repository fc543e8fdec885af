import { Slot } from '@veltrane/components';
import { type ReactNode, memo } from 'react';
import { BlockFormatControls } from '../toolbar/block-controls';
import { TOOLBAR_CONTROLS } from './formats/toolbar-button';

/** By their place alone: the buttons of the next text take over the views of these. */
const drawInPlace = (fills: ReactNode[][]): ReactNode => fills;

/** The buttons of the formats: first those that everybody looks for, always in the same order. */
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
