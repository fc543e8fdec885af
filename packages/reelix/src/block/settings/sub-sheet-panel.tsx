import type { BlockEditProps } from '@veltrane/block-editor';
import { BottomSheet, Chevron, useSubSheet } from '@veltrane/components';
import type { ReactNode } from 'react';
import type { ReelixAttributes } from '../metadata';

export type PanelProps = Pick<BlockEditProps<ReelixAttributes>, 'attributes' | 'setAttributes'>;

interface SubSheetPanelProps {
	label: string;
	value?: string;
	children: ReactNode;
}

const { Cell, NavBar, SubSheet } = BottomSheet;

/** A row that leads to settings on a screen of their own. */
export function SubSheetPanel({ label, value, children }: SubSheetPanelProps): ReactNode {
	const { isShown, open, close } = useSubSheet();
	return (
		<SubSheet
			showSheet={isShown}
			navigationButton={
				<Cell label={label} value={value} leftAlign accessibilityRole="button" onPress={open}>
					<Chevron />
				</Cell>
			}
		>
			<NavBar>
				<NavBar.BackButton onPress={close} />
				<NavBar.Heading>{label}</NavBar.Heading>
			</NavBar>
			{children}
		</SubSheet>
	);
}
