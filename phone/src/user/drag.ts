import type { View } from '../fabric/view';
import { gestureAround } from '../modules/gestures';
import { wait } from '../runtime/loop';
import { middleOf } from './touch';

/** Presses on a view until it lifts, moves the finger to a height of the window and lets go. */
export async function drag(view: View, toY: number): Promise<void> {
	const [press, pan] = [gestureAround(view, 'LongPress'), gestureAround(view, 'Pan')];
	const from = middleOf(view);
	const to = { ...from, y: toY };
	const steps = [
		[pan, 'began', from],
		[press, 'began', from],
		[press, 'active', from],
		[pan, 'active', from],
		[pan, 'active', { ...from, y: (from.y + toY) / 2 }],
		[pan, 'active', to],
		[press, 'ended', to],
		[pan, 'ended', to],
	] as const;
	for (const [gesture, state, finger] of steps) {
		gesture(state, finger);
		await wait(300);
	}
	await wait(900);
}
