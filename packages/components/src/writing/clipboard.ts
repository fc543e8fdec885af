let content: unknown;

/** What was last copied within the editor: apart from the phone's clipboard, and gone with the app. */
export const getClipboard = (): unknown => content;

export function setClipboard(value: unknown): void {
	content = value;
}
