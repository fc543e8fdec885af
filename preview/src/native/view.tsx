import type { KeyboardEvent } from 'react';
import { View as WebView, type ViewProps } from 'react-native-web';

import { withPlaces } from './places';

const actionsByKey = new Map([
	['ArrowUp', 'increment'],
	['ArrowDown', 'decrement'],
	['Enter', 'activate'],
]);

type Actions = Pick<ViewProps, 'accessibilityActions' | 'onAccessibilityAction'>;

/** What a screen reader's gestures do to a view, keys do here. */
export function View({ accessibilityActions, onAccessibilityAction, ...given }: ViewProps) {
	const props = {
		...given,
		...(given.onLayout && { onLayout: withPlaces(given.onLayout) }),
		// A page has no such role, and what has no role there may have no name.
		...((given.accessibilityRole as string) === 'imagebutton' && { role: 'group' as const }),
		// A phone's screen reader taps what is inside; here only a view that hears clicks is a button.
		...(given.accessibilityRole === 'button' &&
			!('onClick' in given) &&
			!accessibilityActions && { role: 'group' as const }),
	};
	return accessibilityActions ? (
		<WebView {...props} {...getKeyProps({ accessibilityActions, onAccessibilityAction })} />
	) : (
		<WebView {...props} />
	);
}

const getKeyProps = ({ accessibilityActions, onAccessibilityAction }: Actions) => ({
	tabIndex: 0 as const,
	onKeyDown(event: KeyboardEvent) {
		const actionName = actionsByKey.get(event.key);
		const isOffered = accessibilityActions?.some(({ name }) => name === actionName);
		if (actionName && isOffered && event.target === event.currentTarget) {
			event.preventDefault();
			onAccessibilityAction?.({ nativeEvent: { actionName } } as never);
		}
	},
});
