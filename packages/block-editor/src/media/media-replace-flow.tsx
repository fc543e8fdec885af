import type { ReactNode } from 'react';
import { View } from 'react-native';

/**
 * Has no function on a phone, where users replace media from the block's toolbar. It exists for block types
 * that are written for browsers too.
 */
export const MediaReplaceFlow = (_props: object): ReactNode => <View testID="media-replace-flow" />;
