import type { ReactNode } from 'react';
import { View } from 'react-native';

/** Lets no touch through to its content, which looks as always. */
export const Disabled = ({ children }: { children?: ReactNode }) => (
	<View pointerEvents="none">{children}</View>
);
