import { useContext, useEffect } from 'react';
import type { ReactNode } from 'react';

import { BottomSheetContext } from '../bottom-sheet/context';
import { createSlotFill } from '../../composition/slot-fill';

const screenName = 'BottomSheetSubSheet';
const { Fill, Slot } = createSlotFill(screenName);

export interface SubSheetProps {
	/** Shown in place; normally a cell that opens the screen. */
	navigationButton?: ReactNode;
	showSheet: boolean;
	isFullScreen?: boolean;
	/** Shown on the sheet's screen for sub-sheets while `showSheet` is set. */
	children?: ReactNode;
}

/**
 * Lets a control on any screen of a sheet have a screen of its own. The sheet needs a screen named
 * `SubSheet.screenName` that holds a `SubSheet.Slot`; `useSubSheet` opens it and leads back.
 */
export function SubSheet({
	navigationButton,
	showSheet,
	isFullScreen = false,
	children,
}: SubSheetProps) {
	const { setIsFullScreen } = useContext(BottomSheetContext);
	useEffect(() => {
		if (showSheet) {
			setIsFullScreen(isFullScreen);
		}
	}, [isFullScreen, setIsFullScreen, showSheet]);
	return (
		<>
			{showSheet && <Fill>{children}</Fill>}
			{navigationButton}
		</>
	);
}
SubSheet.screenName = screenName;
SubSheet.Slot = Slot;
