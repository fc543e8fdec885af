import { Icon } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import { __ } from '@veltrane/i18n';
import { warning } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { DOMAIN } from '../../constants';

export function VideoNotOwnedNotice(): ReactNode {
	const styles = useStyles();
	return (
		<View style={styles.row}>
			<Icon icon={warning} style={styles.icon} />
			<Text style={styles.message}>
				{__(
					'This video is not owned by this site. You can still embed it and customize the player, but you won’t be able to edit the video.',
					DOMAIN,
				)}
			</Text>
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	row: { flexDirection: 'row', alignItems: 'center', gap: 5, paddingVertical: 8 },
	icon: { color: colors.warning },
	message: { flex: 1, fontSize: 11, fontWeight: '500', color: colors.warning },
}));
