import { isShortcut } from '@veltrane/rich-text/marquet/browser';

/**
 * Repeats a shortcut as an event of the document, because the field in which it was pressed stops its key
 * events. Shortcuts in a dialog aren't repeated.
 */
export function passOnShortcut(event: KeyboardEvent): void {
	if (!isShortcut(event) || (event.target as Element).closest('[role=dialog]')) return;
	const passed = new KeyboardEvent(event.type, event);
	document.dispatchEvent(passed);
	if (passed.defaultPrevented) event.preventDefault();
}
