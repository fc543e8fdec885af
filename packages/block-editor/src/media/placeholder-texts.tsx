// The texts in a block that has no content yet. They look the same in all types of blocks.
import {
	TOUCH_TARGET,
	createStyles,
	fontSize,
	spacing,
	useColors,
} from '@veltrane/components/style';
import type { ComponentProps, ReactNode } from 'react';
import { Text, View } from 'react-native';
import { BlockIcon } from '../toolbar/block-controls';

interface PlaceholderTitleProps {
	icon?: ComponentProps<typeof BlockIcon>['icon'];
	children: string;
}

/** The name of the block, with its icon. */
export function PlaceholderTitle({ icon, children }: PlaceholderTitleProps): ReactNode {
	const styles = useStyles();
	const colors = useColors();
	return (
		<View style={styles.header}>
			{icon && <BlockIcon icon={icon} size={24} fill={colors.icon} />}
			<Text style={styles.title}>{children}</Text>
		</View>
	);
}

/** Says what a tap on the block does. The text is high enough to be touched easily. */
export const PlaceholderAction = ({ children }: { children: string }): ReactNode => {
	const styles = useStyles();
	return (
		<View style={styles.action}>
			<Text style={styles.actionText}>{children}</Text>
		</View>
	);
};

const useStyles = createStyles((colors) => ({
	header: { flexDirection: 'row', alignItems: 'center', gap: spacing.small },
	title: { flexShrink: 1, fontSize: fontSize.heading, color: colors.text },
	action: {
		minHeight: TOUCH_TARGET,
		justifyContent: 'center',
		paddingHorizontal: spacing.medium,
	},
	actionText: {
		fontSize: fontSize.heading,
		fontWeight: '500',
		textAlign: 'center',
		color: colors.accent,
	},
}));
