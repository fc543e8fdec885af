import type { NativeSyntheticEvent } from 'react-native';

/*
 * If the script was busy, the phone sends it everything that was typed meanwhile in one task. React renders
 * nothing between two events of the same task. But letters typed after Enter belong to a text that has yet to
 * be rendered. So the functions here can make events wait for a render.
 */

/** The part of a view's event that describes its text and, if `selectionStart` is set, the caret. */
export interface TextReport {
	readonly target?: number;
	readonly number?: number;
	readonly text: string;
	readonly selectionStart?: number;
}

/** The events that wait for a render; undefined if no render is awaited. */
let waiting: { readonly run: () => void; readonly told?: TextReport }[] | undefined;

/** Whether two events report the same text of the same view. Some views send 0 instead of no number. */
const isSameText = (one: TextReport, other: TextReport): boolean =>
	one.text === other.text &&
	one.target === other.target &&
	(one.number || 0) === (other.number || 0);

/**
 * Calls `run` as soon as React has rendered the results of all earlier events. Events that wait may be
 * dropped: if several in a row report a caret in the same text, only the last one counts, and a text that was
 * already reported with a caret isn't reported again.
 */
export function onceDrawn(run: () => void, told?: TextReport): void {
	if (!waiting) {
		run();
		return;
	}
	const last = waiting.at(-1)?.told;
	if (told && last?.selectionStart !== undefined && isSameText(told, last)) {
		if (told.selectionStart === undefined) return;
		waiting.pop();
	}
	waiting.push({ run, told });
}

/**
 * Returns an event handler that calls `hear` as soon as React has rendered the results of all earlier events.
 */
export const hearOnceDrawn =
	<Data>(hear: (event: NativeSyntheticEvent<Data>) => void, getTold?: (data: Data) => TextReport) =>
	(event: NativeSyntheticEvent<Data>): void => {
		if (waiting) event.persist();
		onceDrawn(() => hear(event), getTold?.(event.nativeEvent));
	};

/** Like `hearOnceDrawn`, for events that report a text. */
export const hearText = <Data extends TextReport>(
	hear: (event: NativeSyntheticEvent<Data>) => void,
) => hearOnceDrawn<Data>(hear, (told) => told);

/**
 * Makes all further events wait until React has rendered. Must be called after anything that may have moved
 * the caret into another text.
 */
export function drawFirst(): void {
	if (waiting) return;
	waiting = [];
	// React renders in a microtask that is already queued, so this one runs after the render.
	queueMicrotask(() => {
		const behind = waiting!;
		waiting = undefined;
		// Each event gets a microtask of its own, so that an error in one of them doesn't stop the others.
		for (const { run, told } of behind) queueMicrotask(() => onceDrawn(run, told));
	});
}

/**
 * Like `hearOnceDrawn`, for a button, a key or a paste: further events wait until React has rendered the
 * result.
 */
export const hearPress = <Data>(hear: (event: NativeSyntheticEvent<Data>) => void) =>
	hearOnceDrawn<Data>((event) => {
		hear(event);
		drawFirst();
	});
