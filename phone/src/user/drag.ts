import type { View } from '../fabric/view';
import { gestureAround } from '../modules/gestures';
import { wait } from '../runtime/loop';
import { isIOS } from '../runtime/setup';
import { sheets } from '../views/modal';
import { views } from './look';
import { middleOf } from './touch';

/**
 * Presses a view until it can be dragged, moves it to the height `toY` in the window, calls `look`, and lets
 * the view go.
 */
export async function drag(view: View, toY: number, look?: () => unknown): Promise<void> {
	const [press, pan] = [gestureAround(view, 'LongPress'), gestureAround(view, 'Pan')];
	const from = middleOf(view);
	const to = { ...from, y: toY };
	for (const [gesture, state, finger] of [
		[pan, 'began', from],
		[press, 'began', from],
		[press, 'active', from],
		[pan, 'active', from],
		[pan, 'active', { ...from, y: (from.y + toY) / 2 }],
		[pan, 'active', to],
	] as const) {
		gesture(state, finger);
		await wait(300);
	}
	await look?.();
	for (const gesture of [press, pan]) {
		gesture('ended', to);
		await wait(300);
	}
	await wait(900);
}

/** Closes the open sheet by swiping its header down. */
export async function swipeSheetDown(): Promise<void> {
	const draggable = views(sheets().at(-1)).filter(({ props }) => props.handlerTags);
	// On iOS the sheet's content can be dragged too, and comes first in the tree.
	const swipe = gestureAround(draggable[isIOS ? 1 : 0]!, 'Pan');
	swipe('began');
	swipe('active');
	swipe('active', { translationY: 300 });
	swipe('ended', { translationY: 300, velocityY: 2000 });
	await wait(1500);
}
