import { useEvent } from '@veltrane/compose';
import { __, sprintf } from '@veltrane/i18n';
import { useEffect } from 'react';
import type { ReactNode } from 'react';
import { Platform, Pressable, ScrollView, Text, View } from 'react-native';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, {
	Easing,
	interpolate,
	useAnimatedStyle,
	useSharedValue,
	withTiming,
} from 'react-native-reanimated';
import type { SharedValue } from 'react-native-reanimated';

import { ColorIndicator } from '../color-indicator';
import { colorsUtils } from '../color-kinds';
import { createStyles, fontSize, HAIRLINE, spacing } from '../../style';
import { useRowScroll } from './use-row-scroll';

export interface PaletteColor {
	name: string;
	color: string;
}

export interface PaletteGradient {
	name: string;
	gradient: string;
}

export interface ColorPaletteProps {
	defaultSettings: {
		colors?: readonly PaletteColor[];
		gradients?: readonly PaletteGradient[];
		/**
		 * The colours of all palettes on the screen. A colour that is in none of them counts as a custom
		 * colour.
		 */
		allColors?: readonly PaletteColor[];
		allGradients?: readonly PaletteGradient[];
	};
	/**
	 * The label of the selected segment, one of `colorsUtils.segments`. It decides whether colours or
	 * gradients are shown.
	 */
	currentSegment?: string;
	activeColor?: string;
	isGradientColor?: boolean;
	setColor: (color: string) => void;
	/** Adds an entry that opens the picker for custom colours. */
	enableCustomColor?: boolean;
	onCustomPress?: () => void;
	shouldEnableBottomSheetScroll: (isEnabled: boolean) => void;
	shouldShowCustomIndicatorOption?: boolean;
	shouldShowCustomLabel?: boolean;
	shouldShowCustomVerticalSeparator?: boolean;
	customColorIndicatorStyles?: StyleProp<ViewStyle>;
	customIndicatorWrapperStyles?: StyleProp<ViewStyle>;
	/** A heading above the row. */
	label?: string;
}

/** Overlapping red, green and blue gradients, the swatch of the entry that opens the colour picker. */
const ANY_COLOR = [
	'linear-gradient(120deg, rgba(255,0,0,.8) 0%, rgba(255,255,255,1) 70.71%)',
	'linear-gradient(240deg, rgba(0,255,0,.8) 0%, rgba(0,255,0,0) 70.71%)',
	'linear-gradient(360deg, rgba(0,0,255,.8) 0%, rgba(0,0,255,0) 70.71%)',
];

const PRESS = { duration: 200, easing: Easing.ease };

/** A row of colours or gradients to choose from. */
export function ColorPalette({
	defaultSettings: { colors = [], gradients = [], allColors = [], allGradients = [] },
	currentSegment,
	activeColor,
	isGradientColor = false,
	setColor,
	enableCustomColor = false,
	onCustomPress,
	shouldEnableBottomSheetScroll,
	shouldShowCustomIndicatorOption = true,
	shouldShowCustomLabel = true,
	shouldShowCustomVerticalSeparator = true,
	customColorIndicatorStyles,
	customIndicatorWrapperStyles,
	label,
}: ColorPaletteProps) {
	const styles = useStyles();
	const isGradientMode = currentSegment === colorsUtils.segments[1];
	const offered = isGradientMode ? gradients : colors;
	const named = isGradientMode ? gradients : allColors;
	const known = isGradientMode ? allGradients : allColors;
	const values = [...new Set(offered.map(getValue))];
	const isCustomSelected =
		enableCustomColor &&
		Boolean(activeColor) &&
		isGradientColor === isGradientMode &&
		!known.some((entry) => getValue(entry) === activeColor);
	const hasCustomEntry =
		enableCustomColor && shouldShowCustomIndicatorOption && (!isGradientMode || isCustomSelected);

	const pressed = useSharedValue(0);
	const markOpacity = useSharedValue(1);
	const row = useRowScroll(isCustomSelected);
	const endDrag = useEvent(() => shouldEnableBottomSheetScroll(true));
	useEffect(() => endDrag, [endDrag]);

	const choose = (value: string) => {
		if (isCustomSelected && isGradientMode) {
			row.makeUpForCustomEntry();
		}
		if (isCustomSelected || value !== activeColor) {
			markOpacity.value = 0;
			markOpacity.value = withTiming(1, PRESS);
		}
		pressed.value = 0;
		pressed.value = withTiming(1, PRESS);
		setColor(value);
	};

	return (
		<>
			{label && (
				<Text role="heading" style={styles.heading}>
					{label}
				</Text>
			)}
			<ScrollView
				// The new key remounts the list when the segment changes, so that the list starts at its
				// first entry.
				key={currentSegment}
				{...row.props}
				horizontal
				showsHorizontalScrollIndicator={false}
				keyboardShouldPersistTaps="always"
				onScrollBeginDrag={() => shouldEnableBottomSheetScroll(false)}
				onScrollEndDrag={endDrag}
				style={styles.list}
				contentContainerStyle={styles.row}
				testID={label ? `color-palette-${label}` : 'color-palette'}
			>
				{values.map((value) => {
					const isSelected = !isCustomSelected && value === activeColor;
					const swatch = (
						<ColorIndicator
							color={value}
							isSelected={isSelected}
							opacity={markOpacity}
							style={[styles.swatch, customColorIndicatorStyles]}
						/>
					);
					return (
						<Pressable
							key={`${value}-${isSelected}`}
							accessibilityRole="button"
							aria-selected={isSelected}
							accessibilityLabel={
								named.find((entry) => getValue(entry) === value)?.name ??
								/* translators: %s: the code of a colour, such as "#ff0000". */
								sprintf(__('Unlabeled color. %s'), value)
							}
							accessibilityHint={value}
							onPress={() => choose(value)}
							testID={value}
						>
							{isSelected ? <Bouncing progress={pressed}>{swatch}</Bouncing> : swatch}
						</Pressable>
					);
				})}
				{hasCustomEntry && (
					<Pressable
						accessibilityRole="button"
						accessibilityLabel={__('Custom')}
						aria-selected={isCustomSelected}
						accessibilityHint={
							isGradientMode
								? __('Navigates to customize the gradient')
								: __('Navigates to custom color picker')
						}
						onPress={onCustomPress}
						onLayout={row.measureCustomEntry}
						style={[styles.custom, customIndicatorWrapperStyles]}
					>
						{shouldShowCustomVerticalSeparator && <View style={styles.separator} />}
						<ColorIndicator
							{...(isGradientMode
								? { color: activeColor }
								: { color: ANY_COLOR, withCustomPicker: true })}
							isSelected={isCustomSelected}
							style={[styles.swatch, customColorIndicatorStyles]}
						/>
						{shouldShowCustomLabel && (
							<Text style={styles.label}>
								{Platform.OS === 'ios' ? __('Custom') : __('Custom').toUpperCase()}
							</Text>
						)}
					</Pressable>
				)}
			</ScrollView>
		</>
	);
}

const getValue = (entry: PaletteColor | PaletteGradient) =>
	'gradient' in entry ? entry.gradient : entry.color;

/** Shrinks its children and lets them spring back while `progress` runs from 0 to 1. */
function Bouncing({ progress, children }: { progress: SharedValue<number>; children: ReactNode }) {
	const bounce = useAnimatedStyle(() => ({
		transform: [{ scale: interpolate(progress.value, [0, 0.5, 1], [1, 0.7, 1]) }],
	}));
	return <Animated.View style={bounce}>{children}</Animated.View>;
}

const useStyles = createStyles((colors) => ({
	heading: {
		marginTop: spacing.small,
		marginHorizontal: spacing.large,
		fontSize: fontSize.small,
		fontWeight: '500',
		color: colors.secondaryText,
	},
	list: { flexGrow: 0 },
	row: { flexDirection: 'row', flexGrow: 1, paddingHorizontal: spacing.large },
	swatch: { marginVertical: spacing.medium },
	custom: { flexDirection: 'row', alignItems: 'center' },
	separator: {
		height: 38,
		marginEnd: spacing.small,
		borderStartWidth: HAIRLINE,
		borderColor: colors.separator,
	},
	label: {
		fontSize: fontSize.heading,
		color: colors.text,
		...(Platform.OS === 'android' && { fontWeight: '500', letterSpacing: 1.25 }),
	},
}));
