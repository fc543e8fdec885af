import { usePreferredColorScheme } from '@veltrane/compose';
import type { ColorScheme } from '@veltrane/compose';
import { StyleSheet } from 'react-native';

import { colors } from './colors';
import type { Colors } from './colors';

/**
 * A hook that gives a view its styles in the preferred colour scheme. They are made once a scheme,
 * when they are first needed.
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

/** The colours of the preferred scheme. */
export const useColors = (): Colors => colors[usePreferredColorScheme()];
