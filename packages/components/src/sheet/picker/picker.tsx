import { __ } from '@veltrane/i18n';
import { Fragment, useImperativeHandle, useState } from 'react';
import type { Ref } from 'react';
import { View } from 'react-native';

import { BottomSheet } from '../bottom-sheet/bottom-sheet';
import { Cell } from '../../controls/cell';
import type { IconSource } from '../../basics/icon';
import { PanelBody } from '../panel';
import { createStyles, spacing } from '../../style';
import { TextControl } from '../../controls/text-fields/text-control';

/** An option in a list. Callers may add their own fields. */
export interface PickerOption<Value = string> {
	value: Value;
	label: string;
	icon?: IconSource;
	disabled?: boolean;
	/** Draws a line above the option, unless it is the only one. */
	separated?: boolean;
}

export interface PickerHandle {
	/** Opens the list. */
	presentPicker(): void;
}

export interface PickerProps<Value> {
	ref?: Ref<PickerHandle>;
	options: ReadonlyArray<PickerOption<Value>>;
	/** Called with the chosen value before the list closes. */
	onChange: (value: Value) => void;
	title?: string;
	leftAlign?: boolean;
	hideCancelButton?: boolean;
	testID?: string;
}

/** A list of options in a sheet, which the caller opens through the `ref`. */
export function Picker<Value>({ ref, testID, ...props }: PickerProps<Value>) {
	/** Undefined until the list is opened for the first time. Most lists never are, and so render nothing. */
	const [isVisible, setIsVisible] = useState<boolean>();
	const close = () => setIsVisible(false);
	useImperativeHandle(ref, () => ({ presentPicker: () => setIsVisible(true) }), []);
	if (isVisible === undefined) {
		return null;
	}
	return (
		<BottomSheet
			accessibilityLabel={props.title || __('Options')}
			hideHeader
			isVisible={isVisible}
			onClose={close}
			testID={testID}
			contentStyle={EDGE_TO_EDGE}
		>
			<Options {...props} onClose={close} />
		</BottomSheet>
	);
}

function Options<Value>({
	options,
	onChange,
	onClose,
	title,
	leftAlign,
	hideCancelButton = false,
}: Omit<PickerProps<Value>, 'ref' | 'testID'> & { onClose: () => void }) {
	const styles = useStyles();
	return (
		<PanelBody title={title}>
			{options.map(({ value, label, icon, disabled, separated }) => (
				<Fragment key={`${label}-${String(value)}`}>
					{separated && options.length > 1 && <View style={styles.separator} />}
					<Cell
						icon={icon}
						label={label}
						leftAlign={leftAlign}
						separatorType="none"
						disabled={disabled}
						style={disabled && styles.disabled}
						onPress={() => {
							onChange(value);
							onClose();
						}}
					/>
				</Fragment>
			))}
			{!hideCancelButton && (
				<TextControl label={__('Cancel')} separatorType="none" onPress={onClose} />
			)}
		</PanelBody>
	);
}

const EDGE_TO_EDGE = { paddingHorizontal: 0 };

const useStyles = createStyles((colors) => ({
	separator: {
		height: 1,
		marginVertical: spacing.small,
		marginHorizontal: -spacing.large,
		backgroundColor: colors.separator,
	},
	disabled: { opacity: 0.3 },
}));
