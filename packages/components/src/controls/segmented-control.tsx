import { useEvent, useReducedMotion } from '@veltrane/compose';
import { useEffect, useRef, useState } from 'react';
import type { ReactNode } from 'react';
import {
	LayoutAnimation,
	Platform,
	Pressable,
	Text,
	useWindowDimensions,
	View,
} from 'react-native';
import type { LayoutRectangle } from 'react-native';
import Animated, {
	Easing,
	useAnimatedStyle,
	useSharedValue,
	withTiming,
} from 'react-native-reanimated';

import {
	createStyles,
	fontSize,
	fromLeft,
	HAIRLINE,
	radius,
	spacing,
	TOUCH_TARGET,
} from '../style';

export interface SegmentedControlProps {
	/** The titles of the segments. */
	segments: readonly string[];
	/**
	 * Called with the title of each segment that is chosen, and after the first render with the title of the
	 * initial one.
	 */
	segmentHandler: (title: string) => void;
	/** The index of the initial segment. */
	selectedIndex?: number;
	addonLeft?: ReactNode;
	addonRight?: ReactNode;
}

const SLIDE = { duration: 200, easing: Easing.ease };

/** Fades views that appear or disappear with the next layout, anywhere on the screen. */
export function performLayoutAnimation(duration = 300): void {
	LayoutAnimation.configureNext(LayoutAnimation.create(duration, 'easeInEaseOut', 'opacity'));
}

/** A row of segments, of which one is selected. */
export function SegmentedControl({
	segments,
	segmentHandler,
	selectedIndex = 0,
	addonLeft,
	addonRight,
}: SegmentedControlProps) {
	const styles = useStyles();
	// With little room, the addons take only the width that they need. The segments are then no longer
	// centred, but long titles fit.
	const { width, fontScale } = useWindowDimensions();
	const isTight = fontScale > 1.3 || width < 380;
	const addonStyle = [styles.addon, isTight && styles.asWideAsItself];
	const [activeIndex, setActiveIndex] = useState(selectedIndex);
	const boxes = useRef(new Map<number, LayoutRectangle>());
	const indicator = useSharedValue({ x: 0, width: 0 });

	// The returned value of the handler, such as a promise, must not become the cleanup function of the
	// effect.
	const tellFirst = useEvent(() => {
		segmentHandler(segments[activeIndex]!);
	});
	useEffect(tellFirst, [tellFirst]);

	const isMotionReduced = useReducedMotion();
	const choose = (index: number) => {
		if (!isMotionReduced) {
			performLayoutAnimation(SLIDE.duration);
		}
		setActiveIndex(index);
		segmentHandler(segments[index]!);
		const { x = 0, width = 0 } = boxes.current.get(index) ?? {};
		indicator.value = withTiming({ x, width }, SLIDE);
	};

	const position = useAnimatedStyle(() => ({
		width: indicator.value.width,
		transform: [{ translateX: indicator.value.x }],
	}));

	return (
		<View style={[styles.row, isTight && styles.tightRow]}>
			<View style={addonStyle}>{addonLeft}</View>
			<View style={styles.pill}>
				<View style={styles.track} />
				<Animated.View style={[styles.indicator, fromLeft(0), position]} />
				{segments.map((title, index) => (
					<Pressable
						key={title}
						accessibilityRole="button"
						accessibilityLabel={title}
						aria-selected={index === activeIndex}
						accessibilityHint={`${index + 1} on ${segments.length}`}
						onLayout={({ nativeEvent: { layout } }) => {
							boxes.current.set(index, layout);
							if (index === activeIndex) {
								indicator.value = { x: layout.x, width: layout.width };
							}
						}}
						onPress={() => choose(index)}
						style={[
							styles.segment,
							isTight && styles.tightSegment,
							// Only a title of several words may get narrower: a single word would break in
							// the middle.
							title.includes(' ') && styles.narrower,
						]}
					>
						<Text
							maxFontSizeMultiplier={2}
							style={[styles.title, index === activeIndex && styles.active]}
						>
							{title}
						</Text>
					</Pressable>
				))}
			</View>
			<View style={[addonStyle, styles.end]}>{addonRight}</View>
		</View>
	);
}

const PADDING = Platform.OS === 'ios' ? 2.5 : 3;
/** A segment responds to touches this far above and below its visible part. */
const MARGIN = (TOUCH_TARGET - 28) / 2;

const useStyles = createStyles((colors) => ({
	row: {
		flexDirection: 'row',
		alignItems: 'center',
		minHeight: TOUCH_TARGET,
		paddingHorizontal: spacing.large,
	},
	tightRow: { flexWrap: 'wrap', columnGap: spacing.small },
	addon: { flexGrow: 1, flexBasis: 0, alignItems: 'flex-start' },
	asWideAsItself: { flexBasis: 'auto' },
	end: { alignItems: 'flex-end' },
	pill: {
		flexDirection: 'row',
		flexShrink: 1,
		paddingHorizontal: PADDING,
	},
	track: {
		position: 'absolute',
		top: MARGIN - PADDING,
		bottom: MARGIN - PADDING,
		left: 0,
		right: 0,
		borderRadius: radius.pill,
		backgroundColor: colors.fill,
	},
	segment: {
		minHeight: TOUCH_TARGET,
		justifyContent: 'center',
		paddingVertical: MARGIN,
		paddingHorizontal: spacing.large,
	},
	tightSegment: { paddingHorizontal: spacing.small },
	narrower: { flexShrink: 1 },
	indicator: {
		position: 'absolute',
		top: MARGIN,
		bottom: MARGIN,
		borderRadius: radius.pill,
		borderWidth: HAIRLINE,
		borderColor: colors.outline,
		backgroundColor: colors.raised,
	},
	title: {
		fontSize: fontSize.note,
		fontWeight: '600',
		textAlign: 'center',
		color: colors.secondaryText,
	},
	active: { color: colors.heading },
}));
