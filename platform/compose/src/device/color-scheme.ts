import { isInitialColorSchemeDark, subscribePreferredColorScheme } from '@veltrane/host';
import { createContext, useContext } from 'react';
import { Appearance } from 'react-native';

import { stylePickers } from './color-scheme-style';
import type { ColorScheme, GetStylesFromColorScheme } from './color-scheme-style';
import { createFollowedValue } from './followed-value';
import { createProvider } from '../higher-order-component';

export interface ColorSchemeProps {
	preferredColorScheme: ColorScheme;
	getStylesFromColorScheme: GetStylesFromColorScheme;
}

const useDeviceScheme = createFollowedValue<ColorScheme>('light', (set) => {
	set(isInitialColorSchemeDark ? 'dark' : 'light');
	// A host may have a setting of its own beside the system's: whichever spoke last is right.
	subscribePreferredColorScheme(({ isPreferredColorSchemeDark }) =>
		set(isPreferredColorSchemeDark ? 'dark' : 'light'),
	);
	Appearance.addChangeListener(({ colorScheme }) => set(colorScheme === 'dark' ? 'dark' : 'light'));
});

/** The scheme for views that lie on a ground of their own; without one they follow the device. */
export const GroundScheme = createContext<ColorScheme | undefined>(undefined);

/** The colour scheme to draw in, "light" or "dark". */
export function usePreferredColorScheme(): ColorScheme {
	const ofDevice = useDeviceScheme();
	return useContext(GroundScheme) ?? ofDevice;
}

/** The style of the preferred scheme: `light`, or in the dark scheme `dark` laid over it. */
export const usePreferredColorSchemeStyle: GetStylesFromColorScheme = (light, dark) =>
	stylePickers[usePreferredColorScheme()](light, dark);

/** Gives the view `preferredColorScheme` and `getStylesFromColorScheme(light, dark)`. */
export const withPreferredColorScheme = createProvider((): ColorSchemeProps => {
	const preferredColorScheme = usePreferredColorScheme();
	return { preferredColorScheme, getStylesFromColorScheme: stylePickers[preferredColorScheme] };
}, 'withPreferredColorScheme');
