import { useEvent } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { arrowLeft, arrowRight, cancelCircleFilled, close } from '@veltrane/icons';
import { useEffect, useRef, useState } from 'react';
import { I18nManager, Keyboard, Platform, Pressable, Text, TextInput, View } from 'react-native';

import { Button } from '../../toolbar/button';
import { Icon, Ortaglyphs } from '../../basics/icon';
import { createStyles, fontSize, HAIRLINE, radius, spacing, TOUCH_TARGET } from '../../style';

export interface SearchControlProps {
	value: string;
	/** Called with the new text, which is empty when the search is cleared or cancelled. */
	onChange: (value: string) => void;
	placeholder?: string;
	autoFocus?: boolean;
}

/** A search field. On Android, it takes the whole width while it is used. */
export function SearchControl({
	value,
	onChange,
	placeholder = __('Search blocks'),
	autoFocus = false,
}: SearchControlProps) {
	const styles = useStyles();
	const [isActive, setIsActive] = useState(false);
	const field = useRef<TextInput>(null);
	const cancelling = useRef<ReturnType<typeof setTimeout>>(undefined);
	const isIOS = Platform.OS === 'ios';

	const cancel = useEvent(() => {
		clearTimeout(cancelling.current);
		// Waits until the field has handled its current event.
		cancelling.current = setTimeout(() => {
			field.current?.blur();
			onChange('');
			setIsActive(false);
		}, 0);
	});

	useEffect(() => {
		// The property of the field itself would act before a sheet opens, which takes the focus from everything.
		if (autoFocus) field.current?.focus();
	}, [autoFocus]);
	useEffect(() => {
		const subscription = Keyboard.addListener('keyboardDidHide', () => {
			if (Platform.OS === 'android') {
				cancel();
			}
		});
		return () => {
			subscription.remove();
			clearTimeout(cancelling.current);
		};
	}, [cancel]);

	return (
		<Pressable
			accessible={false}
			focusable={false}
			style={styles.container}
			onPress={() => {
				setIsActive(true);
				field.current?.focus();
			}}
		>
			<View style={[styles.bar, isActive && (isIOS ? styles.beforeCancel : styles.flat)]}>
				<View style={styles.side}>
					{isActive && !isIOS ? (
						<Button
							label={__('Cancel search')}
							icon={I18nManager.isRTL ? arrowRight : arrowLeft}
							onClick={cancel}
						/>
					) : (
						<Icon icon={Ortaglyphs.search} style={styles.icon} />
					)}
				</View>
				<TextInput
					ref={field}
					style={styles.field}
					value={value}
					onChangeText={onChange}
					onFocus={() => setIsActive(true)}
					placeholder={placeholder}
					placeholderTextColor={styles.placeholder.color}
				/>
				{value !== '' && (
					<View style={styles.side}>
						<Button
							label={__('Clear search')}
							icon={isIOS ? cancelCircleFilled : close}
							onClick={() => onChange('')}
						/>
					</View>
				)}
			</View>
			{isActive && isIOS && (
				<Pressable
					role="button"
					aria-label={__('Cancel search')}
					accessibilityHint={__('Cancel search')}
					style={styles.cancel}
					onPress={cancel}
				>
					<Text style={styles.cancelText}>{__('Cancel')}</Text>
				</Pressable>
			)}
		</Pressable>
	);
}

const BAR = 36;

const useStyles = createStyles((colors) => ({
	container: { flexDirection: 'row', alignItems: 'center', minHeight: 48 },
	bar: {
		flexGrow: 1,
		flexShrink: 1,
		flexDirection: 'row',
		alignItems: 'center',
		minHeight: BAR,
		marginHorizontal: spacing.large,
		borderRadius: radius.medium,
		backgroundColor: colors.fill,
	},
	beforeCancel: { marginEnd: 0 },
	flat: {
		minHeight: 48,
		marginHorizontal: 0,
		borderRadius: 0,
		borderBottomWidth: HAIRLINE,
		borderColor: colors.field,
		backgroundColor: 'transparent',
	},
	side: {
		// Buttons grow. In a column, they would make the bar higher.
		flexDirection: 'row',
		width: TOUCH_TARGET,
		// The button responds to touches in a higher area than the visible bar.
		marginVertical: (BAR - TOUCH_TARGET) / 2,
		alignItems: 'center',
		justifyContent: 'center',
	},
	icon: { color: colors.icon },
	field: {
		flexGrow: 1,
		flexShrink: 1,
		minWidth: 0,
		padding: 0,
		fontSize: fontSize.heading,
		color: colors.text,
	},
	placeholder: { color: colors.secondaryText },
	cancel: { alignSelf: 'stretch', justifyContent: 'center', paddingHorizontal: spacing.large },
	cancelText: { fontSize: fontSize.heading, color: colors.accent },
}));
