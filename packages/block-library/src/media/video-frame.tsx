import { VIDEO_ASPECT_RATIO, VideoPlayer } from '@veltrane/block-editor';
import { Icon, type IconSource } from '@veltrane/components';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { VideoPanel } from './video-panel';

interface VideoFrameProps {
	/** Absent while there is nothing to play; the icon stands in its place. */
	url: string | undefined;
	icon: IconSource;
	/** Why the upload has stopped, if it has. */
	problem?: string;
	isSelected: boolean;
}

/** The room of a video: its player, or what keeps it from being played. */
export const VideoFrame = ({ url, icon, problem, isSelected }: VideoFrameProps): ReactNode =>
	url ? (
		<VideoPlayer source={{ uri: url }} style={styles.player} isSelected={isSelected} />
	) : (
		<VideoPanel problem={problem}>
			{(color) => <Icon icon={icon} size={40} style={{ color }} />}
		</VideoPanel>
	);

const styles = StyleSheet.create({ player: { width: '100%', aspectRatio: VIDEO_ASPECT_RATIO } });
