import Clipboard from '@react-native-clipboard/clipboard';
import { isURL } from '@veltrane/url';

/** The URL that the phone's clipboard holds; empty when it holds something else or can't be read. */
export const readCopiedURL = (): Promise<string> =>
	Clipboard.getString().then(
		(text) => (isURL(text) ? text : ''),
		() => '',
	);
