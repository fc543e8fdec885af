import { useEvent } from '@veltrane/compose';
import { isKeyboardEvent } from '@veltrane/keycodes';
import { useEffect } from 'react';

const isInText = ({ target }: Event): boolean =>
	target instanceof HTMLElement && target.isContentEditable;

/** Listens to the texts of the page before they hear of an event themselves: they keep some to themselves. */
function useTextEvent<Name extends 'keydown' | 'beforeinput'>(
	name: Name,
	answer: (event: DocumentEventMap[Name]) => boolean,
): void {
	const listener = useEvent((event: DocumentEventMap[Name]) => {
		if (isInText(event) && answer(event)) {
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

/** Answers a shortcut that is pressed in a text. Stands beside the text that is selected. */
export function RichTextShortcut({ type, character, onUse }: RichTextShortcutProps): null {
	useTextEvent('keydown', (event) => {
		const isPressed = isKeyboardEvent[type](event, character);
		if (isPressed) onUse();
		return isPressed;
	});
	return null;
}

/** Answers what is chosen in the browser's own menu for texts, such as "formatBold". */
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
