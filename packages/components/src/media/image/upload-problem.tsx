import { offline, refresh } from '@veltrane/icons';
import { Text, View } from 'react-native';

import { Icon } from '../../basics/icon';
import type { IconSource } from '../../basics/icon';
import { createStyles, fontSize, radius, spacing } from '../../style';

interface UploadProblemProps {
	message: string;
	/** It goes on by itself once there is a connection. */
	isPaused: boolean;
	retryIcon?: IconSource;
}

/** Lies over a picture that is not on the site yet, and tells why. */
export function UploadProblem({ message, isPaused, retryIcon = refresh }: UploadProblemProps) {
	const styles = useStyles();
	return (
		<View style={styles.veil}>
			<View style={styles.circle}>
				<Icon icon={isPaused ? offline : retryIcon} style={styles.icon} />
			</View>
			<Text style={styles.message}>{message}</Text>
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	veil: {
		position: 'absolute',
		width: '100%',
		height: '100%',
		alignItems: 'center',
		justifyContent: 'center',
		padding: spacing.small,
		backgroundColor: colors.veil,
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
}));
