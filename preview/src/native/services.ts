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

/** Presses the phone's back button and answers whether the editor took it. */
export function pressBack(): boolean {
	return [...backListeners].reverse().some((listener) => listener());
}

const announcements = element('div', { className: 'phone-announcements', ariaLive: 'polite' });
/** What is only heard isn't found in the page a second time. */
const announced = announcements.attachShadow({ mode: 'closed' });

/** Has texts run from right to left, as a phone does in such a language. */
export function setDirection(dir: 'ltr' | 'rtl'): void {
	const isRTL = dir === 'rtl';
	document.documentElement.dir = dir;
	Object.assign(I18nManager, {
		isRTL,
		getConstants: () => ({ isRTL, doLeftAndRightSwapInRTL: true }),
	});
}

// Lists draw the rows beyond their first in turns of so many milliseconds. Without a number they would wait
// until the browser has nothing else to do, which a busy one never tells.
InteractionManager.setDeadline(50);

// Packages of the registry hold the same objects, so what is missing is put into them.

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
