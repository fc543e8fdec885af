import { useColorScheme, View } from 'react-native';
import type { ViewProps } from 'react-native';

/** The phone's own glass lets colours through, but no letters. */
const GLASS = { light: '#f5f5f5e6', dark: '#2c2c2ee6' };

/** `@react-native-community/blur` by the browser's own filter, which does nothing where its parent is moved. */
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
