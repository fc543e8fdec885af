import type { NativeSyntheticEvent } from 'react-native';

/*
 * Where the script was busy, a phone tells it in one task of all that was typed meanwhile, and React draws nothing
 * between two events of a task. But what is typed behind Enter is meant for a text that has yet to be drawn.
 */

/** What waits for a drawing. */
let line: (() => void)[] | undefined;

/** Does it as soon as React has drawn what all before it led to. */
export function inOrder(run: () => void): void {
	if (line) line.push(() => inOrder(run));
	else run();
}

/** Tells of each event as soon as React has drawn what those before it led to. */
export const inTurn =
	<Data>(tell: (event: NativeSyntheticEvent<Data>) => void) =>
	(event: NativeSyntheticEvent<Data>): void => {
		if (line) event.persist();
		inOrder(() => tell(event));
	};

/** To be called behind whatever may have moved the caret into another text: that is drawn before the next event. */
export function drawFirst(): void {
	if (line) return;
	const waiting: (() => void)[] = [];
	line = waiting;
	// React has asked for a microtask before, to draw in.
	queueMicrotask(() => {
		line = undefined;
		// An error in one of them must not cost the others.
		waiting.forEach(queueMicrotask);
	});
}
