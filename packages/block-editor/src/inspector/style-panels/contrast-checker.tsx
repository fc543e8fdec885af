import { speak } from '@veltrane/a11y';
import { Icon } from '@veltrane/components';
import { parseColor } from '@veltrane/components/plain';
import { createStyles, fontSize, spacing } from '@veltrane/components/style';
import { __ } from '@veltrane/i18n';
import { warning } from '@veltrane/icons';
import { type ReactNode, useEffect } from 'react';
import { Text, View } from 'react-native';

/** The font size, in points, from which on text counts as large. Large text needs less contrast. */
const LARGE_TEXT = 24;

interface ContrastCheckerProps {
	textColor?: string;
	fallbackTextColor?: string;
	backgroundColor?: string;
	fallbackBackgroundColor?: string;
	fontSize?: number;
	/** Overrides what `fontSize` says. */
	isLargeText?: boolean;
}

/** Returns a warning if the contrast between text and background is too low, else undefined. */
export function getContrastAdvice({
	fontSize: size = 0,
	isLargeText = size >= LARGE_TEXT,
	...colors
}: ContrastCheckerProps): string | undefined {
	const text = parseColor(colors.textColor) ?? parseColor(colors.fallbackTextColor);
	const background =
		parseColor(colors.backgroundColor) ?? parseColor(colors.fallbackBackgroundColor);
	if (!text || !background) return undefined;
	// There is no warning for translucent colours, as their visible result depends on what is behind them.
	if (text.alpha() !== 1 || background.alpha() !== 1) return undefined;
	if (text.isReadable(background, { size: isLargeText ? 'large' : 'normal' })) return undefined;
	return background.brightness() < text.brightness()
		? __(
				'This color combination may be hard for people to read. Try using a darker background color and/or a brighter text color.',
			)
		: __(
				'This color combination may be hard for people to read. Try using a brighter background color and/or a darker text color.',
			);
}

/** Shows a warning if a text is hard to read on its background. */
export function ContrastChecker(props: ContrastCheckerProps): ReactNode {
	const { textColor, backgroundColor } = props;
	const advice = getContrastAdvice(props);
	return advice && <Notice key={`${textColor} ${backgroundColor}`}>{advice}</Notice>;
}

function Notice({ children }: { children: string }): ReactNode {
	const styles = useStyles();
	useEffect(() => speak(__('This color combination may be hard for people to read.')), []);
	return (
		<View style={styles.notice}>
			<Icon icon={warning} style={styles.icon} />
			<Text style={styles.text}>{children}</Text>
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	notice: {
		flexDirection: 'row',
		gap: spacing.medium,
		paddingVertical: spacing.medium,
	},
	icon: { color: colors.warning },
	text: { flex: 1, fontSize: fontSize.small, color: colors.warning },
}));
