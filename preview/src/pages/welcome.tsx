import { usePreferredColorSchemeStyle } from '@veltrane/compose';
import { Text, View } from 'react-native';

export default function Welcome() {
	const color = usePreferredColorSchemeStyle({ color: '#1e1e1e' }, { color: '#f0f0f0' });
	return (
		<View style={{ padding: 16 }}>
			<Text style={color}>A page shows views by themselves.</Text>
		</View>
	);
}
