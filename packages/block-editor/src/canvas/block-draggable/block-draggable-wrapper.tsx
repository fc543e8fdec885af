import { getBlockType } from '@veltrane/blocks';
import { type DragPosition, Draggable } from '@veltrane/components';
import { createStyles, fromLeft } from '@veltrane/components/style';
import { useEvent } from '@veltrane/compose';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { generateHapticFeedback } from '@veltrane/host';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
	type ScrollEvent,
	type SharedValue,
	ZoomInEasyDown,
	ZoomOutEasyDown,
	useAnimatedStyle,
	useSharedValue,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { store } from '../../store';
import { DraggedBlockChip } from './dragged-block-chip';
import { useAutoScroll } from './use-auto-scroll';
import { useDropPlace } from './use-drop-place';

interface BlockDraggableWrapperProps {
	/** Draws the list, which calls `onScroll` on the UI thread. */
	children: (list: { onScroll: (event: ScrollEvent) => void }) => ReactNode;
}

/** How often the place to land is looked for, in milliseconds; the finger itself is followed at every frame. */
const LOOK = 80;

/** Lets the blocks of the post be dragged to another place in its list. */
export function BlockDraggableWrapper({ children }: BlockDraggableWrapperProps): ReactNode {
	const registry = useRegistry();
	const x = useSharedValue(0);
	const y = useSharedValue(0);
	const offset = useSharedValue(0);
	const isDragging = useSharedValue(false);
	const place = useDropPlace();
	const autoScroll = useAutoScroll({ y, offset });

	// Also under a finger that rests: the post may scroll, and draw its blocks later than that.
	const timer = useRef<ReturnType<typeof setInterval>>(undefined);
	const look = useEvent(() => {
		autoScroll.measure();
		place.look(y.value + offset.value);
	});

	const start = useEvent((clientId: string) => {
		registry.dispatch(store).startDraggingBlocks([clientId]);
		place.start(y.value + offset.value);
		autoScroll.measure();
		autoScroll.start();
		timer.current = setInterval(look, LOOK);
		generateHapticFeedback();
	});
	const end = useEvent((clientId?: string) => {
		const { selectBlock, stopDraggingBlocks } = registry.dispatch(store);
		autoScroll.stop();
		clearInterval(timer.current);
		if (clientId !== undefined) {
			look();
			place.drop(clientId);
			void selectBlock(clientId);
		}
		place.reset();
		void stopDraggingBlocks();
	});
	const breakOff = useEvent(() => {
		if (isDragging.value) {
			end();
		}
	});
	useEffect(() => breakOff, [breakOff]);

	// The same for good, so that no drag is disturbed.
	const [{ onScroll, ...dragHandlers }] = useState(() => ({
		onScroll({ contentOffset }: ScrollEvent) {
			'worklet';
			offset.value = contentOffset.y;
		},
		onDragStart(drag: DragPosition & { id: string }) {
			'worklet';
			x.value = drag.x;
			y.value = drag.y;
			isDragging.value = true;
			scheduleOnRN(start, drag.id);
		},
		onDragOver(position: DragPosition) {
			'worklet';
			x.value = position.x;
			y.value = position.y;
		},
		onDragEnd({ id }: { id?: string }) {
			'worklet';
			isDragging.value = false;
			scheduleOnRN(end, id);
		},
	}));

	return (
		<>
			<Draggable testID="block-draggable-wrapper" {...dragHandlers}>
				{children({ onScroll })}
			</Draggable>
			<DropLine {...place.line} offset={offset} />
			<FingerChip {...{ x, y }} />
		</>
	);
}

interface DropLineProps {
	/** Where in the list's content the line is. */
	y: SharedValue<number>;
	opacity: SharedValue<number>;
	offset: SharedValue<number>;
}

/** Marks the gap in which the block will land. */
function DropLine({ y, opacity, offset }: DropLineProps): ReactNode {
	const styles = useStyles();
	const position = useAnimatedStyle(() => ({
		opacity: opacity.value,
		transform: [{ translateY: y.value - offset.value }],
	}));
	return (
		<View style={styles.list} pointerEvents="none">
			<Animated.View style={[styles.line, position]} testID="dropping-insertion-point" />
		</View>
	);
}

/** Stands above the finger while a block is dragged. */
function FingerChip({ x, y }: Record<'x' | 'y', SharedValue<number>>): ReactNode {
	const styles = useStyles();
	const icon = useSelect((select) => {
		const [clientId] = select(store).getDraggedBlockClientIds();
		return clientId && getBlockType(select(store).getBlockName(clientId) ?? '')?.icon;
	}, []);
	const position = useAnimatedStyle(() => ({
		transform: [{ translateX: x.value }, { translateY: y.value }],
	}));
	return (
		<Animated.View style={[styles.finger, fromLeft(0), position]} pointerEvents="none">
			{icon && (
				<Animated.View
					style={styles.chip}
					entering={ZoomInEasyDown.duration(200)}
					exiting={ZoomOutEasyDown.duration(150)}
				>
					<DraggedBlockChip icon={icon} />
				</Animated.View>
			)}
		</Animated.View>
	);
}

/** More than any chip's. */
const CHIP_ROOM = 200;

const useStyles = createStyles((colors) => ({
	list: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
	line: {
		position: 'absolute',
		start: 6,
		end: 6,
		height: 3,
		marginTop: -1,
		borderRadius: 2,
		backgroundColor: colors.accent,
	},
	finger: { position: 'absolute', top: 0, width: 0, height: 0, zIndex: 10 },
	chip: {
		position: 'absolute',
		bottom: 32,
		start: -CHIP_ROOM / 2,
		width: CHIP_ROOM,
		alignItems: 'center',
	},
}));
