import { withPreferredColorScheme } from '@veltrane/compose';
import type { ColorSchemeProps } from '@veltrane/compose';
import { StyleSheet, Text, View } from 'react-native';
import type { StyleProp, TextStyle, ViewProps, ViewStyle } from 'react-native';

export interface HorizontalRuleProps extends ViewProps {
	/** A text in the middle of the line, which interrupts it. */
	text?: string;
	textStyle?: StyleProp<TextStyle>;
	lineStyle?: StyleProp<ViewStyle>;
	marginLeft?: number;
	marginRight?: number;
}

/** A horizontal line over the whole width. */
export const HorizontalRule = withPreferredColorScheme(
	({
		text,
		textStyle,
		lineStyle,
		marginLeft = 0,
		marginRight = 0,
		style,
		getStylesFromColorScheme,
		preferredColorScheme: _preferredColorScheme,
		...props
	}: HorizontalRuleProps & ColorSchemeProps) => {
		const line = (
			<View style={[getStylesFromColorScheme(styles.line, styles.lineDark), lineStyle]} />
		);
		return (
			<View {...props} style={[styles.container, { marginLeft, marginRight }, style]}>
				{line}
				{text ? (
					<>
						<View style={styles.textContainer}>
							<Text style={[styles.text, textStyle]}>{text}</Text>
						</View>
						{line}
					</>
				) : null}
			</View>
		);
	},
);

const styles = StyleSheet.create({
	container: { alignItems: 'center', flexDirection: 'row', marginLeft: 0, marginRight: 0 },
	line: { backgroundColor: '#c8d7e1', flexGrow: 1, flexShrink: 0, flexBasis: 10, height: 2 },
	lineDark: { backgroundColor: '#646970' },
	textContainer: {
		flexGrow: 0,
		flexShrink: 1,
		flexBasis: 'auto',
		marginLeft: 15,
		marginRight: 15,
	},
	text: { textAlign: 'center' },
});
