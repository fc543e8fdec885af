import { openAddress } from '@veltrane/components';
import { useRef, useState } from 'react';
import { Alert, Platform } from 'react-native';
import type { VideoRef } from 'react-native-video';

interface Problem {
	title: string;
	/** The message if no app can open the address. */
	noApp: string;
	log?: (address: string) => void;
}

/**
 * Opens an address in another app. The address comes from the post, so only web addresses are allowed: any
 * other kind could trigger an action in some app.
 */
function openOutside(url: string, { title, noApp, log }: Problem): void {
	const fail = () => {
		Alert.alert(title, noApp);
		// The query of the address isn't logged, as it may contain the token for a private video.
		log?.(url.replace(/[?#].*/s, ''));
	};
	if (/^https?:/i.test(url)) {
		// On Android, the editor can't check in advance whether an app can open the address, so it tries.
		openAddress(url, fail);
	} else {
		fail();
	}
}

/** Plays media outside the post: iOS has a player for the full screen, and Android opens another app. */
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
		/** The props for the video view. */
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
