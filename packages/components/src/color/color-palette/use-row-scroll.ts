import { useRef } from 'react';
import { Dimensions, Platform } from 'react-native';
import type { LayoutChangeEvent, ScrollView, ScrollViewProps } from 'react-native';

import { scrollRow } from '../../basics/scroll-row';

/** Keeps the custom entry, the last one in a row of colours, visible while it is selected. */
export function useRowScroll(isCustomSelected: boolean) {
	const view = useRef<ScrollView>(null);
	const measured = useRef({ row: 0, offset: 0, customEntry: 0 });

	return {
		props: {
			ref: view,
			scrollEventThrottle: 16,
			onScroll({ nativeEvent }) {
				measured.current.offset = nativeEvent.contentOffset.x;
			},
			onContentSizeChange(width) {
				measured.current.row = width;
				if (isCustomSelected) {
					// Waits until the screen has stopped moving.
					setTimeout(() => scrollRow(view.current, 'end'), 200);
				}
			},
		} satisfies ScrollViewProps & { ref: typeof view },
		measureCustomEntry({ nativeEvent }: LayoutChangeEvent) {
			measured.current.customEntry = nativeEvent.layout.width;
		},
		/**
		 * On Android, scrolls the row back by the width of the custom entry if the row would otherwise jump
		 * when the entry is removed. Must be called before the removal.
		 */
		makeUpForCustomEntry() {
			const { row, offset, customEntry } = measured.current;
			if (
				Platform.OS === 'android' &&
				row - offset - customEntry < Dimensions.get('window').width
			) {
				view.current?.scrollTo({ x: offset - customEntry });
			}
		},
	};
}
