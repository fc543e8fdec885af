import type { ReactNode } from 'react';

import { Cell, Chevron } from '../../controls/cell';
import type { CellProps } from '../../controls/cell';
import { NavBar } from '../nav-bar';
import { SubSheet, useSubSheet } from '../sheet-navigation';

export interface SubSheetRowProps extends Omit<CellProps, 'children' | 'onPress'> {
	label: string;
	/** The content of the screen, below its heading. A function gets the function that closes the screen. */
	children: ReactNode | ((close: () => void) => ReactNode);
}

/** A row that opens its own screen in the same sheet. */
export function SubSheetRow({ children, ...row }: SubSheetRowProps) {
	const { isShown, open, close } = useSubSheet();
	return (
		<SubSheet
			showSheet={isShown}
			navigationButton={
				<Cell {...row} onPress={open}>
					{!row.disabled && <Chevron />}
				</Cell>
			}
		>
			<NavBar>
				<NavBar.BackButton onPress={close} />
				<NavBar.Heading>{row.label}</NavBar.Heading>
			</NavBar>
			{typeof children === 'function' ? children(close) : children}
		</SubSheet>
	);
}
