import { VIDEO_ASPECT_RATIO } from '@veltrane/block-editor';
import { type IconSource, UploadProblem } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import type { ReactNode } from 'react';
import { View } from 'react-native';

interface VideoPanelProps {
	/** The reason why the upload has stopped, if it has. */
	problem?: string;
	retryIcon?: IconSource;
	/** Renders the content that is shown if there is no problem, in the given colour. */
	children: (color: string) => ReactNode;
}

/** The panel that is shown instead of a video that can't be played yet. */
export function VideoPanel({ problem, retryIcon, children }: VideoPanelProps): ReactNode {
	const styles = useStyles();
	return (
		<View style={styles.panel}>
			{problem ? (
				<UploadProblem message={problem} retryIcon={retryIcon} />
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
	icon: { color: colors.icon },
}));
