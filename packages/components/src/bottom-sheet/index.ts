import { Cell } from '../cell';
import {
	ColorCell,
	CyclePickerCell,
	LinkCell,
	LinkSuggestionItemCell,
	RadioCell,
	SwitchCell,
} from '../choice-cells';
import { NavBar } from '../nav-bar';
import { PickerCell } from '../picker';
import { NavigationContainer, NavigationScreen, SubSheet } from '../sheet-navigation';
import { BottomSheet as Sheet } from './bottom-sheet';
import { SheetButton } from './sheet-button';
import { getWidth } from './sheet-size';

export type { BottomSheetProps } from './bottom-sheet';
export { BottomSheetConsumer, BottomSheetContext, BottomSheetProvider } from './context';
export type { BackHandler, SheetContext, SheetListProps } from './context';

/** The sheet, and under the same name what it is filled with. */
export const BottomSheet = Object.assign(Sheet, {
	getWidth,
	Button: SheetButton,
	Cell,
	ColorCell,
	CyclePickerCell,
	LinkCell,
	LinkSuggestionItemCell,
	NavBar,
	NavigationContainer,
	NavigationScreen,
	PickerCell,
	RadioCell,
	SubSheet,
	SwitchCell,
});
