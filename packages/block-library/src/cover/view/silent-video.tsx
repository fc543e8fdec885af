import { useLoadAgain } from '@veltrane/compose';
import { type ReactNode, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import Video, { type VideoRef } from 'react-native-video';

interface SilentVideoProps {
	url: string;
	/** Shows the first frame alone. */
	isStill?: boolean;
	/** Told its width by its height once it can be seen, and nothing when it begins to load. */
	onShape?: (aspectRatio: number | undefined) => void;
}

/** A video that fills what it stands in, over and over, without a sound. */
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
				// Some players draw nothing before they have moved.
				if (isStill) player.current?.seek(0);
			}}
		/>
	);
}

const styles = StyleSheet.create({ hidden: { opacity: 0 } });
