/*
 * Shows `FontSizePicker` in a bottom sheet, with the current size as text on the page behind it.
 * The picker writes its choice into the state of `FontSizePage`, which feeds both. The sheet has a
 * second screen, where `SubSheet.Slot` gives nested content its place.
 */
import { BottomSheet, FontSizePicker, PanelBody, SlotFillProvider } from '@veltrane/components';
import { createStyles, spacing } from '@veltrane/components/style';
import { useState } from 'react';
import { Text, View } from 'react-native';

const { NavigationContainer, NavigationScreen, SubSheet } = BottomSheet;

/**
 * `sizePx` is the size at 16px per rem: 1.25 × 16 = 20. For Large it is the lower bound of the
 * clamp, 1.5 × 16 = 24, which holds up to a width of 480px. The last entry has none.
 */
const fontSizes = [
	{ name: 'Small', size: '0.875rem', sizePx: '14px' },
	{ name: 'Medium', size: '1.25rem', sizePx: '20px' },
	{ name: 'Large', size: 'clamp(1.5rem, 5vw, 2.25rem)', sizePx: '24px' },
	{ name: 'Unknown', size: 'var(--size)' },
];

/** The control for the font size in a block's settings. */
export default function FontSizePage() {
	const styles = useStyles();
	const [isVisible, setIsVisible] = useState(true);
	// In `em`, so it equals none of the listed sizes, not even Medium's `1.25rem`. Undefined is
	// shown as "Default".
	const [size, setSize] = useState<string | undefined>('1.25em');
	return (
		<SlotFillProvider>
			<View style={styles.page}>
				<BottomSheet.Button
					text="Text"
					color={styles.text.color}
					onPress={() => setIsVisible(true)}
				/>
				<Text style={styles.text}>{size ?? 'Default'}</Text>
			</View>
			<BottomSheet
				isVisible={isVisible}
				onClose={() => setIsVisible(false)}
				hideHeader
				hasNavigation
				contentStyle={edgeToEdge}
			>
				<NavigationContainer main animate>
					<NavigationScreen name="Settings">
						<PanelBody title="Typography">
							<FontSizePicker fontSizes={fontSizes} value={size} onChange={setSize} />
						</PanelBody>
					</NavigationScreen>
					<NavigationScreen name={SubSheet.screenName}>
						<SubSheet.Slot />
					</NavigationScreen>
				</NavigationContainer>
			</BottomSheet>
		</SlotFillProvider>
	);
}

const edgeToEdge = { paddingHorizontal: 0 };

const useStyles = createStyles((colors) => ({
	page: { flexGrow: 1, alignItems: 'flex-start', padding: spacing.large, gap: spacing.large },
	text: { color: colors.accent },
}));
