let content: unknown;
let passOn = (_value: unknown): void => {};

/** What was last copied within the editor: apart from the phone's clipboard, and gone with the app. */
export const getClipboard = (): unknown => content;

export function setClipboard(value: unknown): void {
	content = value;
	passOn(value);
}

/** Has somebody hear of all that is copied, who shares it with other apps. */
export function shareClipboard(share: (value: unknown) => void): void {
	passOn = share;
}
