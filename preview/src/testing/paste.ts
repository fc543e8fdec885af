/** Pastes into the focused field, as its keyboard or its menu would. */
export function paste(
	pasted: { text?: string; html?: string; file?: File },
	field: EventTarget = document.activeElement!,
): void {
	const clipboardData = new DataTransfer();
	clipboardData.setData('text/plain', pasted.text ?? '');
	clipboardData.setData('text/html', pasted.html ?? '');
	if (pasted.file) clipboardData.items.add(pasted.file);
	field.dispatchEvent(
		new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }),
	);
}
