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

/** Only the sides need safe-area padding here. The sheet and its screen take care of the top and the bottom. */
const SIDES = ['left', 'right'] as const;
const NO_INSETS = { top: 0, right: 0, bottom: 0, left: 0 };

const styles = StyleSheet.create({ area: { flex: 0, flexBasis: 'auto' } });

export interface SubSheetProps {
	/**
	 * The element that opens the control's screen, normally a cell with `onPress`. It is rendered where the
	 * `SubSheet` is.
	 */
	navigationButton?: ReactElement<{ onPress?: () => void }>;
	showSheet: boolean;
	isFullScreen?: boolean;
	/** The content of the control's screen, which is shown while `showSheet` is true. */
	children?: ReactNode;
}

/**
 * Gives a control on any screen of a sheet a screen of its own. The sheet needs a screen with the name
 * `SubSheet.screenName` that contains a `SubSheet.Slot`. `useSubSheet` opens that screen and leads back from
 * it.
 */
export function SubSheet({
	navigationButton,
	showSheet,
	isFullScreen = false,
	children,
}: SubSheetProps) {
	const { setIsFullScreen } = useContext(BottomSheetContext);
	// The phone's back button leaves the screen without notifying the control, so `showSheet` stays true. The
	// content must disappear nevertheless, because the next control shows its content on the same screen.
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
					{/* The content has its own safe-area insets, because a sheet in the middle of a wide
					   screen doesn't touch the edges. */}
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
