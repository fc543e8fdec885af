import { getBlockType } from '@veltrane/blocks';
import { createStyles, fromLeft } from '@veltrane/components/style';
import { useSelect } from '@veltrane/data/react';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
	type SharedValue,
	ZoomInEasyDown,
	ZoomOutEasyDown,
	useAnimatedStyle,
} from 'react-native-reanimated';
import { store } from '../../store';
import { DraggedBlockChip } from './dragged-block-chip';

interface DroppingInsertionPointProps {
	/** The vertical position of the line in the list's content. */
	y: SharedValue<number>;
	opacity: SharedValue<number>;
	offset: SharedValue<number>;
}

/** A line that marks the gap into which the dragged block will be dropped. */
export function DroppingInsertionPoint({
	y,
	opacity,
	offset,
}: DroppingInsertionPointProps): ReactNode {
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

/** The icon of the dragged block, shown above the finger. */
export function FingerChip({ x, y }: Record<'x' | 'y', SharedValue<number>>): ReactNode {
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

/** The width of the chip's container, in which every chip fits. */
const CHIP_ROOM = 200;
/** The chip's distance above the finger, which would hide it otherwise. */
const CHIP_OFFSET_TO_TOUCH_POSITION = 32;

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
		bottom: CHIP_OFFSET_TO_TOUCH_POSITION,
		start: -CHIP_ROOM / 2,
		width: CHIP_ROOM,
		alignItems: 'center',
	},
}));
