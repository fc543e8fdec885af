import { useContext, useEffect, useMemo, useRef } from 'react';
import type { ReactNode } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

import { BottomSheetContext, BottomSheetProvider } from './context';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

const AT_TOP = { nativeEvent: { contentOffset: { x: 0, y: 0 } } } as ScrollEvent;

interface SheetPageProps {
	isShown: boolean;
	children?: ReactNode;
}

/**
 * One of several pages of a sheet, each with a list of its own. The page reports its scroll position to the
 * sheet while it is visible: the sheet can only be dragged down when its list is at the top.
 */
export function SheetPage({ isShown, children }: SheetPageProps) {
	const sheet = useContext(BottomSheetContext);
	const lastScroll = useRef(AT_TOP);
	const { listProps } = sheet;
	const tellSheet = listProps?.onScroll;
	useEffect(() => {
		if (isShown) {
			tellSheet?.(lastScroll.current);
		}
		// oxlint-disable-next-line react/exhaustive-deps -- only when another page comes into view
	}, [isShown]);
	const context = useMemo(
		() => ({
			...sheet,
			listProps: listProps && {
				...listProps,
				onScroll(event: ScrollEvent) {
					// React Native empties an event as soon as it has been handled.
					lastScroll.current = { nativeEvent: event.nativeEvent } as ScrollEvent;
					if (isShown) {
						listProps.onScroll?.(event);
					}
				},
			},
		}),
		[sheet, listProps, isShown],
	);
	return <BottomSheetProvider value={context}>{children}</BottomSheetProvider>;
}
