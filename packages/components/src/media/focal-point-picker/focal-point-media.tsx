import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import Video, { type VideoRef } from 'react-native-video';

import { Image } from '../image';
import { isVideoType } from './is-video-type';

export interface MediaSize {
	width: number;
	height: number;
}

interface FocalPointMediaProps {
	url: string;
	/** Called with the size in pixels when the picture or video is visible. */
	onLoad: (size: MediaSize) => void;
}

/** A picture, or the first frame of a video, that fills its container. */
export function FocalPointMedia({ url, onLoad }: FocalPointMediaProps) {
	const [isVideoLoaded, setIsVideoLoaded] = useState(false);
	const video = useRef<VideoRef>(null);
	if (!isVideoType(url)) {
		return <Image url={url} width="100%" onImageDataLoad={onLoad} />;
	}
	return (
		<>
			{!isVideoLoaded && <Image />}
			<Video
				ref={video}
				paused
				muted
				disableFocus
				source={{ uri: url }}
				resizeMode="contain"
				style={[StyleSheet.absoluteFill, !isVideoLoaded && styles.hidden]}
				onLoad={({ naturalSize: { width, height } }) => {
					setIsVideoLoaded(true);
					onLoad({ width, height });
					// A paused video shows nothing until it has to seek a frame.
					video.current?.seek(0);
				}}
			/>
		</>
	);
}

const styles = StyleSheet.create({ hidden: { opacity: 0 } });
