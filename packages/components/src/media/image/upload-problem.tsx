import { offline, refresh, warning } from '@veltrane/icons';
import { Text, View } from 'react-native';
import type { StyleProp, ViewStyle } from 'react-native';

import { Icon } from '../../basics/icon';
import type { IconSource } from '../../basics/icon';
import { createStyles, fontSize, radius, spacing } from '../../style';

interface UploadProblemProps {
	message: string;
	/** It goes on by itself once there is a connection. */
	isPaused?: boolean;
	retryIcon?: IconSource;
	style?: StyleProp<ViewStyle>;
}

/** Fills the place of a picture or a film that is not on the site yet, and tells why. */
export function UploadProblem({
	message,
	isPaused = false,
	retryIcon = refresh,
	style,
}: UploadProblemProps) {
	const styles = useStyles();
	return (
		<View style={[styles.cover, style]}>
			<View style={styles.circle}>
				<Icon icon={isPaused ? offline : retryIcon} style={styles.icon} />
			</View>
			<Text style={styles.message}>{message}</Text>
		</View>
	);
}

/** The same in a line of its own, for what has no picture. */
export function UploadProblemLine({ message }: Pick<UploadProblemProps, 'message'>) {
	const styles = useStyles();
	return (
		<View style={styles.line}>
			<Icon icon={warning} size={16} style={styles.failure} />
			<Text style={[styles.reason, styles.failure]}>{message.replace('\n', ' ')}</Text>
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	cover: {
		position: 'absolute',
		width: '100%',
		height: '100%',
		alignItems: 'center',
		justifyContent: 'center',
		padding: spacing.small,
	},
	circle: { borderRadius: radius.pill, padding: spacing.small, backgroundColor: colors.text },
	icon: { color: colors.background },
	message: {
		marginTop: spacing.tiny,
		fontSize: fontSize.small,
		fontWeight: '600',
		textAlign: 'center',
		color: colors.text,
	},
	line: { flexDirection: 'row', alignItems: 'center', gap: spacing.tiny },
	reason: { flexShrink: 1, fontSize: fontSize.note },
	failure: { color: colors.danger },
}));
