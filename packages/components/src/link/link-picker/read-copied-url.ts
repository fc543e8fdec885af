import Clipboard from '@react-native-clipboard/clipboard';
import { isURL } from '@veltrane/url';

/**
 * Returns the URL on the phone's clipboard, or an empty string if the clipboard holds something else or can't
 * be read.
 */
export const readCopiedURL = (): Promise<string> =>
	Clipboard.getString().then(
		(text) => (isURL(text) ? text : ''),
		() => '',
	);
