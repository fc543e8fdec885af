import { useContext } from 'react';

import { BottomSheetContext } from '../sheet/bottom-sheet/context';

/**
 * Returns the accessible name of a control within a row. Only in the browser edition do screen readers reach
 * the control itself: on a phone, they treat the whole row as one element, which has its own name.
 */
export const useControlLabel = (label: string | undefined): string | undefined =>
	useContext(BottomSheetContext).isInPage ? label : undefined;
