import { __, sprintf } from '@veltrane/i18n';
import { View } from 'react-native';

import { Cell, Chevron } from '../../controls/cell';
import { OptionCell } from '../../controls/choice-cells';
import type { IconSource } from '../../basics/icon';
import { NavBar } from '../nav-bar';
import { SubSheet, useSubSheet } from '../sheet-navigation';
import { createStyles, spacing } from '../../style';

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

/** A row that shows the chosen option; the options have a screen of their own in the same sheet. */
export function BottomSheetSelectControl<Value>({
	label,
	icon,
	options,
	value: chosen,
	onChange,
	disabled = false,
}: BottomSheetSelectControlProps<Value>) {
	const styles = useStyles();
	const { isShown, open, close } = useSubSheet();
	const chosenLabel = options.find(({ value }) => value === chosen)?.label ?? '';
	return (
		<SubSheet
			showSheet={isShown}
			navigationButton={
				<Cell
					label={label}
					icon={icon}
					value={chosenLabel}
					separatorType="none"
					accessibilityRole="button"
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
					onPress={open}
				>
					{!disabled && <Chevron />}
				</Cell>
			}
		>
			<NavBar>
				<NavBar.BackButton onPress={close} />
				<NavBar.Heading>{label}</NavBar.Heading>
			</NavBar>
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
		</SubSheet>
	);
}

const useStyles = createStyles(() => ({ list: { paddingHorizontal: spacing.large } }));
