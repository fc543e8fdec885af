import { check } from '@veltrane/icons';
import { StyleSheet, View } from 'react-native';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import type { SharedValue } from 'react-native-reanimated';

import { Gradient } from './gradient';
import { isGradient } from './gradient/gradient-text';
import { toNativeColor } from './parse-color';
import { Icon } from '../basics/icon';
import { colors as schemes, createStyles } from '../style';

interface SwatchProps {
	isSelected?: boolean;
	style?: StyleProp<ViewStyle>;
	/** The opacity of the mark on the selected swatch, from 0 to 1. */
	opacity?: SharedValue<number>;
}

export type ColorIndicatorProps = SwatchProps &
	(
		| {
				withCustomPicker: true;
				/** Gradients that lie over each other. */
				color: readonly string[];
		  }
		| {
				withCustomPicker?: false;
				/** A colour or a gradient. */
				color?: string;
		  }
	);

/** A round swatch of a colour. */
export function ColorIndicator({
	color,
	withCustomPicker,
	isSelected = false,
	style,
	opacity,
}: ColorIndicatorProps) {
	const styles = useStyles();
	const content = (
		<>
			<View style={[StyleSheet.absoluteFill, styles.ring]} />
			{isSelected && <SelectionMark opacity={withCustomPicker ? undefined : opacity} />}
		</>
	);
	if (withCustomPicker) {
		return (
			<View style={[styles.circle, style]}>
				{color.map((layer) => (
					<Gradient key={layer} gradientValue={layer} style={StyleSheet.absoluteFill} />
				))}
				{content}
			</View>
		);
	}
	return isGradient(color) ? (
		<Gradient gradientValue={color} style={[styles.circle, style]}>
			{content}
		</Gradient>
	) : (
		<View style={[styles.circle, style, { backgroundColor: toNativeColor(color) ?? color }]}>
			{content}
		</View>
	);
}

function SelectionMark({ opacity }: Pick<SwatchProps, 'opacity'>) {
	const styles = useStyles();
	const visibility = useAnimatedStyle(() => ({ opacity: opacity ? opacity.value : 1 }));
	return (
		<Animated.View style={[styles.mark, visibility]}>
			<Icon icon={check} style={styles.check} />
		</Animated.View>
	);
}

const useStyles = createStyles((colors) => ({
	circle: {
		width: 48,
		height: 48,
		marginEnd: 8,
		borderRadius: 24,
		alignItems: 'center',
		justifyContent: 'center',
		overflow: 'hidden',
	},
	ring: { borderWidth: 1, borderRadius: 24, borderColor: colors.outline },
	// The mark has the same colours in both schemes, because it lies on a swatch of any colour.
	mark: {
		width: 28,
		height: 28,
		borderWidth: 1,
		borderRadius: 14,
		borderColor: schemes.light.outline,
		alignItems: 'center',
		justifyContent: 'center',
		backgroundColor: '#fff',
	},
	check: { color: schemes.light.text },
}));
