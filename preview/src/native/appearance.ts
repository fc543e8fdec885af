import { Appearance, type ColorSchemeName } from 'react-native-web';

type Listener = (preferences: { colorScheme: 'light' | 'dark' }) => void;

const systemPrefersDark = matchMedia('(prefers-color-scheme: dark)');
const listeners = new Set<Listener>();

let chosen: 'light' | 'dark' | undefined;

const getColorScheme = () => chosen ?? (systemPrefersDark.matches ? 'dark' : 'light');

function tell() {
	const colorScheme = getColorScheme();
	document.documentElement.style.colorScheme = colorScheme;
	for (const listener of [...listeners]) listener({ colorScheme });
}
systemPrefersDark.addEventListener('change', tell);

/** The phone's colour scheme is the browser's, until the preview chooses one. */
Object.assign(Appearance, {
	getColorScheme,

	setColorScheme(scheme: ColorSchemeName | 'unspecified') {
		chosen = scheme === 'light' || scheme === 'dark' ? scheme : undefined;
		tell();
	},

	addChangeListener(listener: Listener) {
		// A function of its own for each call, so that `remove` ends this subscription only.
		const own: Listener = (preferences) => listener(preferences);
		listeners.add(own);
		return { remove: () => void listeners.delete(own) };
	},
});
