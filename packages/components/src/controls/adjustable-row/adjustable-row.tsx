import { __, sprintf } from '@veltrane/i18n';
import { type ReactNode, useContext } from 'react';
import { Platform, View } from 'react-native';
import { BottomSheetContext } from '../../sheet/bottom-sheet/context';

export interface AdjustableRowProps {
	label?: string;
	/** The name of the property that has this value, such as "Width". Screen readers say it after the label. */
	settingLabel?: string;
	value: number;
	/** The unit as screen readers say it after the value. */
	unitLabel?: string;
	openUnitPicker?: () => void;
	disabled?: boolean;
	onIncrement: () => void;
	onDecrement: () => void;
	children: ReactNode;
}

/** The steps and the double tap. iOS has them for every adjustable view, and would offer these again by their names. */
const ACTIONS =
	Platform.OS === 'ios'
		? undefined
		: [{ name: 'increment' }, { name: 'decrement' }, { name: 'activate' }];

/** A row with a number, which screen readers treat as a single adjustable control. */
export function AdjustableRow({
	label = '',
	settingLabel = 'Value',
	value,
	unitLabel = '',
	openUnitPicker,
	disabled = false,
	onIncrement,
	onDecrement,
	children,
}: AdjustableRowProps) {
	const act = (action: string) => {
		if (action === 'increment') {
			onIncrement();
		} else if (action === 'decrement') {
			onDecrement();
		} else {
			openUnitPicker?.();
		}
	};
	const { isInPage } = useContext(BottomSheetContext);
	return (
		<View
			accessible
			accessibilityRole="adjustable"
			// Phones would say this text after the label, which already contains the value. iOS would also
			// say it after each step, before the script has updated it.
			aria-valuetext={isInPage ? `${value} ${unitLabel}`.trim() : undefined}
			aria-disabled={disabled}
			accessibilityActions={disabled ? undefined : ACTIONS}
			onAccessibilityAction={
				disabled ? undefined : ({ nativeEvent }) => act(nativeEvent.actionName)
			}
			// iOS doesn't take "activate" for a double tap. Without this function, it would touch the middle of the
			// row, where a button may be.
			onAccessibilityTap={() => !disabled && openUnitPicker?.()}
			accessibilityLabel={
				isInPage
					? label
					: sprintf(
							/* translators: accessibility text. 1: the row's label. 2: the setting. 3: its value. 4: its unit. */
							__('%1$s. %2$s is %3$s %4$s.'),
							label,
							settingLabel,
							String(value),
							unitLabel,
						)
			}
			accessibilityHint={openUnitPicker ? __('double-tap to change unit') : ''}
		>
			<View accessibilityElementsHidden importantForAccessibility="no-hide-descendants">
				{children}
			</View>
		</View>
	);
}
