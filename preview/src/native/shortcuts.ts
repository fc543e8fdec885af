import { isShortcut } from '@veltrane/rich-text/marquet/browser';

/**
 * Tells the page of a shortcut that was pressed in a field which keeps all its keys to itself; not of one
 * that was pressed in a window over the page.
 */
export function passOnShortcut(event: KeyboardEvent): void {
	if (!isShortcut(event) || (event.target as Element).closest('[aria-modal]')) return;
	const passed = new KeyboardEvent(event.type, event);
	document.dispatchEvent(passed);
	if (passed.defaultPrevented) event.preventDefault();
}
