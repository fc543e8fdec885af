import { type IconRecord, type IconSource, normalizeIconObject } from '@veltrane/blocks';
import { Icon } from '@veltrane/components';
import { createStyles, fontSize, radius, spacing } from '@veltrane/components/style';
import { usePreferredColorScheme } from '@veltrane/compose';
import type { ReactNode } from 'react';
import {
	type StyleProp,
	Text,
	type TextStyle,
	View,
	type ViewProps,
	type ViewStyle,
} from 'react-native';

export interface WarningProps extends ViewProps {
	title?: string;
	message?: string;
	icon?: IconSource | Partial<IconRecord>;
	iconClass?: string;
	actions?: readonly ReactNode[];
	containerStyle?: StyleProp<ViewStyle>;
	titleStyle?: StyleProp<TextStyle>;
	messageStyle?: StyleProp<TextStyle>;
}

const useStyles = createStyles((colors) => ({
	container: {
		alignItems: 'center',
		gap: spacing.small,
		padding: spacing.large,
		borderRadius: radius.small,
		backgroundColor: colors.well,
	},
	title: { fontSize: 14, fontWeight: '600', textAlign: 'center', color: colors.text },
	message: { fontSize: fontSize.note, textAlign: 'center', color: colors.secondaryText },
	icon: { color: colors.icon },
}));

/** A box in place of a block's content that explains a problem and offers actions. */
export function Warning({
	title,
	message,
	icon,
	iconClass,
	actions,
	containerStyle,
	titleStyle,
	messageStyle,
	children: _children,
	...viewProps
}: WarningProps): ReactNode {
	const styles = useStyles();
	const scheme = usePreferredColorScheme();
	const normalized = icon ? normalizeIconObject(icon) : undefined;
	return (
		<View {...viewProps} style={[styles.container, containerStyle]}>
			{normalized && (
				<Icon
					icon={normalized.src ?? normalized}
					size={24}
					className={iconClass ?? `warning-icon-${scheme}`}
					style={styles.icon}
				/>
			)}
			{title ? <Text style={[styles.title, titleStyle]}>{title}</Text> : null}
			{message ? <Text style={[styles.message, messageStyle]}>{message}</Text> : null}
			{actions}
		</View>
	);
}
