/** What has the focus in the windows that lie under dialogs, the lowest first. */
const covered: Array<{ focused: HTMLElement | undefined }> = [];

/**
 * Begins a dialog, which a phone shows in a window of its own: the one below keeps its focus and has
 * it again when the returned function ends the dialog.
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
			// A later dialog has the focus, and now covers what this one did.
			above.focused = below.focused;
		} else {
			below.focused?.focus();
		}
	};
}

/** Moves the focus as the editor asks for it, in the post's window also while a dialog covers that. */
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

// A dialog that is about to close would fetch the focus back from one that has just opened.
window.addEventListener(
	'focus',
	(event) => {
		if ((event.target as Partial<Element>).matches?.('[aria-modal] :is(input, textarea)')) {
			event.stopPropagation();
		}
	},
	true,
);
