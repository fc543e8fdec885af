import { LayoutAnimation, Platform } from 'react-native';
import type { KeyboardEvent, LayoutAnimationConfig } from 'react-native';

/** Has the next layout of a sheet move into place instead of jumping there. */
export function createLayoutAnimator() {
	let last: LayoutAnimationConfig = LayoutAnimation.Presets.easeInEaseOut;
	let isRunning = false;

	function animate(config: LayoutAnimationConfig) {
		last = config;
		isRunning = true;
		LayoutAnimation.configureNext(config, () => {
			isRunning = false;
		});
	}

	return {
		/** Moves as the keyboard does. */
		withKeyboard({ duration: time, easing }: Pick<KeyboardEvent, 'duration' | 'easing'>) {
			if (!time || !easing) {
				return;
			}
			const duration = Math.max(time, 10);
			const type = LayoutAnimation.Types[easing] ?? 'keyboard';
			const fade = { duration, type, property: 'opacity' } as const;
			animate({ duration, update: { duration, type }, create: fade, delete: fade });
		},
		/** Moves as what came before did: the header mostly changes when the keyboard comes. */
		withLast() {
			// Android can't take up a second movement in the middle of the first.
			if (Platform.OS !== 'android' || !isRunning) {
				animate(last);
			}
		},
	};
}
