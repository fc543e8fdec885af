import { useNavigation, useRoute } from '@react-navigation/native';
import type { RouteProp } from '@react-navigation/native';
import { __ } from '@veltrane/i18n';

import { CustomGradientPicker } from '../gradient-picker';
import { NavBar } from '../../sheet/nav-bar';
import type { CustomValueParams } from './types';

/** The screen that edits a custom gradient. Its changes can't be cancelled. */
export function GradientPickerScreen() {
	const { goBack } = useNavigation();
	return (
		<>
			<NavBar>
				<NavBar.BackButton onPress={goBack} />
				<NavBar.Heading>{__('Customize Gradient')}</NavBar.Heading>
			</NavBar>
			<CustomGradientPicker {...useRoute<RouteProp<Record<string, CustomValueParams>>>().params} />
		</>
	);
}
