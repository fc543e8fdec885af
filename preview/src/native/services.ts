import Clipboard from '@react-native-clipboard/clipboard';
import {
	AccessibilityInfo,
	Alert,
	BackHandler,
	I18nManager,
	InteractionManager,
	type AlertButton,
} from 'react-native-web';

import { choose, element } from './dialog';

type BackListener = () => boolean | null | undefined;
let backListeners: readonly BackListener[] = [];

/** Presses the phone's back button. Returns whether the editor handled it. */
export function pressBack(): boolean {
	return [...backListeners].reverse().some((listener) => listener());
}

const announcements = element('div', { className: 'phone-announcements', ariaLive: 'polite' });
/**
 * The announcements are in a closed shadow root, so that tests and searches don't find their text in the
 * page.
 */
const announced = announcements.attachShadow({ mode: 'closed' });

// Views have the direction of the page around them.
Object.defineProperty(I18nManager, 'isRTL', { get: () => document.dir === 'rtl' });
Object.assign(I18nManager, {
	getConstants: () => ({ isRTL: document.dir === 'rtl', doLeftAndRightSwapInRTL: true }),
});

// Lists render their later rows in steps of this many milliseconds. Without a deadline they would wait until
// the browser is idle, which a busy browser never reports.
InteractionManager.setDeadline(50);

// The missing methods are added to react-native-web's own objects, because third-party packages use the same
// objects.

Object.assign(BackHandler, {
	addEventListener(_: string, listener: BackListener) {
		const own: BackListener = () => listener();
		backListeners = [...backListeners, own];
		return {
			remove() {
				backListeners = backListeners.filter((other) => other !== own);
			},
		};
	},
});

Object.assign(Alert, {
	async alert(title: string, message = '', buttons: AlertButton[] = [{ text: 'OK' }]) {
		const choices = buttons.map((button) => ({
			label: button.text ?? 'OK',
			value: button,
			isDestructive: button.style === 'destructive',
		}));
		(await choose(title, message, choices))?.onPress?.();
	},
});

Object.assign(AccessibilityInfo, {
	isScreenReaderEnabled: () => Promise.resolve(false),
	announceForAccessibility(text: string) {
		document.body.append(announcements);
		announced.textContent = text;
	},
});

const { getString } = Clipboard;
Object.assign(Clipboard, {
	async getString() {
		// Without a permission, a browser asks the user, and lets nothing be typed before the answer. Safari and
		// Firefox ask at each reading anew, and have no such permission: there, `query` fails.
		const name = 'clipboard-read' as PermissionName;
		const { state } = await navigator.permissions.query({ name });
		return state === 'granted' ? getString() : '';
	},
});
