import { isForInputMethod } from '@veltrane/keycodes';

export interface KeyEvent {
	key?: string;
	keyCode?: number;
	isComposing?: boolean;
	nativeEvent?: { isComposing?: boolean };
	defaultPrevented?: boolean;
	preventDefault: () => void;
}

/** Wraps a key handler, so that it ignores the keys of an input method, such as the Enter that ends a word. */
export const withIgnoreIMEEvents =
	<Event extends Pick<KeyEvent, 'keyCode' | 'isComposing' | 'nativeEvent'>>(
		handler: (event: Event) => void,
	) =>
	(event: Event): void => {
		const { isComposing } = event.nativeEvent ?? event;
		if (!isForInputMethod({ isComposing, keyCode: event.keyCode })) {
			handler(event);
		}
	};
