import { Path, SVG } from '@veltrane/drawing';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Video, { type ReactVideoProps } from 'react-native-video';
import { usePlayback } from './use-playback';

export const VIDEO_ASPECT_RATIO = 16 / 9;

interface VideoPlayerProps extends Omit<ReactVideoProps, 'source'> {
	source: { uri?: string };
	/** Only a selected video can be played. */
	isSelected?: boolean;
}

/** A still image of a video with a play button over it. `style` sets the size. */
export function VideoPlayer({ isSelected, style, ...video }: VideoPlayerProps): ReactNode {
	const { uri } = video.source;
	const { play, player } = usePlayback(uri, {
		title: __('Problem opening the video'),
		noApp: __('No application can handle this request. Please install a Web browser.'),
		log: (address) =>
			console.warn(`No application found that can open the video with URL: ${address}`),
	});
	return (
		<View style={[styles.frame, style]}>
			<Video {...video} {...player} style={StyleSheet.absoluteFill} />
			<Pressable
				accessibilityRole="button"
				accessibilityLabel={__('Play')}
				disabled={!isSelected}
				onPress={play}
				style={[styles.overlay, !isSelected && styles.untouchable]}
			>
				<SVG width={64} height={64} viewBox="0 0 24 24" opacity={0.7}>
					<Path
						fill="#fff"
						fillRule="evenodd"
						d="M12 2a10 10 0 1 0 0 20 10 10 0 0 0 0-20zm-2 5.5 6 4.5-6 4.5z"
					/>
				</SVG>
			</Pressable>
		</View>
	);
}

const styles = StyleSheet.create({
	frame: { overflow: 'hidden', backgroundColor: '#000' },
	overlay: {
		...StyleSheet.absoluteFill,
		alignItems: 'center',
		justifyContent: 'center',
		backgroundColor: '#0006',
	},
	untouchable: { pointerEvents: 'none' },
});
