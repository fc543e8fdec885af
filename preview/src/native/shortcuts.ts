/** A letter with a command key types nothing: it is meant for the page around the text. */
export const isShortcut = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean =>
	(ctrlKey || metaKey || altKey) && /^\S$/.test(key);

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
