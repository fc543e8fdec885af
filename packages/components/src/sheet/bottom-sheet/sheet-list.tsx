import { useEvent } from '@veltrane/compose';
import { useContext, useRef } from 'react';
import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';

import { useCaretInView } from '../../writing/keyboard-aware-list';
import type { NativeView } from '../../writing/keyboard-aware-list';
import { BottomSheetContext } from './context';

/** The part of a sheet that scrolls. It keeps the focused text field above the keyboard. */
export function SheetList({ children }: { children: ReactNode }) {
	const { listProps, safeAreaBottomInset = 0 } = useContext(BottomSheetContext);
	const list = useRef<ScrollView>(null);
	const { container, scrollView } = useCaretInView({
		getView: () => list.current?.getNativeScrollRef() as unknown as NativeView | undefined,
		scrollTo: (y) => list.current?.scrollTo({ y }),
		// The list ends this far behind the keyboard.
		getCoveredHeight: useEvent(() => safeAreaBottomInset),
	});
	return (
		<View style={listProps?.style} {...container}>
			<ScrollView ref={list} {...listProps} {...scrollView}>
				{children}
			</ScrollView>
		</View>
	);
}
