import { I18nManager } from 'react-native';
import type { ScrollView } from 'react-native';

/**
 * Scrolls a horizontal view to the start or the end of its content. Phones count its positions from the left also
 * where lines begin at the right, and take the right for the end. iOS then moves content that is narrower than the
 * view, so the content needs `flexGrow`.
 */
export function scrollRow(row: ScrollView | null, to: 'start' | 'end', animated = true): void {
	const isToTheRight = (to === 'end') !== I18nManager.isRTL;
	if (isToTheRight) row?.scrollToEnd({ animated });
	else row?.scrollTo({ x: 0, animated });
}
