import { Linking } from 'react-native';

const HARMLESS = /^(https?|mailto|tel):/i;

/**
 * Opens an address outside the editor. Only web pages, e-mail addresses and phone numbers are opened, because
 * other addresses can start anything in any app.
 */
export function openAddress(
	address: string,
	/**
	 * Called if the phone can't open the address. The default does nothing, and leaves any message to the
	 * phone.
	 */
	onFailure = () => {},
): void {
	if (HARMLESS.test(address)) {
		Linking.openURL(address).catch(onFailure);
	}
}
