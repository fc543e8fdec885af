/**
 * Creates an event like those of the browser. Its constructor alone isn't enough: in Firefox, it ignores the
 * `clipboardData` that it is given.
 */
export function createClipboardEvent(type: string, clipboardData: DataTransfer): ClipboardEvent {
	const event = new ClipboardEvent(type, { bubbles: true, cancelable: true });
	return Object.defineProperty(event, 'clipboardData', { value: clipboardData });
}

/** Pastes into the focused field, as its keyboard or its menu would. */
export function paste(pasted: { text?: string; html?: string; file?: File }): void {
	const clipboardData = new DataTransfer();
	clipboardData.setData('text/plain', pasted.text ?? '');
	clipboardData.setData('text/html', pasted.html ?? '');
	if (pasted.file) clipboardData.items.add(pasted.file);
	document.activeElement!.dispatchEvent(createClipboardEvent('paste', clipboardData));
}
