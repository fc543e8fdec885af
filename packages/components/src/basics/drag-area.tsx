import { useEvent } from '@veltrane/compose';
import { useEffect, useRef } from 'react';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { StyleProp, ViewProps, ViewStyle } from 'react-native';
import {
	GestureDetector,
	useCompetingGestures,
	usePanGesture,
	useTapGesture,
} from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { fromLeft } from '../style';

/** A position within an area: 0 is the left or upper edge, 1 the right or lower edge. */
export interface AreaPoint {
	x: number;
	y: number;
}

export interface DragAreaProps extends ViewProps {
	width: number;
	height: number;
	/**
	 * The position of the knob. While a finger drags the knob, the knob follows the finger and ignores this
	 * value.
	 */
	point: AreaPoint;
	/** Keeps the knob on the horizontal middle line, wherever the finger moves. */
	isHorizontal?: boolean;
	/** Called while the finger moves. */
	onDragMove: (point: AreaPoint) => void;
	onDragStart?: () => void;
	onDragEnd?: () => void;
	/** Called instead of `onDragEnd` if the system cancels the drag. */
	onDragTerminate?: () => void;
	onPress?: (point: AreaPoint) => void;
	knobSize: number;
	knobStyle?: StyleProp<ViewStyle>;
	/** Content that moves with the knob. */
	knob?: ReactNode;
	/** The content of the area, drawn behind the knob. */
	children?: ReactNode;
}

/** An area with a knob that marks a position. The user drags the knob or taps another position. */
export function DragArea({
	width,
	height,
	point: { x, y },
	isHorizontal = false,
	onDragMove,
	onDragStart,
	onDragEnd,
	onDragTerminate = onDragEnd,
	onPress,
	knobSize,
	knobStyle,
	knob: knobContent,
	children,
	...viewProps
}: DragAreaProps) {
	const knob = useSharedValue<AreaPoint>({ x, y });
	const isHeld = useSharedValue(false);
	useEffect(() => {
		if (!isHeld.value) {
			knob.value = { x, y };
		}
	}, [isHeld, knob, x, y]);

	const start = useEvent(() => onDragStart?.());
	const press = useEvent((pressed: AreaPoint) => onPress?.(pressed));
	// Reports the position once per frame, so that slow views don't fall behind the finger.
	const due = useRef<AreaPoint>(undefined);
	const report = useEvent(() => {
		if (due.current) {
			onDragMove(due.current);
		}
		due.current = undefined;
	});
	const move = useEvent((touched: AreaPoint) => {
		if (!due.current) {
			requestAnimationFrame(report);
		}
		due.current = touched;
	});
	const end = useEvent((isBrokenOff: boolean) => {
		report();
		(isBrokenOff ? onDragTerminate : onDragEnd)?.();
	});

	const moveKnob = (touch: AreaPoint): AreaPoint => {
		'worklet';
		const touched = {
			x: Math.min(1, Math.max(0, touch.x / width)),
			y: isHorizontal ? 0.5 : Math.min(1, Math.max(0, touch.y / height)),
		};
		knob.value = touched;
		return touched;
	};

	const drag = usePanGesture({
		minDistance: 1,
		onActivate() {
			isHeld.value = true;
			scheduleOnRN(start);
		},
		onUpdate(touch) {
			scheduleOnRN(move, moveKnob(touch));
		},
		onDeactivate({ canceled }) {
			isHeld.value = false;
			scheduleOnRN(end, canceled);
		},
	});
	const tap = useTapGesture({
		maxDuration: 5000,
		onActivate(touch) {
			scheduleOnRN(press, moveKnob(touch));
		},
	});

	const position = useAnimatedStyle(() => ({
		transform: [
			{ translateX: knob.value.x * width - knobSize / 2 },
			{ translateY: knob.value.y * height - knobSize / 2 },
		],
	}));

	return (
		<GestureDetector gesture={useCompetingGestures(drag, tap)}>
			<View {...viewProps} style={[{ width, height }, viewProps.style]}>
				{children}
				<Animated.View
					pointerEvents="none"
					style={[
						styles.knob,
						fromLeft(0),
						{ width: knobSize, height: knobSize, borderRadius: knobSize / 2 },
						knobStyle,
						position,
					]}
				>
					{knobContent}
				</Animated.View>
			</View>
		</GestureDetector>
	);
}

const styles = StyleSheet.create({ knob: { position: 'absolute', top: 0 } });
