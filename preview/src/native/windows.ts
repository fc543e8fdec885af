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

/**
 * Keeps the focus in a dialog when what had it is taken away, as with a page of a sheet: then what had it before
 * gets it, which led to that page. Until the returned function is called.
 */
export function keepFocus(dialog: Element): () => void {
	let trail: HTMLElement[] = [];
	const note = ({ target }: Event) => {
		trail = [...trail.filter((element) => element !== target), target as HTMLElement];
	};
	const observer = new MutationObserver(() => {
		if (document.activeElement !== document.body || trail.at(-1)?.isConnected !== false) return;
		trail = trail.filter((element) => element.isConnected);
		trail.at(-1)?.focus();
	});
	dialog.addEventListener('focusin', note);
	observer.observe(dialog, { childList: true, subtree: true });
	return () => {
		dialog.removeEventListener('focusin', note);
		observer.disconnect();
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
