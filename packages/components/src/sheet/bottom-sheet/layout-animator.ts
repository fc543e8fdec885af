import { LayoutAnimation, Platform } from 'react-native';
import type { KeyboardEvent, LayoutAnimationConfig } from 'react-native';

/** Creates functions that animate the next layout of a sheet, which would otherwise jump. */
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
		/** Animates the next layout in the same way as the keyboard. */
		withKeyboard({ duration: time, easing }: Pick<KeyboardEvent, 'duration' | 'easing'>) {
			if (!time || !easing) {
				return;
			}
			const duration = Math.max(time, 10);
			const type = LayoutAnimation.Types[easing] ?? 'keyboard';
			const fade = { duration, type, property: 'opacity' } as const;
			animate({ duration, update: { duration, type }, create: fade, delete: fade });
		},
		/**
		 * Animates the next layout in the same way as the last one, because the header mostly changes when
		 * the keyboard appears.
		 */
		withLast() {
			// Android can't start a second animation while the first one is running.
			if (Platform.OS !== 'android' || !isRunning) {
				animate(last);
			}
		},
	};
}
