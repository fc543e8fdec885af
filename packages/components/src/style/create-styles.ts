import { usePreferredColorScheme } from '@veltrane/compose';
import type { ColorScheme } from '@veltrane/compose';
import { StyleSheet } from 'react-native';

import { colors } from './colors';
import type { Colors } from './colors';

/**
 * Returns a hook that gives a view its styles in the preferred colour scheme. The styles are created once per
 * scheme, when they are first needed.
 */
export function createStyles<Styles extends StyleSheet.NamedStyles<Styles>>(
	make: (colors: Colors) => Styles,
): () => Styles {
	const made: Partial<Record<ColorScheme, Styles>> = {};
	return () => {
		const scheme = usePreferredColorScheme();
		return (made[scheme] ??= StyleSheet.create(make(colors[scheme])));
	};
}

/** Returns the colours of the preferred scheme. */
export const useColors = (): Colors => colors[usePreferredColorScheme()];
