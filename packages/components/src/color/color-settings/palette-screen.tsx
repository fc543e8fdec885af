import { useFocusEffect, useNavigation } from '@react-navigation/native';
import type { ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { useEvent } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { useCallback, useContext, useRef, useState } from 'react';
import { Pressable, Text, View } from 'react-native';

import { BottomSheetContext } from '../../sheet/bottom-sheet/context';
import { ColorIndicator } from '../color-indicator';
import { ColorPalette } from '../color-palette';
import { colorsUtils } from '../color-kinds';
import { ColorControl } from '../../controls/form-controls';
import { NavBar } from '../../sheet/nav-bar';
import { PanelBody } from '../../sheet/panel';
import { SegmentedControl } from '../../controls/segmented-control';
import { createStyles, fontSize, HAIRLINE, spacing, TOUCH_TARGET, MONOSPACE } from '../../style';
import type { ColorSettingsParams, CustomValueParams } from './types';

const { isGradient, screens } = colorsUtils;

/** The screen with the theme's colours or gradients, from which the user opens the pickers for custom ones. */
export function PaletteScreen({
	defaultSettings: { colors = [], gradients = [], allAvailableColors = [] },
	colorValue,
	onColorChange,
	onGradientChange,
	onColorCleared,
	label = '',
	hideNavigation = false,
}: ColorSettingsParams) {
	const styles = useStyles();
	const { goBack, isFocused, navigate } = useNavigation<StackNavigationProp<ParamListBase>>();
	const { shouldEnableBottomSheetScroll } = useContext(BottomSheetContext);
	const [currentValue, setCurrentValue] = useState(colorValue);
	const { segments } = colorsUtils;
	const [colorSegment, gradientSegment] = segments;
	const isGradientColor = isGradient(currentValue);
	const [currentSegment, setCurrentSegment] = useState(
		isGradientColor ? gradientSegment : colorSegment,
	);
	const isGradientMode = currentSegment === gradientSegment;
	const allGradients = gradients.flatMap((group) => group.gradients);

	// While a picker covers this screen, the value is only kept in a ref: the palette isn't rendered again
	// with every move of the finger.
	const latestValue = useRef(currentValue);
	useFocusEffect(useCallback(() => setCurrentValue(latestValue.current), []));

	const setColor = useEvent((value: string | undefined) => {
		latestValue.current = value;
		if (isFocused()) {
			setCurrentValue(value);
		}
		// A cancelled picker restores the previous value, which may be a colour or a gradient. A theme may have
		// gradients of kinds that aren't drawn here.
		if (value?.includes('gradient(')) {
			onGradientChange?.(value);
		} else {
			onColorChange?.(value);
		}
	});

	const openPicker = () =>
		navigate(isGradientMode ? screens.gradientPicker : screens.picker, {
			currentValue,
			isGradientColor,
			setColor,
		} satisfies CustomValueParams);

	const swatch = currentValue && <ColorIndicator color={currentValue} style={styles.swatch} />;
	const reset = currentValue && (
		<Pressable
			accessibilityRole="button"
			accessibilityLabel={__('Clear selected color')}
			hitSlop={8}
			onPress={() => {
				latestValue.current = undefined;
				setCurrentValue(undefined);
				onColorCleared?.();
			}}
			style={styles.reset}
		>
			<Text style={styles.resetText}>{__('Reset')}</Text>
		</Pressable>
	);

	return (
		<>
			{!hideNavigation && (
				<NavBar>
					<NavBar.BackButton onPress={goBack} />
					<NavBar.Heading>{label}</NavBar.Heading>
				</NavBar>
			)}
			{(isGradientMode ? gradients : colors).map((group, index) => (
				<ColorPalette
					key={`${currentSegment}-${group.name}`}
					label={group.name}
					defaultSettings={{ ...group, allColors: allAvailableColors, allGradients }}
					enableCustomColor={index === 0}
					currentSegment={currentSegment}
					activeColor={currentValue}
					isGradientColor={isGradientColor}
					setColor={setColor}
					onCustomPress={openPicker}
					shouldEnableBottomSheetScroll={shouldEnableBottomSheetScroll}
				/>
			))}
			{isGradientMode && (
				// The row keeps its space while no gradient is selected, so that selecting one doesn't move
				// the rest of the screen.
				<View
					aria-hidden={!isGradientColor}
					pointerEvents={isGradientColor ? 'auto' : 'none'}
					style={!isGradientColor && styles.hidden}
				>
					<View style={styles.separator} />
					<PanelBody>
						<ColorControl
							label={__('Customize Gradient')}
							withColorIndicator={false}
							onPress={openPicker}
						/>
					</PanelBody>
				</View>
			)}
			<View style={styles.separator} />
			<View style={styles.footer}>
				{onGradientChange ? (
					<SegmentedControl
						segments={segments}
						selectedIndex={segments.indexOf(currentSegment)}
						segmentHandler={setCurrentSegment}
						addonLeft={swatch}
						addonRight={reset}
					/>
				) : (
					<View style={styles.row}>
						{swatch}
						{currentValue ? (
							<Text selectable maxFontSizeMultiplier={2} style={[styles.text, styles.code]}>
								{currentValue.toUpperCase()}
							</Text>
						) : (
							<Text maxFontSizeMultiplier={2} style={styles.text}>
								{__('Select a color above')}
							</Text>
						)}
						{reset}
					</View>
				)}
			</View>
		</>
	);
}

const useStyles = createStyles((colors) => ({
	hidden: { opacity: 0 },
	separator: { height: HAIRLINE, backgroundColor: colors.separator },
	footer: { paddingVertical: spacing.small },
	row: {
		flexDirection: 'row',
		alignItems: 'center',
		columnGap: spacing.small,
		minHeight: TOUCH_TARGET,
		paddingHorizontal: spacing.large,
	},
	swatch: { width: 24, height: 24, marginEnd: 0 },
	text: {
		flexGrow: 1,
		flexShrink: 1,
		fontSize: fontSize.heading,
		textAlign: 'center',
		color: colors.secondaryText,
	},
	code: {
		fontFamily: MONOSPACE,
		color: colors.heading,
	},
	reset: { minHeight: 28, justifyContent: 'center' },
	resetText: { fontSize: fontSize.heading, color: colors.accent },
}));
