import { Dimensions } from 'react-native';

import { Cell } from '../../controls/cell';
import {
	ColorCell,
	CyclePickerCell,
	LinkCell,
	LinkSuggestionItemCell,
	RadioCell,
	SwitchCell,
} from '../../controls/choice-cells';
import { NavBar } from '../nav-bar';
import { PickerCell } from '../picker';
import { RangeCell } from '../../controls/range-cell';
import { NavigationContainer, NavigationScreen, SubSheet } from '../sheet-navigation';
import { BottomSheet as Sheet } from './bottom-sheet';
import { SheetButton } from './sheet-button';
import { MAX_WIDTH } from './sheet-size';

export type { BottomSheetProps } from './bottom-sheet';
export { BottomSheetConsumer, BottomSheetContext, BottomSheetProvider } from './context';
export type { SheetContext, SheetListProps } from './context';

/** The bottom sheet, with the components for its content as properties. */
export const BottomSheet = Object.assign(Sheet, {
	/** Returns the width of a sheet on this screen. */
	getWidth: () => Math.min(Dimensions.get('window').width, MAX_WIDTH),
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
	RangeCell,
	SubSheet,
	SwitchCell,
});
