import type { ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';

import { createStyles, fontSize, radius, spacing } from '../style';

export interface BadgeProps {
	label: string;
	show?: boolean;
	style?: StyleProp<ViewStyle>;
	children?: ReactNode;
}

/** A short label over the corner of the badge's children. */
export function Badge({ label, show = true, style, children }: BadgeProps) {
	const styles = useStyles();
	return (
		<View style={style}>
			{children}
			{show && (
				<View pointerEvents="none" style={styles.badge}>
					<Text style={styles.label}>{label}</Text>
				</View>
			)}
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	badge: {
		position: 'absolute',
		top: spacing.small,
		left: spacing.small,
		paddingVertical: spacing.tiny,
		paddingHorizontal: spacing.small,
		borderRadius: radius.small,
		backgroundColor: colors.bubble,
	},
	label: { fontSize: fontSize.note, color: '#fff' },
}));
