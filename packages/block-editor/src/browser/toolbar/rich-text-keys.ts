import { useEvent } from '@veltrane/compose';
import { isKeyboardEvent } from '@veltrane/keycodes';
import { useEffect } from 'react';

/** Whether a text has the focus. It may have got the focus from the key press, whose target is the page then. */
const isInText = (): boolean =>
	document.activeElement instanceof HTMLElement && document.activeElement.isContentEditable;

/**
 * Calls `answer` for an event in any text of the page, and prevents the default if it returns true. It is
 * called before the text's own listeners, as these stop the propagation of some events.
 */
function useTextEvent<Name extends 'keydown' | 'beforeinput'>(
	name: Name,
	answer: (event: DocumentEventMap[Name]) => boolean,
): void {
	const listener = useEvent((event: DocumentEventMap[Name]) => {
		if (isInText() && answer(event)) {
			event.preventDefault();
		}
	});
	useEffect(() => {
		document.addEventListener(name, listener, { capture: true });
		return () => document.removeEventListener(name, listener, { capture: true });
	}, [name, listener]);
}

interface RichTextShortcutProps {
	type: keyof typeof isKeyboardEvent;
	character: string;
	onUse: () => void;
}

/**
 * Calls `onUse` when the user presses a shortcut in a text. The component reacts to all texts of the page, so
 * it must only be rendered for the selected text.
 */
export function RichTextShortcut({ type, character, onUse }: RichTextShortcutProps): null {
	useTextEvent('keydown', (event) => {
		const isPressed = isKeyboardEvent[type](event, character);
		if (isPressed) onUse();
		return isPressed;
	});
	return null;
}

/** Calls `onInput` when the user chooses a text command in the browser's own menu, such as "formatBold". */
export function RichTextInputEvent({
	inputType,
	onInput,
}: {
	inputType: string;
	onInput: () => void;
}): null {
	useTextEvent('beforeinput', (event) => {
		const isChosen = event.inputType === inputType;
		if (isChosen) onInput();
		return isChosen;
	});
	return null;
}
