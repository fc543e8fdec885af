import { View } from 'react-native';
import type { ViewProps } from 'react-native';

/** `@react-native-community/blur` by the browser's own filter. */
export function BlurView({
	blurAmount = 10,
	blurType: _blurType,
	style,
	...props
}: ViewProps & { blurAmount?: number; blurType?: string }) {
	const glass = { backdropFilter: `blur(${blurAmount}px)`, backgroundColor: '#8883' };
	return <View {...props} style={[style, glass as object]} />;
}
