import { useLoadAgain } from '@veltrane/compose';
import { type ReactNode, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import Video, { type VideoRef } from 'react-native-video';

interface SilentVideoProps {
	url: string;
	/** Whether to show only the first frame. */
	isStill?: boolean;
	/** Called with the video's aspect ratio when it can be seen, and with undefined when it begins to load. */
	onShape?: (aspectRatio: number | undefined) => void;
}

/** A video that fills its container and plays in a loop without sound. */
export function SilentVideo({ url, isStill = false, onShape }: SilentVideoProps): ReactNode {
	const player = useRef<VideoRef>(null);
	const [isLoaded, setIsLoaded] = useState(false);
	const [key, onError] = useLoadAgain();
	return (
		<Video
			key={key}
			ref={player}
			source={{ uri: url }}
			muted
			disableFocus
			repeat
			paused={isStill}
			resizeMode="cover"
			style={[StyleSheet.absoluteFill, !isLoaded && styles.hidden]}
			onError={onError}
			onLoadStart={() => {
				setIsLoaded(false);
				onShape?.(undefined);
			}}
			onLoad={({ naturalSize: { width, height } }) => {
				setIsLoaded(true);
				onShape?.(width / height || undefined);
				// Some players draw nothing until the position has been set.
				if (isStill) player.current?.seek(0);
			}}
		/>
	);
}

const styles = StyleSheet.create({ hidden: { opacity: 0 } });
