import { __ } from '@veltrane/i18n';
import { useRef, useState } from 'react';
import { Alert, Linking, Platform } from 'react-native';
import type { VideoRef } from 'react-native-video';

interface Problem {
	title: string;
	/** What is said when no app takes the address. */
	noApp: string;
	/** Hears of a failure, with its error if there was one. */
	log?: (error?: unknown) => void;
}

async function openOutside(url: string, { title, noApp, log }: Problem): Promise<void> {
	try {
		if (await Linking.canOpenURL(url)) {
			await Linking.openURL(url);
		} else {
			Alert.alert(title, noApp);
			log?.();
		}
	} catch (error) {
		Alert.alert(title, __('An unknown error occurred. Please try again.'));
		log?.(error);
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
				void openOutside(url, problem);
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
