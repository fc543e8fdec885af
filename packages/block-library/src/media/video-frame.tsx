import { VIDEO_ASPECT_RATIO, VideoPlayer } from '@veltrane/block-editor';
import { Icon, type IconSource } from '@veltrane/components';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { VideoPanel } from './video-panel';

interface VideoFrameProps {
	/** Undefined if there is nothing to play. The icon is then shown instead. */
	url: string | undefined;
	icon: IconSource;
	/** The reason why the upload has stopped, if it has. */
	problem?: string;
	isSelected: boolean;
}

/** The player of a video. If the video can't be played, an icon or the reason is shown instead. */
export const VideoFrame = ({ url, icon, problem, isSelected }: VideoFrameProps): ReactNode =>
	url ? (
		<VideoPlayer source={{ uri: url }} style={styles.player} isSelected={isSelected} />
	) : (
		<VideoPanel problem={problem}>
			{(color) => <Icon icon={icon} size={40} style={{ color }} />}
		</VideoPanel>
	);

const styles = StyleSheet.create({ player: { width: '100%', aspectRatio: VIDEO_ASPECT_RATIO } });
