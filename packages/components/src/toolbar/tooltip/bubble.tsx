/*
 * Shows a text bubble above an anchor and animates it in and out. A single shared value,
 * `progress`, runs from 0 to 1 and drives both opacity and height. The bubble stays mounted while
 * it fades out; `onHidden` then tells the owner that it has gone.
 */
import { useEvent } from '@veltrane/compose';
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Animated, {
	useAnimatedStyle,
	useSharedValue,
	withDelay,
	withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { colors, fontSize, motion, radius } from '../../style';
import { ARROW_INSET, placeBubble } from './placement';
import type { Frame } from './placement';

interface BubbleProps {
	text?: string;
	anchor: Frame;
	/**
	 * Whether the bubble starts at its anchor and extends to the end side, instead of being centred above the
	 * anchor.
	 */
	runsOn: boolean;
	/** When this becomes false, the bubble fades out and then calls `onHidden`. */
	isVisible: boolean;
	onHidden: () => void;
}

const ARROW = { width: 16, height: 8 };

/** A text with an arrow that points down at its anchor. */
export function Bubble({ text, anchor, runsOn, isVisible, onHidden }: BubbleProps) {
	// The size is known only after the first layout, and until then the bubble is placed as if it
	// were empty. The delay before the fade keeps that invisible.
	const [size, setSize] = useState({ width: 0, height: 0 });
	const progress = useSharedValue(0);
	const tellHidden = useEvent(onHidden);

	useEffect(() => {
		// A fade that a newer animation interrupts ends with `isFinished` false, so a bubble that
		// is shown again isn't reported as hidden. The callback runs on the UI thread, hence
		// `scheduleOnRN`.
		progress.value = isVisible
			? withDelay(500, withTiming(1, motion.enter))
			: withTiming(0, motion.leave, (isFinished) => {
					if (isFinished) {
						scheduleOnRN(tellHidden);
					}
				});
	}, [isVisible, progress, tellHidden]);

	// Coming in, the bubble rises from 4 to -8, passing -2 halfway. Going out, it stays at -8 and
	// only fades.
	const animation = useAnimatedStyle(() => ({
		opacity: progress.value,
		transform: [{ translateY: isVisible ? 4 - 12 * progress.value : -8 }],
	}));

	return (
		<Animated.View
			style={[styles.bubble, placeBubble(anchor, size, runsOn), animation]}
			onLayout={({ nativeEvent: { layout } }) =>
				setSize({ width: layout.width, height: layout.height })
			}
		>
			<View style={styles.box}>
				<Text style={styles.text}>{text}</Text>
			</View>
			<View style={[styles.arrow, runsOn && styles.arrowAtStart]} />
		</Animated.View>
	);
}

const styles = StyleSheet.create({
	bubble: { position: 'absolute', pointerEvents: 'none' },
	box: {
		backgroundColor: colors.light.bubble,
		borderRadius: radius.small,
		boxShadow: '0 2px 6px #0003',
		paddingHorizontal: 12,
		paddingVertical: 8,
	},
	text: { color: '#fff', fontSize: fontSize.small },
	arrow: {
		alignSelf: 'center',
		width: 0,
		height: 0,
		borderLeftWidth: ARROW.width / 2,
		borderRightWidth: ARROW.width / 2,
		borderTopWidth: ARROW.height,
		borderLeftColor: 'transparent',
		borderRightColor: 'transparent',
		borderTopColor: colors.light.bubble,
	},
	arrowAtStart: { alignSelf: 'flex-start', marginStart: ARROW_INSET - ARROW.width / 2 },
});
