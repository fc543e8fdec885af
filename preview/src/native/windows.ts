/** The focused elements of the windows that are covered by dialogs, the lowest window first. */
const covered: Array<{ focused: HTMLElement | undefined }> = [];

/**
 * Opens a window for a dialog, as a phone does. The window below loses the focus, and gets it back when the
 * returned function is called.
 */
export function coverWindow(): () => void {
	const below = { focused: document.activeElement as HTMLElement | undefined };
	below.focused?.blur();
	covered.push(below);
	return () => {
		const index = covered.indexOf(below);
		covered.splice(index, 1);
		const above = covered[index];
		if (above) {
			// Another dialog was opened above this one and still has the focus. It now covers the window
			// below this one.
			above.focused = below.focused;
		} else {
			below.focused?.focus();
		}
	};
}

/**
 * Focuses or blurs an element of the editor. If a dialog covers the post, the change applies once the dialog
 * is closed.
 */
export function moveFocus(element: HTMLElement, hasFocus: boolean): void {
	const below = element.closest('[aria-modal]') ? undefined : covered[0];
	if (!below) {
		element[hasFocus ? 'focus' : 'blur']();
	} else if (hasFocus) {
		below.focused = element;
	} else if (below.focused === element) {
		below.focused = undefined;
	}
}

// Hides the focus of text fields in dialogs from react-native-web. A dialog that is about to close would
// otherwise take the focus back from one that has just been opened.
window.addEventListener(
	'focus',
	(event) => {
		if ((event.target as Partial<Element>).matches?.('[aria-modal] :is(input, textarea)')) {
			event.stopPropagation();
		}
	},
	true,
);
