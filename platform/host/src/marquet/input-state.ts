import type { Subscription } from '../bridge/contract';

/** Anything that can hold the keyboard and let go of it. */
export interface FocusableInput {
	blur(): void;
}

type FocusChangeListener = (state: { isFocused: boolean }) => void;

/** A view that hasn't answered after so many milliseconds has refused the focus, or had it. */
const LONGEST_ANSWER = 500;

let focusedInput: FocusableInput | null = null;
/** The view that the latest word is for: it was told to take the focus, or tapped. */
let wantedInput: FocusableInput | null = null;
/** The view with the focus has gone: until the next one has it, Android may give it to any other. */
let isVacant = false;
/** When each view was last told to take the focus. */
const askedAt = new WeakMap<FocusableInput, number>();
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

const isAnswerDue = (input: FocusableInput): boolean =>
	Date.now() - (askedAt.get(input) ?? -Infinity) <= LONGEST_ANSWER;

/** The rich-text view that has the focus once all that was asked for has happened. */
export function getNextInput(): FocusableInput | null {
	return wantedInput && isAnswerDue(wantedInput) ? wantedInput : focusedInput;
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
	wantedInput = input;
	askedAt.set(input, Date.now());
}

/**
 * For the views themselves: `input` has gained the focus. False where that answers an older word than the
 * latest: whoever took it for news would ask for `input` again, and the two would take turns for ever.
 * Answers aren't counted, since a view gives none when it has the focus already, and a tap looks like one.
 */
export function inputFocused(input: FocusableInput): boolean {
	setFocusedInput(input);
	if (isVacant && wantedInput && wantedInput !== input && isAnswerDue(wantedInput)) return false;
	isVacant = false;
	const isNews = input === wantedInput || !isAnswerDue(input);
	if (isNews) wantedInput = input;
	return isNews;
}

/** For the views themselves: `input` has lost the focus. */
export function inputBlurred(input: FocusableInput): void {
	// The next view's focus may be reported before this one's blur.
	if (focusedInput === input) setFocusedInput(null);
}

/** For the views themselves: `input` is gone. */
export function inputRemoved(input: FocusableInput): void {
	if (wantedInput === input) wantedInput = null;
	if (focusedInput === input) isVacant = true;
	inputBlurred(input);
}
