import type { KeyboardEvent } from 'react';
import { View as WebView, type ViewProps } from 'react-native-web';

import { withPlaces } from './places';

const actionsByKey = new Map([
	['ArrowUp', 'increment'],
	['ArrowDown', 'decrement'],
	['Enter', 'activate'],
]);

type Actions = Pick<ViewProps, 'accessibilityActions' | 'onAccessibilityAction'>;

/**
 * A view whose accessibility actions are triggered by keys, instead of the gestures of a phone's screen
 * reader.
 */
export function View({ accessibilityActions, onAccessibilityAction, ...given }: ViewProps) {
	const props = {
		...given,
		...(given.onLayout && { onLayout: withPlaces(given.onLayout) }),
		// An image button becomes a group: web pages have no role `imagebutton`, and an element without a
		// valid role may not have a label.
		...((given.accessibilityRole as string) === 'imagebutton' && { role: 'group' as const }),
		// A button that doesn't handle clicks itself becomes a group. On a phone, the screen reader taps the
		// content of such a button, but on a page only a view that handles clicks may have the role of a
		// button.
		...(given.accessibilityRole === 'button' &&
			!('onClick' in given) &&
			!accessibilityActions && { role: 'group' as const }),
	};
	return onAccessibilityAction ? (
		<WebView {...props} {...getKeyProps({ accessibilityActions, onAccessibilityAction })} />
	) : (
		<WebView {...props} />
	);
}

const getKeyProps = ({ accessibilityActions, onAccessibilityAction }: Actions) => ({
	tabIndex: 0 as const,
	onKeyDown(event: KeyboardEvent) {
		const actionName = actionsByKey.get(event.key);
		// On iOS, an adjustable view lists no actions, as the phone has all of them for it.
		const isOffered = accessibilityActions?.some(({ name }) => name === actionName) ?? true;
		if (actionName && isOffered && event.target === event.currentTarget) {
			event.preventDefault();
			onAccessibilityAction?.({ nativeEvent: { actionName } } as never);
		}
	},
});
