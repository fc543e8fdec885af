/**
 * Makes a view of a page inert until the returned function is called. That function gives the focus back to
 * the element that had it in the view. Returns undefined on a phone, whose views can't be inert.
 */
export function makeInert(view: unknown): (() => void) | undefined {
	if (typeof document === 'undefined' || !(view instanceof HTMLElement)) return undefined;
	const { activeElement } = document;
	const last = view.contains(activeElement) ? activeElement : undefined;
	view.inert = true;
	return () => {
		view.inert = false;
		if (last instanceof HTMLElement && document.activeElement === document.body) last.focus();
	};
}
