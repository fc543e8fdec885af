import Clipboard from '@react-native-clipboard/clipboard';
import { isURL } from '@veltrane/url';

/**
 * Whether the clipboard holds a URL, or undefined where only its text can tell. Before an app reads what was
 * copied in another one, iOS asks the user. It answers this question without asking.
 */
const holdsURL = async (): Promise<boolean | undefined> =>
	(await Clipboard.hasURL?.()) || Clipboard.hasWebURL?.();

/**
 * Returns the URL on the phone's clipboard, or an empty string if the clipboard holds something else or can't
 * be read.
 */
export async function readCopiedURL(): Promise<string> {
	try {
		const text = (await holdsURL()) === false ? '' : await Clipboard.getString();
		return isURL(text) ? text : '';
	} catch {
		return '';
	}
}
