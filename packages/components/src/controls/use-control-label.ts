import { useContext } from 'react';

import { BottomSheetContext } from '../sheet/bottom-sheet/context';

/**
 * The name of a control within a row. Only a page's screen reader comes to the control itself: a phone's takes
 * the whole row for one thing, which has its own name.
 */
export const useControlLabel = (label: string | undefined): string | undefined =>
	useContext(BottomSheetContext).isInPage ? label : undefined;
