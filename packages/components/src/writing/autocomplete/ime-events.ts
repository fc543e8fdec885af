export interface KeyEvent {
	key?: string;
	keyCode?: number;
	isComposing?: boolean;
	nativeEvent?: { isComposing?: boolean };
	defaultPrevented?: boolean;
	preventDefault: () => void;
}

/** The key code of all keys that an input method is processing. */
const COMPOSING = 229;

/** Wraps a key handler, so that it ignores the keys of an input method, such as the Enter that ends a word. */
export const withIgnoreIMEEvents =
	<Event extends Pick<KeyEvent, 'keyCode' | 'isComposing' | 'nativeEvent'>>(
		handler: (event: Event) => void,
	) =>
	(event: Event): void => {
		const { isComposing } = event.nativeEvent ?? event;
		if (!isComposing && event.keyCode !== COMPOSING) {
			handler(event);
		}
	};
