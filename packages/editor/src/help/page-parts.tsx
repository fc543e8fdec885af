import { createStyles, fontSize, radius, spacing } from '@veltrane/components/style';
import { usePreferredColorScheme } from '@veltrane/compose';
import type { ReactNode } from 'react';
import { Image, type ImageSourcePropType, Text, View } from 'react-native';

const useStyles = createStyles((colors) => ({
	padded: { paddingHorizontal: spacing.large },
	title: { color: colors.heading, fontSize: 28, fontWeight: '600', marginBottom: spacing.large },
	headingRow: {
		flexDirection: 'row',
		alignItems: 'center',
		gap: spacing.small,
		marginBottom: spacing.small,
	},
	heading: { flexShrink: 1, color: colors.heading, fontSize: fontSize.heading, fontWeight: '700' },
	body: {
		color: colors.text,
		fontSize: fontSize.heading,
		lineHeight: 24,
		marginBottom: spacing.large,
	},
	// The badge has the same colour in the light and the dark scheme, as white text on the dark scheme's
	// accent colour is hard to read.
	badge: {
		borderRadius: radius.medium,
		paddingHorizontal: 6,
		paddingVertical: 2,
		backgroundColor: '#c9356e',
	},
	badgeText: { color: '#fff', fontSize: 12, fontWeight: '600' },
	frame: {
		// Without a width, a phone takes the margin off the picture's height, and then narrows the picture.
		width: '100%',
		aspectRatio: 390 / 240,
		marginBottom: spacing.huge,
		backgroundColor: colors.well,
		borderWidth: 1,
		borderColor: colors.separator,
	},
	image: { width: '100%', height: '100%' },
}));

/** Adds space at both sides of texts. Pictures are placed outside of it, and reach the edges. */
export const Padded = ({ children }: { children: ReactNode }): ReactNode => (
	<View style={useStyles().padded}>{children}</View>
);

export const HelpDetailTitle = ({ text }: { text: string }): ReactNode => (
	<Text selectable accessibilityRole="header" style={useStyles().title}>
		{text}
	</Text>
);

export const HelpDetailBodyText = ({ text }: { text: string }): ReactNode => (
	<Text selectable style={useStyles().body}>
		{text}
	</Text>
);

function HelpDetailBadge({ text }: { text: string }): ReactNode {
	const styles = useStyles();
	return (
		<View style={styles.badge}>
			<Text style={styles.badgeText}>{text}</Text>
		</View>
	);
}

export function HelpDetailSectionHeadingText({
	text,
	badge,
}: {
	text: string;
	badge?: string;
}): ReactNode {
	const styles = useStyles();
	return (
		<View style={styles.headingRow}>
			{badge && <HelpDetailBadge text={badge} />}
			<Text selectable accessibilityRole="header" style={styles.heading}>
				{text}
			</Text>
		</View>
	);
}

interface HelpDetailImageProps {
	/** The result of importing a picture file: an address in a browser, and a number on a phone. */
	source: string;
	sourceDarkMode?: string;
	/** Without a label, screen readers skip the picture. */
	accessibilityLabel?: string;
}

export function HelpDetailImage({
	source,
	sourceDarkMode,
	accessibilityLabel,
}: HelpDetailImageProps): ReactNode {
	const styles = useStyles();
	const shown = (usePreferredColorScheme() === 'dark' && sourceDarkMode) || source;
	return (
		<View style={styles.frame}>
			<Image
				source={shown as ImageSourcePropType}
				accessible={accessibilityLabel !== undefined}
				accessibilityLabel={accessibilityLabel}
				style={styles.image}
			/>
		</View>
	);
}
