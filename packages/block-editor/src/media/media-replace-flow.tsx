import type { ReactNode } from 'react';
import { View } from 'react-native';

/** Media are replaced from the toolbar of a phone's blocks; this stands where browsers offer it. */
export const MediaReplaceFlow = (_props: object): ReactNode => <View testID="media-replace-flow" />;
