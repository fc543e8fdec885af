import { __, sprintf } from '@veltrane/i18n';
import { useContext, useEffect, useRef, useState } from 'react';
import type { ReactNode } from 'react';
import {
	AccessibilityInfo,
	Platform,
	Pressable,
	Text,
	TextInput,
	useWindowDimensions,
} from 'react-native';

import { BottomSheetContext } from '../../sheet/bottom-sheet/context';
import { createStyles, fontSize, radius, spacing } from '../../style';
import { clamp, removeNonDigit, toFixed } from './number-text';

export interface RangeTextInputProps {
	label?: string;
	value: number;
	min?: number;
	max?: number;
	decimalNum?: number;
	onChange: (value: number) => void;
	/** Content within the frame, after the field. */
	children?: ReactNode;
}

interface Draft {
	text: string;
	/**
	 * The value before the user began to type, and those that were typed. If the row gets any other value,
	 * that value replaces the typed text.
	 */
	values: readonly number[];
}

/** A text field for a number. Each key stroke changes the value. */
export function RangeTextInput({
	label,
	value,
	min,
	max,
	decimalNum = 0,
	onChange,
	children,
}: RangeTextInputProps) {
	const styles = useStyles();
	const { fontScale } = useWindowDimensions();
	const { isInPage } = useContext(BottomSheetContext);
	const field = useRef<TextInput>(null);
	const [hasFocus, setHasFocus] = useState(false);
	const [draft, setDraft] = useState<Draft>();

	useEffect(() => {
		if (hasFocus) {
			field.current?.focus();
		}
	}, [hasFocus]);

	const type = (typed: string) => {
		const text = removeNonDigit(typed, decimalNum);
		const next = clamp(toFixed(text, decimalNum), min, max);
		setDraft({ text, values: [...(draft?.values ?? [value]), next] });
		AccessibilityInfo.announceForAccessibility(
			/* translators: %s: a number. */
			sprintf(__('Current value is %s'), String(next)),
		);
		onChange(next);
	};

	const text = draft?.values.includes(value) ? draft.text : String(toFixed(value, decimalNum));
	const isIOS = Platform.OS === 'ios';
	const frameStyle = [isIOS ? styles.box : styles.line, hasFocus && styles.focused];
	const textStyle = [
		styles.text,
		{ width: 50 * Math.max(1, fontScale) },
		isIOS && Boolean(children) && styles.separated,
	];
	return (
		<Pressable
			accessible={false}
			// In the browser edition, the Tab key skips this frame and stops at the text field inside, which
			// has a label.
			tabIndex={isInPage ? -1 : undefined}
			style={[styles.frame, isIOS && frameStyle]}
			onPress={() => setHasFocus(true)}
		>
			{isIOS || isInPage || hasFocus ? (
				<TextInput
					ref={field}
					accessibilityLabel={label}
					style={[textStyle, !isIOS && frameStyle]}
					value={text}
					onChangeText={type}
					onFocus={() => setHasFocus(true)}
					onBlur={() => {
						setHasFocus(false);
						setDraft(undefined);
					}}
					keyboardType="numeric"
					returnKeyType="done"
					// On Android, a field that isn't on the screen yet gets no keyboard by `focus`.
					autoFocus={hasFocus}
					numberOfLines={1}
					// The first tap must reach the frame, which then focuses the field.
					pointerEvents={isInPage || hasFocus ? 'auto' : 'none'}
				/>
			) : (
				<Text numberOfLines={1} ellipsizeMode="clip" style={[textStyle, frameStyle]}>
					{text}
				</Text>
			)}
			{children}
		</Pressable>
	);
}

const useStyles = createStyles((colors) => ({
	frame: { flexDirection: 'row', alignItems: 'center' },
	box: { borderWidth: 1, borderRadius: radius.small, borderColor: colors.field },
	line: { borderBottomWidth: 1, borderColor: colors.field },
	focused: { borderColor: colors.accent },
	text: {
		padding: spacing.tiny,
		fontSize: fontSize.heading,
		textAlign: 'center',
		color: colors.text,
	},
	separated: { borderEndWidth: 1, borderEndColor: colors.outline },
}));
