import { useFocusEffect } from '@react-navigation/native';
import { useEvent } from '@veltrane/compose';
import { Children, cloneElement, useContext, useEffect, useState } from 'react';
import type { ReactElement, ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { SafeAreaProvider, SafeAreaView } from 'react-native-safe-area-context';

import { BottomSheetContext } from '../bottom-sheet/context';
import { createSlotFill } from '../../composition/slot-fill';

const screenName = 'BottomSheetSubSheet';
const { Fill, Slot } = createSlotFill(screenName);

/** The sheet and its screen see to the top and the bottom. */
const SIDES = ['left', 'right'] as const;
const NO_INSETS = { top: 0, right: 0, bottom: 0, left: 0 };

const styles = StyleSheet.create({ area: { flex: 0, flexBasis: 'auto' } });

export interface SubSheetProps {
	/** Shown in place; normally a cell, whose `onPress` opens the screen. */
	navigationButton?: ReactElement<{ onPress?: () => void }>;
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
	// The phone's back button leads back without asking the control, which leaves `showSheet` set. Its
	// content must not stay: the next control shows its own on the same screen.
	const [wasLeft, setWasLeft] = useState(false);
	const markLeft = useEvent(() => setWasLeft(showSheet));
	useFocusEffect(markLeft);
	if (wasLeft && !showSheet) {
		setWasLeft(false);
	}
	const isShown = showSheet && !wasLeft;
	useEffect(() => {
		if (isShown) {
			setIsFullScreen(isFullScreen);
		}
	}, [isFullScreen, isShown, setIsFullScreen]);

	const onPress = () => {
		setWasLeft(false);
		navigationButton?.props.onPress?.();
	};
	return (
		<>
			{isShown && (
				<Fill>
					{/* With insets of its own: a sheet in the middle of a wide screen is clear of its edges. */}
					<SafeAreaProvider initialSafeAreaInsets={NO_INSETS} style={styles.area}>
						<SafeAreaView edges={SIDES}>{children}</SafeAreaView>
					</SafeAreaProvider>
				</Fill>
			)}
			{Children.toArray(children).length > 0 &&
				(wasLeft && navigationButton
					? cloneElement(navigationButton, { onPress })
					: navigationButton)}
		</>
	);
}
SubSheet.screenName = screenName;
SubSheet.Slot = Slot;
