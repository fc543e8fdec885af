import { __, sprintf } from '@veltrane/i18n';
import { useWindowDimensions, View } from 'react-native';

import { OptionCell } from '../choice-cells';
import { getPxFromCssUnit } from '../../css/css-length';
import { SubSheetRow } from '../../sheet/sub-sheet-controls';
import { createStyles, spacing } from '../../style';
import { CustomFontSize } from './custom-font-size';

/** A size that the theme offers. */
export interface FontSize {
	name: string;
	/** As CSS writes it. */
	size: string | number;
	/** What that is in this window, such as "16px"; absent where it can't be told. */
	sizePx?: string;
}

export interface FontSizePickerProps {
	fontSizes?: readonly FontSize[];
	disableCustomFontSizes?: boolean;
	/** A CSS length; absent for the usual size. */
	value?: string;
	/** Called with a CSS length, or with nothing for the usual size. */
	onChange: (value?: string) => void;
}

/** A row that shows the size of a text; the sizes have a screen of their own in the same sheet. */
export function FontSizePicker({
	fontSizes = [],
	disableCustomFontSizes = false,
	value,
	onChange,
}: FontSizePickerProps) {
	const styles = useStyles();
	const { width, height } = useWindowDimensions();

	const pixels = getPxFromCssUnit(value, { width, height, fontSize: 16 });
	const preset = fontSizes.find(({ sizePx }) => sizePx !== undefined && sizePx === pixels);
	const name = value ? (preset?.name ?? __('Custom')) : __('Default');

	const choose = (close: () => void, size?: string) => {
		close();
		onChange(size);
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
						.map(({ name: label, sizePx }, index) => (
							<OptionCell
								key={index}
								label={label}
								subLabel={sizePx}
								isChosen={sizePx === pixels}
								accessibilityHint={__('Double tap to select font size')}
								onPress={() => choose(close, sizePx)}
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
