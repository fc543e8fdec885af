import { useEvent } from '@veltrane/compose';
import { useEffect, useState } from 'react';
import { Keyboard, Platform } from 'react-native';
import type { KeyboardEvent, KeyboardMetrics } from 'react-native';

interface Options {
	isEnabled: boolean;
	/** Called while the views still have the layout from before the keyboard moved. */
	onMove: (event: KeyboardEvent) => void;
	onShow?: () => void;
	onHide?: () => void;
}

/**
 * Returns the position that the keyboard has, or will have in a moment. Returns undefined while there is no
 * keyboard.
 */
export function useKeyboard({
	isEnabled,
	onMove,
	onShow,
	onHide,
}: Options): KeyboardMetrics | undefined {
	const [keyboard, setKeyboard] = useState<KeyboardMetrics>();

	const follow = useEvent((event: KeyboardEvent, isShown: boolean) => {
		if (!isEnabled) {
			return;
		}
		onMove(event);
		setKeyboard(isShown ? event.endCoordinates : undefined);
		(isShown ? onShow : onHide)?.();
	});

	useEffect(() => {
		// Only iOS sends events before the keyboard moves, which let the sheet move at the same time.
		const tense = Platform.OS === 'ios' ? 'Will' : 'Did';
		const subscriptions = [
			Keyboard.addListener(`keyboard${tense}Show`, (event) => follow(event, true)),
			Keyboard.addListener(`keyboard${tense}Hide`, (event) => follow(event, false)),
		];
		return () => subscriptions.forEach((subscription) => subscription.remove());
	}, [follow]);

	return keyboard;
}
