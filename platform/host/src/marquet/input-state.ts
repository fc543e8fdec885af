import type { Subscription } from '../bridge/contract';

/** Anything that can hold the keyboard and let go of it. */
export interface FocusableInput {
	blur(): void;
}

type FocusChangeListener = (state: { isFocused: boolean }) => void;

/** A view that hasn't answered after so many milliseconds has refused the focus. */
const LONGEST_ANSWER = 500;

let focusedInput: FocusableInput | null = null;
/** Views that were told to take the focus and haven't answered, in that order. */
let asked: readonly FocusableInput[] = [];
let lastAskedAt = 0;
let listeners: readonly FocusChangeListener[] = [];

function setFocusedInput(input: FocusableInput | null): void {
	const wasFocused = isInputFocused();
	focusedInput = input;
	if (isInputFocused() === wasFocused) return;
	// The list is replaced, never changed in place: a listener may remove itself.
	for (const listener of listeners) listener({ isFocused: !wasFocused });
}

/** Whether any rich-text view of the process holds the focus. */
export function isInputFocused(): boolean {
	return focusedInput !== null;
}

export function getFocusedInput(): FocusableInput | null {
	return focusedInput;
}

/** The rich-text view that was told last to take the focus, or has it. */
export function getNextInput(): FocusableInput | null {
	const isAnswerDue = Date.now() - lastAskedAt <= LONGEST_ANSWER;
	return (isAnswerDue && asked.at(-1)) || focusedInput;
}

/** Told when the first rich-text view gains the focus and when the last one loses it. */
export function addFocusChangeListener(listener: FocusChangeListener): Subscription {
	// A function of its own for each call, so that `remove` ends this subscription only.
	const own: FocusChangeListener = (state) => listener(state);
	listeners = [...listeners, own];
	return {
		remove() {
			listeners = listeners.filter((other) => other !== own);
		},
	};
}

/** Takes the focus away from whichever rich-text view holds it. */
export function blurFocusedInput(): void {
	focusedInput?.blur();
}

/** For the views themselves: `input` is told to take the focus. */
export function inputAsked(input: FocusableInput): void {
	if (input === (asked.at(-1) ?? focusedInput)) return;
	asked = [...asked, input];
	lastAskedAt = Date.now();
}

/**
 * For the views themselves: `input` has gained the focus. False where another view was told to take it
 * since: whoever answered that by asking for `input` again would have the two take turns for ever.
 */
export function inputFocused(input: FocusableInput): boolean {
	const place = asked.indexOf(input);
	// A tap, which nobody asked for, has the word; but answers may still be on their way behind it.
	const isTap = place < 0;
	asked = isTap && Date.now() - lastAskedAt > LONGEST_ANSWER ? [] : asked.slice(place + 1);
	const isLast = isTap || asked.length === 0;
	setFocusedInput(input);
	return isLast;
}

/** For the views themselves: `input` has lost the focus. */
export function inputBlurred(input: FocusableInput): void {
	// The next view's focus may be reported before this one's blur.
	if (focusedInput === input) setFocusedInput(null);
}

/** For the views themselves: `input` is gone. */
export function inputRemoved(input: FocusableInput): void {
	asked = asked.filter((other) => other !== input);
	inputBlurred(input);
}
