import { Appearance } from 'react-native-web';

type Scheme = 'light' | 'dark';
type Listener = (preferences: { colorScheme: Scheme }) => void;

const systemPrefersDark = matchMedia('(prefers-color-scheme: dark)');
const listeners = new Set<Listener>();

let chosen: Scheme | undefined;

const getColorScheme = (): Scheme => chosen ?? (systemPrefersDark.matches ? 'dark' : 'light');

function tell() {
	const colorScheme = getColorScheme();
	document.documentElement.style.colorScheme = colorScheme;
	for (const listener of [...listeners]) listener({ colorScheme });
}
systemPrefersDark.addEventListener('change', tell);

/**
 * Sets the phone's colour scheme, or follows the browser's if `scheme` is undefined. Returns the resulting
 * scheme.
 */
export function setColorScheme(scheme: Scheme | undefined): Scheme {
	chosen = scheme;
	tell();
	return getColorScheme();
}

Object.assign(Appearance, {
	getColorScheme,
	setColorScheme: (scheme: string) =>
		void setColorScheme(scheme === 'light' || scheme === 'dark' ? scheme : undefined),

	addChangeListener(listener: Listener) {
		// Each call gets its own function, so that `remove` ends only this subscription even if the same
		// listener was added twice.
		const own: Listener = (preferences) => listener(preferences);
		listeners.add(own);
		return { remove: () => void listeners.delete(own) };
	},
});
