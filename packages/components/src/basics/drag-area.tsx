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

/** A place within an area: 0 is its left or upper edge, 1 its right or lower one. */
export interface AreaPoint {
	x: number;
	y: number;
}

export interface DragAreaProps extends ViewProps {
	width: number;
	height: number;
	/** Where the knob stands; under a finger it follows that alone. */
	point: AreaPoint;
	/** The knob keeps to the middle line, wherever the finger strays. */
	isHorizontal?: boolean;
	/** Called while the finger moves. */
	onDragMove: (point: AreaPoint) => void;
	onDragStart?: () => void;
	onDragEnd?: () => void;
	/** Called in place of `onDragEnd` when the phone has broken the drag off. */
	onDragTerminate?: () => void;
	onPress?: (point: AreaPoint) => void;
	knobSize: number;
	knobStyle?: StyleProp<ViewStyle>;
	/** What moves with the knob. */
	knob?: ReactNode;
	/** Behind the knob. */
	children?: ReactNode;
}

/** An area in which a finger chooses a place; a knob marks it. */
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
	// Once a frame: however slow the views are that follow, they never fall behind the finger.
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
