import { vi } from 'vitest';

/** Pastes into the focused field, as its keyboard or its menu would. */
export function paste(
	pasted: { text?: string; html?: string; file?: File },
	field: EventTarget = document.activeElement!,
): void {
	const clipboardData = new DataTransfer();
	clipboardData.setData('text/plain', pasted.text ?? '');
	clipboardData.setData('text/html', pasted.html ?? '');
	if (pasted.file) clipboardData.items.add(pasted.file);
	const event = new ClipboardEvent('paste', { bubbles: true, cancelable: true });
	// Firefox ignores the `clipboardData` that the constructor is given.
	Object.defineProperty(event, 'clipboardData', { value: clipboardData });
	field.dispatchEvent(event);
}

/**
 * Replaces the clipboard of the system, which belongs to all tests that run at the same time. Returns what was copied last
 * in this page, which a test may also set.
 */
export function replaceClipboard(): { text: string; html: string } {
	const clipboard = { text: '', html: '' };
	const { setData } = DataTransfer.prototype;
	const keep = function (this: DataTransfer, type: string, content: string) {
		clipboard[type === 'text/html' ? 'html' : 'text'] = content;
		setData.call(this, type, content);
	};
	vi.spyOn(DataTransfer.prototype, 'setData').mockImplementation(keep);
	const give = (event: ClipboardEvent) => {
		if (!event.isTrusted) return;
		event.preventDefault();
		event.stopImmediatePropagation();
		paste(clipboard, event.target!);
	};
	addEventListener('paste', give, true);
	return clipboard;
}
