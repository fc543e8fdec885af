import { useFocusEffect, useNavigation } from '@react-navigation/native';
import type { ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { useCallback, useState } from 'react';

import { SubSheet } from './sub-sheet';

/** Whether a control's own screen is shown, and the ways there and back. */
export function useSubSheet() {
	const { navigate, goBack } = useNavigation<StackNavigationProp<ParamListBase>>();
	const [isShown, setIsShown] = useState(false);

	// The phone's back button leads back without asking the control, whose content must not stay:
	// the next control shows its own on the same screen.
	useFocusEffect(useCallback(() => setIsShown(false), []));

	return {
		isShown,
		open() {
			navigate(SubSheet.screenName);
			setIsShown(true);
		},
		close() {
			setIsShown(false);
			goBack();
		},
	};
}
