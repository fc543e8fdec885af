import { __ } from '@veltrane/i18n';
import { arrowLeft, arrowRight, check, close } from '@veltrane/icons';
import { createContext, useCallback, useContext, useMemo, useRef, useState } from 'react';
import type { ReactNode } from 'react';
import { I18nManager, Platform, Pressable, Text, useWindowDimensions, View } from 'react-native';
import type { LayoutChangeEvent } from 'react-native';

import { Icon } from '../../basics/icon';
import { createStyles, fontSize, spacing, TOUCH_TARGET } from '../../style';
import { arrange } from './arrangement';
import type { Arrangement, Widths } from './arrangement';
import { backChevron } from './back-chevron';

interface ButtonProps {
	onPress?: () => void;
}

interface Bar extends Arrangement {
	tellWidth: (part: keyof Widths, width: number) => void;
}

const BarContext = createContext<Bar>({ lines: 1, isStacked: false, tellWidth() {} });

/** Returns an `onLayout` handler that tells the bar how wide one of its buttons is. */
function useRuler(part: 'start' | 'end') {
	const { tellWidth } = useContext(BarContext);
	return ({ nativeEvent }: LayoutChangeEvent) => tellWidth(part, nativeEvent.layout.width);
}

/**
 * The bar at the top of a screen in a sheet: a button to leave the screen, a heading, and a button that
 * applies the changes. The width of their texts depends on the language, the phone and its text size. Parts
 * that don't fit beside each other are placed below each other.
 */
export function NavBar({ children }: { children?: ReactNode }) {
	const [widths, setWidths] = useState<Widths>({ bar: Infinity, start: 0, heading: 0, end: 0 });
	const tellWidth = useCallback((part: keyof Widths, width: number) => {
		setWidths((former) => (former[part] === width ? former : { ...former, [part]: width }));
	}, []);
	const { lines, isStacked } = arrange(widths);
	const bar = useMemo(() => ({ lines, isStacked, tellWidth }), [lines, isStacked, tellWidth]);
	return (
		<BarContext value={bar}>
			<View
				style={{ minHeight: lines * TOUCH_TARGET }}
				onLayout={({ nativeEvent }) => tellWidth('bar', nativeEvent.layout.width)}
			>
				{children}
			</View>
		</BarContext>
	);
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
		<View style={styles.start} onLayout={useRuler('start')}>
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

/** A button that returns to the previous screen. */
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

/** A button that leaves the screen and discards its changes. */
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
	const { lines } = useContext(BarContext);
	return (
		<View style={[styles.end, { top: (lines - 1) * TOUCH_TARGET }]} onLayout={useRuler('end')}>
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
	const { lines, isStacked, tellWidth } = useContext(BarContext);
	const { fontScale } = useWindowDimensions();
	const known = useRef({ children, fontScale, width: 0 });
	const measure = ({ nativeEvent }: LayoutChangeEvent) => {
		const { width } = nativeEvent.layout;
		const isSame = known.current.children === children && known.current.fontScale === fontScale;
		// A heading with a line break is narrower than the same heading on one line, so the greatest measured
		// width counts.
		known.current = {
			children,
			fontScale,
			width: isSame ? Math.max(known.current.width, width) : width,
		};
		tellWidth('heading', known.current.width);
	};
	return (
		<View style={[styles.line, isStacked && [styles.under, { marginTop: lines * TOUCH_TARGET }]]}>
			<Text
				role="heading"
				numberOfLines={isStacked ? undefined : 1}
				maxFontSizeMultiplier={3}
				style={styles.heading}
				onLayout={measure}
			>
				{children}
			</Text>
		</View>
	);
};

const useStyles = createStyles((colors) => ({
	// Keeps the heading in the middle, whatever is beside it.
	line: {
		flexDirection: 'row',
		alignItems: 'center',
		justifyContent: 'center',
		minHeight: TOUCH_TARGET,
	},
	under: { minHeight: 0, paddingHorizontal: spacing.large, paddingBottom: spacing.small },
	heading: {
		flexShrink: 1,
		fontSize: fontSize.heading,
		fontWeight: '600',
		textAlign: 'center',
		color: colors.heading,
	},
	start: { position: 'absolute', top: 0, start: 0, zIndex: 2 },
	end: { position: 'absolute', end: 0, zIndex: 2 },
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
