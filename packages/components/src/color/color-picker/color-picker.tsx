import { useEvent } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { check, close } from '@veltrane/icons';
import { useEffect, useRef, useState } from 'react';
import type { ReactNode } from 'react';
import { Platform, Pressable, Text, useWindowDimensions, View } from 'react-native';

import type { SheetContext } from '../../sheet/bottom-sheet/context';
import { MAX_WIDTH } from '../../sheet/bottom-sheet/sheet-size';
import { Icon } from '../../basics/icon';
import type { IconSource } from '../../basics/icon';
import {
	createStyles,
	fontSize,
	HAIRLINE,
	radius,
	spacing,
	useColors,
	MONOSPACE,
} from '../../style';
import { readHsv, toCode, toHex } from './hsv-color';
import type { HsvColor } from './hsv-color';
import { HsvColorPicker } from './hsv-color-picker';

type SheetProps = Pick<
	SheetContext,
	| 'isBottomSheetContentScrolling'
	| 'onHandleClosingBottomSheet'
	| 'shouldEnableBottomSheetMaxHeight'
	| 'shouldEnableBottomSheetScroll'
> &
	Partial<Pick<SheetContext, 'onHandleHardwareButtonPress'>>;

export interface ColorPickerProps extends SheetProps {
	/** The colour that the picker starts with, and that is restored if no other colour is applied. */
	activeColor?: string;
	isGradientColor?: boolean;
	/** Called with every colour that the user tries, and in the end with the applied or the restored colour. */
	setColor: (color: string | undefined) => void;
	onNavigationBack: () => void;
	/** Called when the user has left the picker, or has closed the sheet that shows it. */
	onBottomSheetClosed?: () => void;
	/** Shown instead of the colour's code. */
	bottomLabelText?: ReactNode;
}

const START: HsvColor = { hue: 0, saturation: 0.5, value: 0.5 };

/** A picker for any colour. The colour is used at once as a preview, but only "Apply" keeps it. */
export function ColorPicker({
	activeColor,
	isGradientColor = false,
	setColor,
	onNavigationBack,
	onBottomSheetClosed,
	bottomLabelText,
	isBottomSheetContentScrolling,
	onHandleClosingBottomSheet,
	onHandleHardwareButtonPress,
	shouldEnableBottomSheetMaxHeight,
	shouldEnableBottomSheetScroll,
}: ColorPickerProps) {
	const styles = useStyles();
	const { danger, accent } = useColors();
	const width = Math.min(useWindowDimensions().width, MAX_WIDTH) - 2 * spacing.large;
	const [saved] = useState(activeColor);
	const start = isGradientColor ? undefined : saved;
	const [color, setHsv] = useState(() => (start ? readHsv(start) : START));
	const [isChanged, setIsChanged] = useState(false);
	// A colour that the user hasn't changed keeps its original notation.
	const current = !isChanged && start ? start : toHex(color);
	const isLeft = useRef(false);

	const change = (part: Partial<HsvColor>) => {
		// A finger may still move on the pad after the picker has been left.
		if (!isLeft.current) {
			const next = { ...color, ...part };
			setHsv(next);
			setIsChanged(true);
			setColor(toHex(next));
		}
	};

	const press = (part: Partial<HsvColor>) => {
		if (!isBottomSheetContentScrolling) {
			change(part);
		}
	};

	const holdSheet = () => shouldEnableBottomSheetScroll(false);
	const freeSheet = useEvent(() => shouldEnableBottomSheetScroll(true));

	const leaveWith = (chosen: string | undefined) => {
		isLeft.current = true;
		onNavigationBack();
		onHandleClosingBottomSheet(null);
		shouldEnableBottomSheetMaxHeight(true);
		setColor(chosen);
		onBottomSheetClosed?.();
	};

	const restore = useEvent(() => {
		isLeft.current = true;
		if (saved) {
			setColor(saved);
		}
		onBottomSheetClosed?.();
	});
	const goBack = useEvent(() => {
		leaveWith(saved);
		return false;
	});
	const begin = useEvent(() => {
		shouldEnableBottomSheetMaxHeight(false);
		onHandleClosingBottomSheet(restore);
		onHandleHardwareButtonPress?.(goBack);
	});
	useEffect(() => {
		begin();
		return freeSheet;
	}, [begin, freeSheet]);

	return (
		<>
			<HsvColorPicker
				currentColor={toHex(color)}
				satValPickerSize={{ width, height: 200 }}
				satValPickerBorderRadius={radius.medium}
				satValPickerSliderSize={32}
				satValPickerHue={color.hue}
				satValPickerSaturation={color.saturation}
				satValPickerValue={color.value}
				onSatValPickerDragStart={holdSheet}
				onSatValPickerDragMove={change}
				onSatValPickerDragEnd={freeSheet}
				onSatValPickerPress={press}
				huePickerBarWidth={width}
				huePickerBarHeight={8}
				huePickerBorderRadius={radius.medium}
				huePickerHue={color.hue}
				onHuePickerDragStart={holdSheet}
				onHuePickerDragMove={change}
				onHuePickerDragEnd={freeSheet}
				onHuePickerPress={press}
			/>
			<View style={styles.footer}>
				<FooterButton
					label={__('Cancel')}
					icon={close}
					color={danger}
					onPress={() => leaveWith(saved)}
				/>
				{bottomLabelText ? (
					<Text style={styles.note}>{bottomLabelText}</Text>
				) : (
					<Text selectable style={styles.code}>
						{toCode(current)}
					</Text>
				)}
				<FooterButton
					label={__('Apply')}
					icon={check}
					color={accent}
					onPress={() => leaveWith(current)}
				/>
			</View>
		</>
	);
}

interface FooterButtonProps {
	label: string;
	/** Replaces the label on Android. */
	icon: IconSource;
	color: string;
	onPress: () => void;
}

/** In large letters, the buttons stand one below the other. Neither takes touches on the other. */
const hitSlop = { top: spacing.small, bottom: spacing.small, left: 22, right: 22 };

function FooterButton({ label, icon, color, onPress }: FooterButtonProps) {
	const styles = useStyles();
	return (
		<Pressable
			accessibilityRole="button"
			accessibilityLabel={label}
			hitSlop={hitSlop}
			onPress={onPress}
		>
			{Platform.OS === 'ios' ? (
				<Text style={[styles.word, { color }]}>{label}</Text>
			) : (
				<Icon icon={icon} style={{ color }} />
			)}
		</Pressable>
	);
}

const useStyles = createStyles((colors) => ({
	footer: {
		flexDirection: 'row',
		flexWrap: 'wrap',
		alignItems: 'center',
		justifyContent: 'space-between',
		rowGap: spacing.large,
		marginTop: spacing.large,
		padding: spacing.large,
		borderTopWidth: HAIRLINE,
		borderColor: colors.separator,
	},
	note: {
		fontSize: fontSize.heading,
		lineHeight: 24,
		textAlign: 'center',
		color: colors.secondaryText,
	},
	code: {
		fontFamily: MONOSPACE,
		fontSize: fontSize.heading,
		color: colors.heading,
	},
	word: { fontSize: fontSize.body },
}));
