import { openAddress } from '@veltrane/components';
import { useRef, useState } from 'react';
import { Alert, Platform } from 'react-native';
import type { VideoRef } from 'react-native-video';

interface Problem {
	title: string;
	/** What is said when no app takes the address. */
	noApp: string;
	log?: (address: string) => void;
}

/** The address comes from the post, and any but a page's can start something in any app. */
function openOutside(url: string, { title, noApp, log }: Problem): void {
	const fail = () => {
		Alert.alert(title, noApp);
		// What follows may hold the token of a private film.
		log?.(url.replace(/[?#].*/s, ''));
	};
	if (/^https?:/i.test(url)) {
		// Android doesn't tell beforehand which apps there are.
		openAddress(url, fail);
	} else {
		fail();
	}
}

/** Media never play within the post: iOS has a player for the whole screen, Android other apps. */
export function usePlayback(url: string | undefined, problem: Problem) {
	const ref = useRef<VideoRef>(null);
	const [isPlaying, setIsPlaying] = useState(false);
	return {
		play() {
			if (!url) {
				return;
			}
			if (Platform.OS === 'ios') {
				ref.current?.presentFullscreenPlayer();
			} else {
				openOutside(url, problem);
			}
		},
		/** Properties of the video view. */
		player: {
			ref,
			controls: false,
			ignoreSilentSwitch: 'ignore',
			paused: !isPlaying,
			onFullscreenPlayerWillPresent: () => setIsPlaying(true),
			onFullscreenPlayerDidDismiss: () => setIsPlaying(false),
		} as const,
	};
}
