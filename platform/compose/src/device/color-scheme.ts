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
	// Some hosts have a setting of their own for the colour scheme, besides the system's. The editor follows
	// the one that changed last.
	subscribePreferredColorScheme(({ isPreferredColorSchemeDark }) =>
		set(isPreferredColorSchemeDark ? 'dark' : 'light'),
	);
	Appearance.addChangeListener(({ colorScheme }) => set(colorScheme === 'dark' ? 'dark' : 'light'));
});

/** The colour scheme of the views inside. What has a background of its own provides it. */
export const SchemeAround = createContext<ColorScheme | undefined>(undefined);

interface BackgroundSchemeProps {
	value: ColorScheme | undefined;
	children?: ReactNode;
}

/**
 * Sets the colour scheme of the views inside, which have a background of their own. Without a value, they
 * follow the device. An app has one `BackgroundScheme` around everything, so that its hundreds of views needn't
 * each follow the device.
 */
export function BackgroundScheme({ value, children }: BackgroundSchemeProps): ReactNode {
	const ofDevice = useDeviceScheme();
	return createElement(SchemeAround, { value: value ?? ofDevice }, children);
}

/** Returns the colour scheme in which the view must be shown. */
export function usePreferredColorScheme(): ColorScheme {
	// oxlint-disable-next-line react/rules-of-hooks -- a view is always inside a `BackgroundScheme`, or never
	return useContext(SchemeAround) ?? useDeviceScheme();
}

/**
 * Returns the style for the preferred scheme: `light` or, in the dark scheme, `light` with `dark` merged over
 * it.
 */
export const usePreferredColorSchemeStyle: GetStylesFromColorScheme = (light, dark) =>
	stylePickers[usePreferredColorScheme()](light, dark);

/** Adds the props `preferredColorScheme` and `getStylesFromColorScheme(light, dark)` to a view. */
export const withPreferredColorScheme = createProvider((): ColorSchemeProps => {
	const preferredColorScheme = usePreferredColorScheme();
	return { preferredColorScheme, getStylesFromColorScheme: stylePickers[preferredColorScheme] };
}, 'withPreferredColorScheme');
