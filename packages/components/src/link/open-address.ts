import { Linking } from 'react-native';

const HARMLESS = /^(https?|mailto|tel):/i;

/**
 * Has the phone open an address outside the editor. Pages, e-mail and calls only: any other address can
 * start something in any app.
 */
export function openAddress(
	address: string,
	/** Without it, what the phone says itself has to do. */
	onFailure = () => {},
): void {
	if (HARMLESS.test(address)) {
		Linking.openURL(address).catch(onFailure);
	}
}
