import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { Platform, Pressable, Text, View } from 'react-native';

import { createStyles, fontSize, HAIRLINE, spacing, TOUCH_TARGET } from '../../style';

export interface SheetHeaderProps {
	title?: string;
	leftButton?: ReactNode;
	rightButton?: ReactNode;
	/** Replaces the title and the buttons beside it. */
	header?: ReactNode;
	hideHeader?: boolean;
	withHeaderSeparator?: boolean;
	/** Whether a full-screen sheet has a grip on Android. All other sheets always have one. */
	allowDragIndicator?: boolean;
}

/** The top of a sheet: the grip for dragging, the title and the buttons. */
export function SheetHeader({
	title,
	leftButton,
	rightButton,
	header,
	hideHeader = false,
	withHeaderSeparator = false,
	allowDragIndicator = false,
	isFullScreen,
	onClose,
}: SheetHeaderProps & { isFullScreen: boolean; onClose: () => void }) {
	const styles = useStyles();
	const hasGrip = Platform.OS === 'ios' || !isFullScreen || allowDragIndicator;
	const grip = <View style={styles.grip} />;
	return (
		<>
			{hasGrip &&
				(Platform.OS === 'ios' ? (
					// On iOS, the grip is a button with a name, because there is no back key, and voice
					// control needs a name to say.
					<Pressable
						role="button"
						aria-label={__('Close')}
						onPress={onClose}
						style={styles.gripButton}
					>
						{grip}
					</Pressable>
				) : (
					grip
				))}
			{hideHeader ? (
				<View style={styles.gap} />
			) : (
				(header ?? (
					<View style={styles.row}>
						<View style={styles.side}>{leftButton}</View>
						<Text role="heading" maxFontSizeMultiplier={3} style={styles.title}>
							{title}
						</Text>
						<View style={[styles.side, styles.end]}>{rightButton}</View>
					</View>
				))
			)}
			{!hideHeader && withHeaderSeparator && <View style={styles.separator} />}
		</>
	);
}

const useStyles = createStyles((colors) => ({
	gripButton: { alignSelf: 'center' },
	grip: {
		alignSelf: 'center',
		width: 36,
		height: 4,
		marginVertical: 6,
		borderRadius: 2,
		backgroundColor: colors.separator,
	},
	gap: { height: spacing.small },
	row: { flexDirection: 'row', alignItems: 'center', minHeight: TOUCH_TARGET },
	side: { flex: 1, alignItems: 'flex-start' },
	end: { alignItems: 'flex-end' },
	title: {
		flex: 2,
		fontSize: fontSize.heading,
		fontWeight: '600',
		textAlign: 'center',
		color: colors.heading,
	},
	separator: { height: HAIRLINE, backgroundColor: colors.separator },
}));
