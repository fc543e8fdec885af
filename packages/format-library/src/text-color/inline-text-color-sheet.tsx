import {
	type FormatEditProps,
	useMobileGlobalStylesColors,
	useMultipleOriginColorsAndGradients,
} from '@veltrane/block-editor';
import { BottomSheet, ColorSettings } from '@veltrane/components';
import type { MarquetView } from '@veltrane/host/marquet';
import { __ } from '@veltrane/i18n';
import { isCollapsed, type RichTextValue } from '@veltrane/rich-text';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { applyTextColors, getActiveColors } from './colors';

const { NavigationContainer, NavigationScreen } = BottomSheet;

interface InlineTextColorPaletteProps {
	/** The name of the text colour's format type. */
	name: string;
	/** The text as it was when the sheet was opened. */
	value: RichTextValue;
	onChange: FormatEditProps['onChange'];
	contentRef: MarquetView | null;
}

interface InlineTextColorSheetProps extends InlineTextColorPaletteProps {
	isVisible: boolean;
	onClose: () => void;
	/** Called when the sheet's closing animation has ended. */
	onDismiss: () => void;
}

/** A sheet with colours for a text. A chosen colour is applied to the text at once. */
export function InlineTextColorSheet({
	isVisible,
	onClose,
	onDismiss,
	...palette
}: InlineTextColorSheetProps): ReactNode {
	return (
		<BottomSheet
			accessibilityLabel={__('Color')}
			isVisible={isVisible}
			onClose={onClose}
			onDismiss={onDismiss}
			hideHeader
			contentStyle={styles.content}
			hasNavigation
			changesPage
			testID="inline-text-color-modal"
		>
			<NavigationContainer main animate>
				<NavigationScreen name="text-color">
					<InlineTextColorPalette {...palette} />
				</NavigationScreen>
			</NavigationContainer>
		</BottomSheet>
	);
}

function InlineTextColorPalette({
	name,
	value,
	onChange,
	contentRef,
}: InlineTextColorPaletteProps): ReactNode {
	const colors = useMobileGlobalStylesColors();
	const settings = useMultipleOriginColorsAndGradients();
	const { color: before } = getActiveColors(value, name, colors);

	const setColor = (color?: string) => {
		if (!color) {
			contentRef?.onRemoveMarkFormatting();
		} else if (isCollapsed(value)) {
			contentRef?.onMarkFormatting(color);
		}
		// A custom colour changes for as long as the user drags in the colour picker. These changes make only
		// one undo step.
		const isPassing = Boolean(color) && !colors.some((offered) => offered.color === color);
		// When the user returns to the colour that the text had at first, the text gets back its former
		// formats as they were.
		const next = color === before ? value : applyTextColors(value, name, colors, color);
		onChange(next, isPassing);
	};
	return (
		<ColorSettings
			defaultSettings={{ ...settings, allAvailableColors: colors }}
			colorValue={before}
			onColorChange={setColor}
			onColorCleared={() => setColor()}
			hideNavigation
		/>
	);
}

const styles = StyleSheet.create({ content: { paddingHorizontal: 0 } });
