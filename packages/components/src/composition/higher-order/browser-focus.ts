import { useRefEffect } from '@veltrane/compose';

const TABBABLE =
	'a[href], button, input, select, textarea, iframe, summary, [contenteditable], [tabindex]';

const isTabbable = (element: HTMLElement) =>
	element.tabIndex >= 0 && !element.matches(':disabled') && element.getClientRects().length > 0;

/** Keeps the Tab key inside the element: after the last control, Tab moves to the first one. */
export function useConstrainedTabbing() {
	return useRefEffect((container: HTMLElement) => {
		const onKeyDown = (event: KeyboardEvent) => {
			if (event.key !== 'Tab') {
				return;
			}
			const stops = [...container.querySelectorAll<HTMLElement>(TABBABLE)].filter(isTabbable);
			const [edge, next] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]];
			if (!next || document.activeElement === edge || document.activeElement === container) {
				event.preventDefault();
				next?.focus();
			}
		};
		container.addEventListener('keydown', onKeyDown);
		return () => container.removeEventListener('keydown', onKeyDown);
	}, []);
}

/**
 * Gives the focus back to the element that had it before, if the container has the focus when it is removed.
 * Calls `onFocusReturn` instead where that is given.
 */
export function useFocusReturn(onFocusReturn?: () => void) {
	return useRefEffect((container: HTMLElement) => {
		const former = document.activeElement;
		let hasFocus = false;
		const onFocusIn = ({ target }: FocusEvent) => {
			hasFocus = container.contains(target as Node);
		};
		document.addEventListener('focusin', onFocusIn);
		return () => {
			document.removeEventListener('focusin', onFocusIn);
			if (!hasFocus) {
				return;
			}
			if (onFocusReturn) {
				onFocusReturn();
			} else if (former instanceof HTMLElement) {
				former.focus();
			}
		};
	}, []);
}
