import { useRoute } from '@react-navigation/native';
import type { RouteProp } from '@react-navigation/native';
import { useEvent } from '@veltrane/compose';
import { useContext, useEffect } from 'react';

import { BottomSheetContext } from '../../sheet/bottom-sheet/context';
import { colorsUtils } from '../color-kinds';
import { NavigationContainer, NavigationScreen } from '../../sheet/sheet-navigation';
import { GradientPickerScreen } from './gradient-picker-screen';
import { PaletteScreen } from './palette-screen';
import { PickerScreen } from './picker-screen';
import type { ColorSettingsParams } from './types';

/**
 * Edits a colour or a gradient, on several screens that are nested within one screen of a bottom sheet. The
 * parameters of that screen's route take precedence over the properties.
 */
export function ColorSettings(props: ColorSettingsParams) {
	const { params } = useRoute<RouteProp<Record<string, Partial<ColorSettingsParams>>>>();
	const { shouldEnableBottomSheetMaxHeight, onHandleClosingBottomSheet } =
		useContext(BottomSheetContext);
	const { palette, picker, gradientPicker } = colorsUtils.screens;

	const begin = useEvent(() => {
		shouldEnableBottomSheetMaxHeight(true);
		onHandleClosingBottomSheet(null);
	});
	useEffect(begin, [begin]);

	return (
		<NavigationContainer>
			<NavigationScreen name={palette}>
				<PaletteScreen {...props} {...params} />
			</NavigationScreen>
			<NavigationScreen name={picker}>
				<PickerScreen />
			</NavigationScreen>
			<NavigationScreen name={gradientPicker}>
				<GradientPickerScreen />
			</NavigationScreen>
		</NavigationContainer>
	);
}
