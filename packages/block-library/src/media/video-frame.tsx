import { VIDEO_ASPECT_RATIO, VideoPlayer } from '@veltrane/block-editor';
import { Icon, type IconSource } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import { refresh } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';

interface VideoFrameProps {
	/** Absent while there is nothing to play; the icon stands in its place. */
	url: string | undefined;
	icon: IconSource;
	/** Why the upload has stopped, if it has. */
	problem?: string;
	isSelected: boolean;
}

/** The room of a video: its player, or what keeps it from being played. */
export function VideoFrame({ url, icon, problem, isSelected }: VideoFrameProps): ReactNode {
	const styles = useStyles();
	if (url) {
		return <VideoPlayer source={{ uri: url }} style={styles.frame} isSelected={isSelected} />;
	}
	return (
		<View style={[styles.frame, styles.panel]}>
			<Icon
				icon={problem ? refresh : icon}
				size={40}
				style={problem ? styles.retry : styles.waiting}
			/>
			{problem && <Text style={styles.problem}>{problem}</Text>}
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	frame: { width: '100%', aspectRatio: VIDEO_ASPECT_RATIO },
	panel: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.well },
	waiting: { color: colors.placeholder },
	retry: { color: colors.text },
	problem: { marginTop: 4, fontSize: 14, textAlign: 'center', color: colors.text },
}));
