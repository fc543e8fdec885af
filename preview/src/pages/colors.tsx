/*
 * Shows colours and gradients as swatches and tiles, and a sample block whose text and background
 * can be changed in a bottom sheet. `Colors` owns both values. `Settings` lists them in the sheet
 * and navigates to the "Color" screen with the pressed setting as route parameters, callbacks
 * included; those callbacks are the state setters of `Colors`, so a choice made there renders the
 * sample again.
 */
import { useNavigation } from '@react-navigation/native';
import type { ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import {
	BottomSheet,
	ColorControl,
	ColorIndicator,
	ColorSettings,
	Gradient,
	PanelBody,
	SegmentedControl,
	SlotFillProvider,
} from '@veltrane/components';
import type { ColorSettingsParams } from '@veltrane/components';
import { createStyles, radius, spacing } from '@veltrane/components/style';
import { useState } from 'react';
import { Text, View } from 'react-native';

const colors = [
	{ name: 'Black', color: '#000000' },
	{ name: 'White', color: '#ffffff' },
	{ name: 'Pale pink', color: '#f78da7' },
	{ name: 'Vivid red', color: '#cf2e2e' },
	{ name: 'Amber', color: '#fcb900' },
	{ name: 'Green', color: '#00d084' },
	{ name: 'Vivid cyan blue', color: '#0693e3' },
	{ name: 'Vivid purple', color: '#9b51e0' },
];

/**
 * The order matters: the first gradient is the starting background, and the third, Sun, is the
 * swatch marked as selected and the tile with the text "Radial".
 */
const gradients = [
	{
		name: 'Blue to purple',
		gradient: 'linear-gradient(135deg,rgba(6,147,227,1) 0%,rgb(155,81,224) 100%)',
	},
	{
		name: 'Cool to warm spectrum',
		gradient:
			'linear-gradient(135deg,rgb(74,234,220) 0%,rgb(151,120,209) 20%,rgb(207,42,186) 40%,rgb(238,44,130) 60%,rgb(251,105,98) 80%,rgb(254,248,76) 100%)',
	},
	{ name: 'Sun', gradient: 'radial-gradient(#fff6 0%, #fcb900 40%, #cf2e2e 100%)' },
];

/**
 * `slice(2, 5)` leaves out its end index, so Theme holds Pale pink, Vivid red and Amber. The same
 * three appear again in Default, which has the full list.
 */
const defaultSettings: ColorSettingsParams['defaultSettings'] = {
	colors: [
		{ name: 'Theme', colors: colors.slice(2, 5) },
		{ name: 'Default', colors },
	],
	gradients: [{ name: 'Default', gradients }],
	allAvailableColors: colors,
};

/** Colour swatches, and the screens on which colours and gradients are chosen. */
export default function Colors() {
	const styles = useStyles();
	const [text, setText] = useState<string | undefined>('#cf2e2e');
	// Holds either a plain colour or a gradient, both as CSS strings. Colour and gradient changes
	// go to this one setter, so choosing one replaces the other.
	const [background, setBackground] = useState<string | undefined>(gradients[0]!.gradient);
	const [isOpen, setIsOpen] = useState(false);
	// Decides how the sample is painted: `linear-gradient(…)` and `radial-gradient(…)` contain the
	// word and are drawn by `Gradient` behind the text, while `#cf2e2e` doesn't and becomes the
	// `backgroundColor`. A cleared background gives undefined, so no gradient is drawn and no
	// colour is set.
	const isGradient = background?.includes('gradient');
	const { NavigationContainer, NavigationScreen } = BottomSheet;
	return (
		<SlotFillProvider>
			<View style={styles.page}>
				<View
					style={[styles.sample, !isGradient && { backgroundColor: background }]}
					testID="sample"
				>
					{isGradient && <Gradient gradientValue={background} style={styles.gradient} />}
					<Text style={[styles.text, { color: text }]}>Colours of a block</Text>
				</View>
				<BottomSheet.Button
					text="Colour settings"
					color={styles.button.color}
					onPress={() => setIsOpen(true)}
				/>
				<View style={styles.row}>
					<ColorIndicator color="#fff" />
					<ColorIndicator color="#cf2e2e" isSelected />
					{gradients.map(({ gradient }, index) => (
						<ColorIndicator key={gradient} color={gradient} isSelected={index === 2} />
					))}
					<ColorIndicator />
				</View>
				<View style={styles.row}>
					{['to right', '45deg', ''].map((direction) => (
						<Gradient
							key={direction}
							gradientValue={`linear-gradient(${direction && `${direction}, `}#fcb900 20%, #cf2e2e00)`}
							style={styles.tile}
						/>
					))}
					<Gradient gradientValue={gradients[2]!.gradient} style={styles.tile}>
						<Text style={styles.text}>Radial</Text>
					</Gradient>
				</View>
				<SegmentedControl
					segments={['Blocks', 'Synced patterns']}
					segmentHandler={() => {}}
					selectedIndex={1}
				/>
			</View>
			<BottomSheet
				isVisible={isOpen}
				hideHeader
				hasNavigation
				contentStyle={styles.edgeToEdge}
				onClose={() => setIsOpen(false)}
			>
				<NavigationContainer main animate>
					<NavigationScreen name="Settings">
						<Settings
							settings={[
								{
									label: 'Text',
									colorValue: text,
									onColorChange: setText,
									// Undefined stands for no colour. The sample's text then gets
									// `color: undefined` on top of its themed style.
									onColorCleared: () => setText(undefined),
								},
								{
									label: 'Background',
									colorValue: background,
									onColorChange: setBackground,
									onGradientChange: setBackground,
									// Clears a gradient as well as a colour, since both live in
									// the same state.
									onColorCleared: () => setBackground(undefined),
								},
							]}
						/>
					</NavigationScreen>
					<NavigationScreen name="Color">
						<ColorSettings defaultSettings={defaultSettings} />
					</NavigationScreen>
				</NavigationContainer>
			</BottomSheet>
		</SlotFillProvider>
	);
}

/**
 * A component of its own because `useNavigation` has to run below a navigator, and `Colors` itself
 * is outside the `NavigationContainer` that it renders.
 */
function Settings({ settings }: { settings: Array<Omit<ColorSettingsParams, 'defaultSettings'>> }) {
	// The name passed to `navigate` must match that of a `NavigationScreen` in the sheet. The
	// parameters are the setting as it was in the render that was pressed.
	const { navigate } = useNavigation<StackNavigationProp<ParamListBase>>();
	return (
		<PanelBody title="Color">
			{settings.map((setting) => (
				<ColorControl
					key={setting.label}
					label={setting.label}
					color={setting.colorValue}
					onPress={() => navigate('Color', setting)}
				/>
			))}
		</PanelBody>
	);
}

/**
 * `gradient` fills the sample from edge to edge without taking part in its layout, and `overflow:
 * 'hidden'` on `sample` cuts it to the rounded corners.
 */
const useStyles = createStyles((theme) => ({
	page: { flexGrow: 1, alignItems: 'stretch', gap: spacing.large, padding: spacing.large },
	sample: { overflow: 'hidden', padding: spacing.huge, borderRadius: radius.medium },
	gradient: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
	text: { fontSize: 17, color: theme.text },
	button: { color: theme.accent },
	row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.small },
	tile: { width: 80, height: 48, alignItems: 'center', justifyContent: 'center' },
	edgeToEdge: { paddingHorizontal: 0 },
}));
