import { __, sprintf } from '@veltrane/i18n';
import { useWindowDimensions, View } from 'react-native';

import { OptionCell } from '../choice-cells';
import { getPxFromCssUnit } from '../../css/css-length';
import { SubSheetRow } from '../../sheet/sub-sheet-controls';
import { createStyles, spacing } from '../../style';
import { CustomFontSize } from './custom-font-size';

/** A font size that the theme offers. */
export interface FontSize {
	name: string;
	/** The size as a CSS value. */
	size: string | number;
	/** The size in pixels for this window, such as "16px"; absent if it can't be calculated. */
	sizePx?: string;
}

export interface FontSizePickerProps<Preset extends FontSize = FontSize> {
	fontSizes?: readonly Preset[];
	disableCustomFontSizes?: boolean;
	/** A CSS length; absent for the default size. */
	value?: string;
	/**
	 * Called with a CSS length, or with nothing for the default size. The second argument is the preset, if
	 * the user picked one.
	 */
	onChange: (value?: string, preset?: Preset) => void;
}

/** A row that shows the size of a text, and opens a screen with all sizes in the same sheet. */
export function FontSizePicker<Preset extends FontSize>({
	fontSizes = [],
	disableCustomFontSizes = false,
	value,
	onChange,
}: FontSizePickerProps<Preset>) {
	const styles = useStyles();
	const { width, height } = useWindowDimensions();

	const pixels = getPxFromCssUnit(value, { width, height, fontSize: 16 });
	// The stored size is compared first: presets that differ on the site may have the same number of pixels
	// in this window.
	const preset =
		fontSizes.find(({ size }) => size === value) ??
		fontSizes.find(({ sizePx }) => sizePx !== undefined && sizePx === pixels);
	const name = value ? (preset?.name ?? __('Custom')) : __('Default');

	const choose = (close: () => void, chosen?: Preset) => {
		close();
		onChange(chosen?.sizePx, chosen);
	};
	return (
		<SubSheetRow
			label={__('Font Size')}
			value={
				value
					? /* translators: 1: a font size's name, such as "Small". 2: the size, such as "14px". */
						sprintf(__('%1$s (%2$s)'), name, pixels ?? value)
					: name
			}
			separatorType="none"
			/* translators: accessibility text. %1$s: a font size's name, such as "Small". */
			accessibilityLabel={sprintf(__('Font Size, %1$s'), name)}
			/* translators: accessibility text. %s: a font size's name, such as "Small". */
			accessibilityHint={sprintf(__('Navigates to select %s'), name)}
		>
			{(close) => (
				<View style={styles.list}>
					<OptionCell
						label={__('Default')}
						isChosen={!value}
						accessibilityHint={__('Double tap to select default font size')}
						onPress={() => choose(close)}
					/>
					{fontSizes
						.filter(({ sizePx = '' }) => parseFloat(sizePx))
						.map((choice, index) => (
							<OptionCell
								key={index}
								label={choice.name}
								subLabel={choice.sizePx}
								isChosen={choice === preset}
								accessibilityHint={__('Double tap to select font size')}
								onPress={() => choose(close, choice)}
							/>
						))}
					{!disableCustomFontSizes && (
						<CustomFontSize value={value} pixels={pixels} onChange={onChange} />
					)}
				</View>
			)}
		</SubSheetRow>
	);
}

const useStyles = createStyles(() => ({ list: { paddingHorizontal: spacing.large } }));
