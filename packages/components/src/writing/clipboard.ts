/** The clipboard of all apps, where the editor can write there. */
interface SharedClipboard {
	write(value: unknown): void;
	/** The markup in what was pasted, if the editor has written it. */
	readOwn(html: string): string | undefined;
}

let content: unknown;
let shared: SharedClipboard | undefined;

/** What was last copied within the editor: apart from the phone's clipboard, and gone with the app. */
export const getClipboard = (): unknown => content;

export function setClipboard(value: unknown): void {
	content = value;
	shared?.write(value);
}

export function shareClipboard(clipboard: SharedClipboard): void {
	shared = clipboard;
}

/** What was pasted, if it is markup that the editor itself has put there: no stranger wrote it. */
export const readOwnMarkup = (html: string): string | undefined => shared?.readOwn(html);
