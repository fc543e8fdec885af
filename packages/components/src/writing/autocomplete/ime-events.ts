export interface KeyEvent {
	key?: string;
	keyCode?: number;
	isComposing?: boolean;
	nativeEvent?: { isComposing?: boolean };
	defaultPrevented?: boolean;
	preventDefault: () => void;
}

/** The code that keys have while an input method works on the text. */
const COMPOSING = 229;

/** Keeps keys from the handler that belong to an input method, such as the Enter that ends a word. */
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
