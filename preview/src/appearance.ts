type Scheme = 'light' | 'dark';
type Listener = (preferences: { colorScheme: Scheme }) => void;

const systemPrefersDark = matchMedia('(prefers-color-scheme: dark)');
const listeners = new Set<Listener>();

let chosen: Scheme | undefined;

const tell = () => {
	const preferences = { colorScheme: Appearance.getColorScheme() };
	document.documentElement.style.colorScheme = preferences.colorScheme;
	for (const listener of [...listeners]) listener(preferences);
};
systemPrefersDark.addEventListener('change', tell);

/** The phone's colour scheme: the browser's, until the preview chooses one. */
export const Appearance = {
	getColorScheme: (): Scheme => chosen ?? (systemPrefersDark.matches ? 'dark' : 'light'),

	setColorScheme(scheme: Scheme | 'unspecified' | null | undefined) {
		chosen = scheme === 'light' || scheme === 'dark' ? scheme : undefined;
		tell();
	},

	addChangeListener(listener: Listener) {
		// A function of its own for each call, so that `remove` ends this subscription only.
		const own: Listener = (preferences) => listener(preferences);
		listeners.add(own);
		return { remove: () => void listeners.delete(own) };
	},
};
