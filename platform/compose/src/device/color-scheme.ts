import { isInitialColorSchemeDark, subscribePreferredColorScheme } from '@veltrane/host';
import { type ReactNode, createContext, createElement, useContext } from 'react';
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

const SchemeAround = createContext<ColorScheme | undefined>(undefined);

interface GroundSchemeProps {
	value: ColorScheme | undefined;
	children?: ReactNode;
}

/**
 * The scheme for views that lie on a ground of their own; without a value they follow the device. An app has one
 * around everything, which spares its hundreds of views to follow the device each by itself.
 */
export function GroundScheme({ value, children }: GroundSchemeProps): ReactNode {
	const ofDevice = useDeviceScheme();
	return createElement(SchemeAround, { value: value ?? ofDevice }, children);
}

/** The colour scheme to draw in, "light" or "dark". */
export function usePreferredColorScheme(): ColorScheme {
	// oxlint-disable-next-line react/rules-of-hooks -- a view always has a ground around it, or never
	return useContext(SchemeAround) ?? useDeviceScheme();
}

/** The style of the preferred scheme: `light`, or in the dark scheme `dark` laid over it. */
export const usePreferredColorSchemeStyle: GetStylesFromColorScheme = (light, dark) =>
	stylePickers[usePreferredColorScheme()](light, dark);

/** Gives the view `preferredColorScheme` and `getStylesFromColorScheme(light, dark)`. */
export const withPreferredColorScheme = createProvider((): ColorSchemeProps => {
	const preferredColorScheme = usePreferredColorScheme();
	return { preferredColorScheme, getStylesFromColorScheme: stylePickers[preferredColorScheme] };
}, 'withPreferredColorScheme');
