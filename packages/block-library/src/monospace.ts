import { Platform } from 'react-native';

/** For texts in which columns have to line up. */
export const MONOSPACE = Platform.select({ ios: 'Menlo', default: 'monospace' });
