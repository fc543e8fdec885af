import { __, sprintf } from '@veltrane/i18n';
import { View } from 'react-native';

import { OptionCell } from '../../controls/choice-cells';
import type { IconSource } from '../../basics/icon';
import { createStyles, spacing } from '../../style';
import { SubSheetRow } from './sub-sheet-row';

export interface SelectOption<Value> {
	value: Value;
	label: string;
	icon?: IconSource;
}

export interface BottomSheetSelectControlProps<Value> {
	label: string;
	icon?: IconSource;
	options: ReadonlyArray<SelectOption<Value>>;
	value?: Value;
	onChange: (value: Value) => void;
	disabled?: boolean;
}

/** A row that shows the selected option, and opens a screen with all options in the same sheet. */
export function BottomSheetSelectControl<Value>({
	label,
	icon,
	options,
	value: chosen,
	onChange,
	disabled = false,
}: BottomSheetSelectControlProps<Value>) {
	const styles = useStyles();
	const chosenLabel = options.find(({ value }) => value === chosen)?.label ?? '';
	return (
		<SubSheetRow
			label={label}
			icon={icon}
			value={chosenLabel}
			separatorType="none"
			accessibilityLabel={sprintf(
				/* translators: accessibility text. 1: the setting, such as "Size". 2: its value. */
				__('%1$s. Currently selected: %2$s'),
				label,
				chosenLabel,
			)}
			accessibilityHint={sprintf(
				/* translators: accessibility text. %s: the setting, such as "Size". */
				__('Navigates to select %s'),
				label,
			)}
			disabled={disabled}
		>
			{(close) => (
				<View style={styles.list}>
					{options.map((option, index) => (
						<OptionCell
							key={index}
							label={option.label}
							icon={option.icon}
							isChosen={option.value === chosen}
							accessibilityHint={__('Double tap to select')}
							onPress={() => {
								close();
								onChange(option.value);
							}}
						/>
					))}
				</View>
			)}
		</SubSheetRow>
	);
}

const useStyles = createStyles(() => ({ list: { paddingHorizontal: spacing.large } }));
