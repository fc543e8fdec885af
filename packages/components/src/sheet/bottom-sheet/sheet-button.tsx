import { Pressable, StyleSheet, Text } from 'react-native';
import type { ColorValue } from 'react-native';

interface SheetButtonProps {
	text: string;
	color?: ColorValue;
	disabled?: boolean;
	onPress?: () => void;
}

/** A text button for the header of a sheet. */
export function SheetButton({ text, color, disabled, onPress }: SheetButtonProps) {
	return (
		<Pressable
			accessibilityRole="button"
			disabled={disabled}
			onPress={onPress}
			style={({ pressed }) => [styles.button, pressed && styles.pressed]}
		>
			<Text style={[styles.text, { color }]}>{text}</Text>
		</Pressable>
	);
}

const styles = StyleSheet.create({
	button: { minHeight: 44, justifyContent: 'center' },
	pressed: { opacity: 0.6 },
	text: { padding: 5, fontSize: 18 },
});
