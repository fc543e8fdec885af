import { useRef } from 'react';
import { Dimensions, I18nManager, Platform } from 'react-native';
import type { LayoutChangeEvent, ScrollView, ScrollViewProps } from 'react-native';

/** Keeps the custom entry, the last of a row of colours, in sight while it is the chosen one. */
export function useRowScroll(isCustomSelected: boolean) {
	const view = useRef<ScrollView>(null);
	const measured = useRef({ row: 0, offset: 0, customEntry: 0 });

	const scrollToEnd = () => {
		// Where texts run leftwards, Android counts from the end and goes to the start.
		if (Platform.OS === 'android' && I18nManager.isRTL) {
			view.current?.scrollTo({ x: 0 });
		} else {
			view.current?.scrollToEnd();
		}
	};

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
					// When the screen has come to rest.
					setTimeout(scrollToEnd, 200);
				}
			},
		} satisfies ScrollViewProps & { ref: typeof view },
		measureCustomEntry({ nativeEvent }: LayoutChangeEvent) {
			measured.current.customEntry = nativeEvent.layout.width;
		},
		/** To be called before the entry goes: on Android the row would jump by its width. */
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
