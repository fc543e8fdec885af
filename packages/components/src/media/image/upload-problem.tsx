import { offline, refresh, warning } from '@veltrane/icons';
import { Text, View } from 'react-native';
import type { StyleProp, ViewStyle } from 'react-native';

import { Icon } from '../../basics/icon';
import type { IconSource } from '../../basics/icon';
import { createStyles, fontSize, radius, spacing } from '../../style';

interface UploadProblemProps {
	message: string;
	/** Whether the upload continues by itself once there is a connection. */
	isPaused?: boolean;
	retryIcon?: IconSource;
	style?: StyleProp<ViewStyle>;
}

/** Covers a picture or video that isn't on the site yet, and tells why its upload has stopped. */
export function UploadProblem({
	message,
	isPaused = false,
	retryIcon = refresh,
	style,
}: UploadProblemProps) {
	const styles = useStyles();
	return (
		<View style={[styles.cover, style]}>
			<View style={styles.middle}>
				<View style={styles.circle}>
					<Icon icon={isPaused ? offline : retryIcon} style={styles.icon} />
				</View>
			</View>
			<Text style={styles.message}>{message}</Text>
		</View>
	);
}

/** Shows on a line of its own why an upload has stopped, for blocks without a picture. */
export function UploadProblemLine({ message }: Pick<UploadProblemProps, 'message'>) {
	const styles = useStyles();
	return (
		<View style={styles.line}>
			<Icon icon={warning} size={16} style={styles.sign} />
			<Text style={styles.reason}>{message.replace('\n', ' ')}</Text>
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	cover: {
		position: 'absolute',
		width: '100%',
		height: '100%',
		// If the letters are so large that the message doesn't fit below the circle, the message wraps into a
		// second column, which is outside the cover and hidden.
		flexWrap: 'wrap',
		overflow: 'hidden',
		justifyContent: 'center',
		paddingVertical: spacing.small,
	},
	middle: { width: '100%', alignItems: 'center' },
	circle: { borderRadius: radius.pill, padding: spacing.small, backgroundColor: colors.text },
	icon: { color: colors.background },
	message: {
		width: '100%',
		paddingHorizontal: spacing.small,
		marginTop: spacing.tiny,
		fontSize: fontSize.small,
		fontWeight: '600',
		textAlign: 'center',
		color: colors.text,
	},
	line: { flexDirection: 'row', alignItems: 'center', gap: spacing.tiny },
	sign: { flexShrink: 0, color: colors.danger },
	reason: { flexShrink: 1, fontSize: fontSize.note, color: colors.danger },
}));
