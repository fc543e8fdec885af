import type { NativeSyntheticEvent } from 'react-native';

/*
 * Where the script was busy, a phone tells it in one task of all that was typed meanwhile, and React draws nothing
 * between two events of a task. But what is typed behind Enter is meant for a text that has yet to be drawn.
 */

/** What waits for a drawing. */
let waiting: (() => void)[] | undefined;

/** Does it as soon as React has drawn what all before it led to. */
export function onceDrawn(run: () => void): void {
	if (waiting) waiting.push(() => onceDrawn(run));
	else run();
}

/** Hears of each event as soon as React has drawn what those before it led to. */
export const hearOnceDrawn =
	<Data>(hear: (event: NativeSyntheticEvent<Data>) => void) =>
	(event: NativeSyntheticEvent<Data>): void => {
		if (waiting) event.persist();
		onceDrawn(() => hear(event));
	};

/** To be called behind whatever may have moved the caret into another text: that is drawn before the next event. */
export function drawFirst(): void {
	if (waiting) return;
	waiting = [];
	// React has asked for a microtask before, to draw in.
	queueMicrotask(() => {
		const behind = waiting!;
		waiting = undefined;
		// An error in one of them must not cost the others.
		behind.forEach(queueMicrotask);
	});
}

/** The same for a button, a key or a paste: what it makes of the texts is drawn before the next event. */
export const hearPress = <Data>(hear: (event: NativeSyntheticEvent<Data>) => void) =>
	hearOnceDrawn<Data>((event) => {
		hear(event);
		drawFirst();
	});
