import type { ReactNode } from 'react';
import { View } from 'react-native';

/** Blocks all touches on its children without changing how they look. */
export const Disabled = ({ children }: { children?: ReactNode }) => (
	<View pointerEvents="none">{children}</View>
);
