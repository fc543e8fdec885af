import { __ } from '@veltrane/i18n';
import { arrowLeft, arrowRight, check, close } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { I18nManager, Platform, Pressable, Text, useWindowDimensions, View } from 'react-native';

import { Icon } from '../../basics/icon';
import { createStyles, fontSize, spacing, TOUCH_TARGET } from '../../style';
import { backChevron } from './back-chevron';

interface ButtonProps {
	onPress?: () => void;
}

/** Large words don't fit beside each other: then the heading stands under the buttons. */
const useIsStacked = () => useWindowDimensions().fontScale > 1.3;

/** The top of a screen in a sheet: the way back, what the screen is about, and the way on. */
export function NavBar({ children }: { children?: ReactNode }) {
	const styles = useStyles();
	return <View style={useIsStacked() ? styles.stack : styles.bar}>{children}</View>;
}

interface ActionButtonProps extends ButtonProps {
	accessibilityLabel: string;
	accessibilityHint: string;
	children: ReactNode;
}

function ActionButton({ children, ...props }: ActionButtonProps) {
	const styles = useStyles();
	return (
		<Pressable accessibilityRole="button" style={styles.button} {...props}>
			{children}
		</Pressable>
	);
}

const Word = ({ children }: { children: string }) => (
	<Text maxFontSizeMultiplier={2} style={useStyles().word}>
		{children}
	</Text>
);

function LeavingButton({ onPress, children }: ButtonProps & { children: ReactNode }) {
	const styles = useStyles();
	return (
		<View style={useIsStacked() ? styles.first : styles.start}>
			<ActionButton
				onPress={onPress}
				accessibilityLabel={__('Go back')}
				accessibilityHint={__('Navigates to the previous content sheet')}
			>
				{children}
			</ActionButton>
		</View>
	);
}

/** Leads to the screen before. */
NavBar.BackButton = function BackButton({ onPress }: ButtonProps) {
	const styles = useStyles();
	return (
		<LeavingButton onPress={onPress}>
			{Platform.OS === 'ios' ? (
				<>
					<View style={[styles.chevron, I18nManager.isRTL && styles.mirrored]}>
						<Icon icon={backChevron} size={21} style={styles.word} />
					</View>
					<Word>{__('Back')}</Word>
				</>
			) : (
				<Icon icon={I18nManager.isRTL ? arrowRight : arrowLeft} style={styles.arrow} />
			)}
		</LeavingButton>
	);
};

/** Leaves the screen and what was begun there. */
NavBar.DismissButton = function DismissButton({
	onPress,
	iosText = __('Cancel'),
}: ButtonProps & { iosText?: string }) {
	const styles = useStyles();
	return (
		<LeavingButton onPress={onPress}>
			{Platform.OS === 'ios' ? <Word>{iosText}</Word> : <Icon icon={close} style={styles.arrow} />}
		</LeavingButton>
	);
};

NavBar.ApplyButton = function ApplyButton({ onPress }: ButtonProps) {
	const styles = useStyles();
	return (
		<View style={useIsStacked() ? styles.last : styles.end}>
			<ActionButton
				onPress={onPress}
				accessibilityLabel={__('Apply')}
				accessibilityHint={__('Applies the setting')}
			>
				{Platform.OS === 'ios' ? (
					<Word>{__('Apply')}</Word>
				) : (
					<Icon icon={check} style={styles.arrow} />
				)}
			</ActionButton>
		</View>
	);
};

NavBar.Heading = function Heading({ children }: { children?: ReactNode }) {
	const styles = useStyles();
	const isStacked = useIsStacked();
	return (
		<Text
			role="heading"
			numberOfLines={isStacked ? undefined : 1}
			adjustsFontSizeToFit={!isStacked}
			maxFontSizeMultiplier={3}
			style={[styles.heading, isStacked ? styles.under : styles.between]}
		>
			{children}
		</Text>
	);
};

const useStyles = createStyles((colors) => ({
	bar: {
		flexDirection: 'row',
		alignItems: 'center',
		justifyContent: 'center',
		height: TOUCH_TARGET,
	},
	stack: { minHeight: TOUCH_TARGET },
	heading: {
		fontSize: fontSize.heading,
		fontWeight: '600',
		textAlign: 'center',
		color: colors.heading,
	},
	// Across the whole bar, so that it stands in the middle whatever is beside it.
	between: {
		position: 'absolute',
		left: 0,
		right: 0,
		// As wide as an arrow; a word on iOS is wider.
		paddingHorizontal: Platform.OS === 'ios' ? 76 : 56,
	},
	under: {
		marginTop: TOUCH_TARGET,
		paddingHorizontal: spacing.large,
		paddingBottom: spacing.small,
	},
	first: { position: 'absolute', top: 0, start: 0, zIndex: 2 },
	last: { position: 'absolute', top: 0, end: 0, zIndex: 2 },
	start: { flex: 1, alignItems: 'flex-start', zIndex: 2 },
	end: { flex: 1, alignItems: 'flex-end', zIndex: 2 },
	button: {
		flexDirection: 'row',
		alignItems: 'center',
		justifyContent: 'center',
		minHeight: TOUCH_TARGET,
		minWidth: TOUCH_TARGET,
		paddingHorizontal: spacing.large,
	},
	word: { fontSize: fontSize.heading, color: colors.accent },
	chevron: { marginStart: -11 },
	mirrored: { transform: [{ scaleX: -1 }] },
	arrow: { color: colors.text },
}));
