import { VIDEO_ASPECT_RATIO } from '@veltrane/block-editor';
import { Icon } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { retryIcon } from './icons';

interface UploadPanelProps {
	/** Why the upload has stopped, if it has. */
	problem?: string;
	/** Draws what stands there otherwise, in the given colour. */
	children: (color: string) => ReactNode;
}

/** The room of a video that can't be played yet. */
export function UploadPanel({ problem, children }: UploadPanelProps): ReactNode {
	const styles = useStyles();
	return (
		<View style={styles.panel}>
			{problem ? (
				<>
					<Icon icon={retryIcon} size={80} style={styles.icon} />
					<Text style={styles.problem}>{problem}</Text>
				</>
			) : (
				children(styles.icon.color)
			)}
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	panel: {
		width: '100%',
		aspectRatio: VIDEO_ASPECT_RATIO,
		alignItems: 'center',
		justifyContent: 'center',
		backgroundColor: colors.well,
	},
	icon: { color: colors.placeholder },
	problem: { marginTop: 5, fontSize: 14, textAlign: 'center', color: colors.text },
}));
