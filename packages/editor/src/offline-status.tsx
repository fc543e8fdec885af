import { Icon } from '@veltrane/components';
import { createStyles, fontSize, spacing, useColors } from '@veltrane/components/style';
import { useNetworkConnectivity, usePrevious } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { offline } from '@veltrane/icons';
import { type ReactNode, useEffect } from 'react';
import { AccessibilityInfo, Text, View } from 'react-native';

const useStyles = createStyles((colors) => ({
	banner: {
		flexDirection: 'row',
		alignItems: 'center',
		justifyContent: 'center',
		gap: spacing.small,
		padding: spacing.small,
		backgroundColor: colors.well,
	},
	text: { color: colors.text, fontSize: fontSize.small },
}));

/**
 * Shows a message while the phone is offline, and announces every change of the connection to screen readers.
 */
export function OfflineStatus(): ReactNode {
	const styles = useStyles();
	const { text } = useColors();
	const { isConnected } = useNetworkConnectivity();
	const wasConnected = usePrevious(isConnected);
	useEffect(() => {
		if (wasConnected !== undefined && wasConnected !== isConnected) {
			AccessibilityInfo.announceForAccessibility(
				isConnected
					? __('Network connection re-established')
					: __('Network connection lost, working offline'),
			);
		}
	}, [isConnected, wasConnected]);
	return (
		!isConnected && (
			<View
				accessible
				accessibilityRole="alert"
				accessibilityLabel={__('Network connection lost, working offline')}
				style={styles.banner}
			>
				<Icon icon={offline} fill={text} />
				<Text style={styles.text}>{__('Working Offline')}</Text>
			</View>
		)
	);
}
