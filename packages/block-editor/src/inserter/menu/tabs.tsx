import { SheetPage } from '@veltrane/components';
import { useReducedMotion } from '@veltrane/compose';
import { __, perLocale } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { I18nManager, View } from 'react-native';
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

function Tab({ isShown, children }: { isShown: boolean; children: ReactNode }): ReactNode {
	return (
		<View
			style={styles.tab}
			aria-hidden={!isShown}
			importantForAccessibility={isShown ? 'auto' : 'no-hide-descendants'}
		>
			<SheetPage isShown={isShown}>{children}</SheetPage>
		</View>
	);
}

const styles = {
	wrapper: { flexGrow: 1, flexShrink: 1, overflow: 'hidden' },
	container: { flexGrow: 1, flexShrink: 1, flexDirection: 'row', transitionProperty: 'transform' },
	tab: { flex: 1 },
} as const;
