import { useNavigation } from '@react-navigation/native';
import type { ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { useState } from 'react';

import { SubSheet } from './sub-sheet';

/** Returns whether a control's `SubSheet` is shown, and functions that open and close it. */
export function useSubSheet() {
	const { navigate, goBack } = useNavigation<StackNavigationProp<ParamListBase>>();
	const [isShown, setIsShown] = useState(false);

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
