/** The clipboard that all apps share, on platforms where the editor can write to it. */
interface SharedClipboard {
	write(value: unknown): void;
	/** Returns the markup within pasted HTML, if the editor has written it. */
	readOwn(html: string): string | undefined;
}

let content: unknown;
let shared: SharedClipboard | undefined;

/**
 * Returns the content that was last copied within the editor. It is separate from the phone's clipboard, and
 * lost when the app ends.
 */
export const getClipboard = (): unknown => content;

export function setClipboard(value: unknown): void {
	content = value;
	shared?.write(value);
}

export function shareClipboard(clipboard: SharedClipboard): void {
	shared = clipboard;
}

/**
 * Returns the markup within pasted HTML, if the editor itself has put it on the clipboard. Only such markup
 * can be trusted.
 */
export const readOwnMarkup = (html: string): string | undefined => shared?.readOwn(html);
