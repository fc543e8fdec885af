import { BottomSheetContext, BottomSheetProvider } from '@veltrane/components';
import { useReducedMotion } from '@veltrane/compose';
import { __, perLocale } from '@veltrane/i18n';
import { type ReactNode, useContext, useEffect, useMemo, useRef } from 'react';
import { I18nManager, type NativeScrollEvent, type NativeSyntheticEvent, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { BlocksTab, type ListProps, SyncedPatternsTab } from './lists';

export const getTabs = perLocale(() => [
	{ name: 'blocks', title: __('Blocks'), List: BlocksTab },
	{ name: 'reusable', title: __('Synced patterns'), List: SyncedPatternsTab },
]);

interface InserterTabsProps extends ListProps {
	tabs: ReturnType<typeof getTabs>;
	tabIndex: number;
}

/** The menu's lists side by side. One of them is visible at a time. */
export function InserterTabs({ tabs, tabIndex, ...listProps }: InserterTabsProps): ReactNode {
	const place = (tabIndex * (I18nManager.isRTL ? 100 : -100)) / tabs.length;
	const shift = {
		transform: [{ translateX: `${place}%` as const }],
		transitionDuration: useReducedMotion() ? 0 : 250,
	};
	return (
		<View style={styles.wrapper}>
			<Animated.View style={[styles.container, { width: `${tabs.length * 100}%` }, shift]}>
				{tabs.map(({ name, List }, index) => (
					<Tab key={name} isShown={index === tabIndex}>
						<List {...listProps} />
					</Tab>
				))}
			</Animated.View>
		</View>
	);
}

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

const AT_TOP = { nativeEvent: { contentOffset: { x: 0, y: 0 } } } as ScrollEvent;

/**
 * Reports the scroll position to the sheet while this tab is visible: the sheet can only be dragged down when
 * its list is at the top.
 */
function Tab({ isShown, children }: { isShown: boolean; children: ReactNode }): ReactNode {
	const sheet = useContext(BottomSheetContext);
	const lastScroll = useRef(AT_TOP);
	const { listProps } = sheet;
	const tellSheet = listProps?.onScroll;
	useEffect(() => {
		if (isShown) {
			tellSheet?.(lastScroll.current);
		}
		// oxlint-disable-next-line react/exhaustive-deps -- only when another list comes into view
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
	return (
		<View
			style={styles.tab}
			aria-hidden={!isShown}
			importantForAccessibility={isShown ? 'auto' : 'no-hide-descendants'}
		>
			<BottomSheetProvider value={context}>{children}</BottomSheetProvider>
		</View>
	);
}

const styles = {
	wrapper: { flexGrow: 1, flexShrink: 1, overflow: 'hidden' },
	container: { flexGrow: 1, flexShrink: 1, flexDirection: 'row', transitionProperty: 'transform' },
	tab: { flex: 1 },
} as const;
