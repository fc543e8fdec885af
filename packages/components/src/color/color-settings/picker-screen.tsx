import { useNavigation, useRoute } from '@react-navigation/native';
import type { RouteProp } from '@react-navigation/native';
import { useContext } from 'react';

import { BottomSheetContext } from '../../sheet/bottom-sheet/context';
import { ColorPicker } from '../color-picker';
import type { CustomValueParams } from './types';

/** The screen that picks a custom colour. */
export function PickerScreen() {
	const { goBack } = useNavigation();
	const { currentValue, isGradientColor, setColor } =
		useRoute<RouteProp<Record<string, CustomValueParams>>>().params;
	const sheet = useContext(BottomSheetContext);
	return (
		<ColorPicker
			activeColor={currentValue}
			isGradientColor={isGradientColor}
			setColor={setColor}
			onNavigationBack={goBack}
			isBottomSheetContentScrolling={sheet.isBottomSheetContentScrolling}
			onHandleClosingBottomSheet={sheet.onHandleClosingBottomSheet}
			onHandleHardwareButtonPress={sheet.onHandleHardwareButtonPress}
			shouldEnableBottomSheetMaxHeight={sheet.shouldEnableBottomSheetMaxHeight}
			shouldEnableBottomSheetScroll={sheet.shouldEnableBottomSheetScroll}
		/>
	);
}
