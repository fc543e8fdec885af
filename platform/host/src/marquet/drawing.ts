import type { NativeSyntheticEvent } from 'react-native';

/*
 * Where the script was busy, a phone tells it in one task of all that was typed meanwhile, and React draws nothing
 * between two events of a task. But what is typed behind Enter is meant for a text that has yet to be drawn.
 */

/** What a view tells of its text, and perhaps of the caret in it. */
export interface TextReport {
	readonly target?: number;
	readonly number?: number;
	readonly text: string;
	readonly selectionStart?: number;
}

/** What waits for a drawing. */
let waiting: { readonly run: () => void; readonly told?: TextReport }[] | undefined;

/** A view that names no text may send 0 for that. */
const isSameText = (one: TextReport, other: TextReport): boolean =>
	one.text === other.text &&
	one.target === other.target &&
	(one.number || 0) === (other.number || 0);

/**
 * Does it as soon as React has drawn what all before it led to. What waits may be dropped: of the carets told in a row
 * for the same text only the last counts, and a text that came with one is no news.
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

/** Hears of each event as soon as React has drawn what those before it led to. */
export const hearOnceDrawn =
	<Data>(hear: (event: NativeSyntheticEvent<Data>) => void, getTold?: (data: Data) => TextReport) =>
	(event: NativeSyntheticEvent<Data>): void => {
		if (waiting) event.persist();
		onceDrawn(() => hear(event), getTold?.(event.nativeEvent));
	};

/** The same for what is told of a text. */
export const hearText = <Data extends TextReport>(
	hear: (event: NativeSyntheticEvent<Data>) => void,
) => hearOnceDrawn<Data>(hear, (told) => told);

/** To be called behind whatever may have moved the caret into another text: that is drawn before the next event. */
export function drawFirst(): void {
	if (waiting) return;
	waiting = [];
	// React has asked for a microtask before, to draw in.
	queueMicrotask(() => {
		const behind = waiting!;
		waiting = undefined;
		// An error in one of them must not cost the others.
		for (const { run, told } of behind) queueMicrotask(() => onceDrawn(run, told));
	});
}

/** The same for a button, a key or a paste: what it makes of the texts is drawn before the next event. */
export const hearPress = <Data>(hear: (event: NativeSyntheticEvent<Data>) => void) =>
	hearOnceDrawn<Data>((event) => {
		hear(event);
		drawFirst();
	});
