import { Platform, StyleSheet } from 'react-native';

export const spacing = { tiny: 4, small: 8, medium: 12, large: 16, huge: 24 } as const;

export const radius = { small: 4, medium: 8, large: 12, pill: 500 } as const;

export const fontSize = { note: 12, small: 14, heading: 16, body: 17 } as const;

/** A font in which columns line up. */
export const MONOSPACE = Platform.select({ ios: 'Menlo', default: 'monospace' });

/** The post's font for plain texts: iOS knows no "serif". */
export const SERIF = Platform.select({ ios: 'Georgia', default: 'serif' });

/** The smallest width and height of what a finger has to hit. */
export const TOUCH_TARGET = 44;

/** The thinnest line that the screen can draw. */
export const HAIRLINE = StyleSheet.hairlineWidth;
