import { isInitialColorSchemeDark, subscribePreferredColorScheme } from '@veltrane/host';
import { Appearance } from 'react-native';

import { stylePickers } from './color-scheme-style';
import type { ColorScheme, GetStylesFromColorScheme } from './color-scheme-style';
import { createFollowedValue } from './followed-value';
import { createProvider } from './higher-order-component';
import { readHostValue } from './host-value';

export interface ColorSchemeProps {
	preferredColorScheme: ColorScheme;
	getStylesFromColorScheme: GetStylesFromColorScheme;
}

/** The colour scheme to draw in, "light" or "dark". */
export const usePreferredColorScheme = createFollowedValue<ColorScheme>('light', (set) => {
	set(toColorScheme(isInitialColorSchemeDark ?? Appearance.getColorScheme()));
	// A host may have a setting of its own beside the system's: whichever spoke last is right.
	subscribePreferredColorScheme((payload: unknown) => set(toColorScheme(readHostValue(payload))));
	Appearance.addChangeListener(({ colorScheme }) => set(toColorScheme(colorScheme)));
});

function toColorScheme(value: unknown): ColorScheme {
	return value === 'dark' || value === true ? 'dark' : 'light';
}

/** The style of the preferred scheme: `light`, or in the dark scheme `dark` laid over it. */
export const usePreferredColorSchemeStyle: GetStylesFromColorScheme = (light, dark) =>
	stylePickers[usePreferredColorScheme()](light, dark);

/** Gives the view `preferredColorScheme` and `getStylesFromColorScheme(light, dark)`. */
export const withPreferredColorScheme = createProvider((): ColorSchemeProps => {
	const preferredColorScheme = usePreferredColorScheme();
	return { preferredColorScheme, getStylesFromColorScheme: stylePickers[preferredColorScheme] };
}, 'withPreferredColorScheme');
