import { useColorScheme, View } from 'react-native';
import type { ViewProps } from 'react-native';

/** The background of blurred views. As on a phone, colours shine through it, but text can't be read. */
const GLASS = { light: '#f5f5f5e6', dark: '#2c2c2ee6' };

/**
 * Replaces `@react-native-community/blur` by the browser's `backdrop-filter`, which has no effect if the
 * view's parent has a transform.
 */
export function BlurView({
	blurAmount = 10,
	blurType: _blurType,
	style,
	...props
}: ViewProps & { blurAmount?: number; blurType?: string }) {
	const backgroundColor = GLASS[useColorScheme() === 'dark' ? 'dark' : 'light'];
	const glass = { backdropFilter: `blur(${blurAmount}px)`, backgroundColor };
	return <View {...props} style={[style, glass as object]} />;
}
