import { Platform, StyleSheet } from 'react-native';

export const spacing = { tiny: 4, small: 8, medium: 12, large: 16, huge: 24 } as const;

export const radius = { small: 4, medium: 8, large: 12, pill: 500 } as const;

export const fontSize = { note: 12, small: 14, heading: 16, body: 17 } as const;

/** A font whose characters are all equally wide, so that columns line up. */
export const MONOSPACE = Platform.select({ ios: 'Menlo', default: 'monospace' });

/** The font of plain texts in the post. iOS has no font called "serif". */
export const SERIF = Platform.select({ ios: 'Georgia', default: 'serif' });

/** The smallest width and height of anything that is tapped. */
export const TOUCH_TARGET = 44;

/** The thinnest line that the screen can draw. */
export const HAIRLINE = StyleSheet.hairlineWidth;
