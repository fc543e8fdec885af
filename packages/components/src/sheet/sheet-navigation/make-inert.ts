/**
 * Takes a view of a page out of reach until the returned function is called, which gives back the focus to what had it
 * in there, or to what comes first. A phone's views have no such state, and nothing is returned.
 */
export function makeInert(view: unknown): (() => void) | undefined {
	if (typeof document === 'undefined' || !(view instanceof HTMLElement)) return undefined;
	const { activeElement } = document;
	const last = view.contains(activeElement) ? activeElement : view.querySelector('[tabindex="0"]');
	view.inert = true;
	return () => {
		view.inert = false;
		if (last instanceof HTMLElement && document.activeElement === document.body) last.focus();
	};
}
