/**
 * What a field and its native view know of each other. Both can change the text at the same moment: the
 * view numbers its events, the editor sends back a counter with every text, and so each side knows which
 * text is the newer one. Each function here takes one thing that happened and gives the state after it.
 */
import type { MarquetSelection as Caret } from '@veltrane/host/marquet';
import {
	type FormatList,
	type RichTextValue,
	create,
	getActiveFormats,
	toHTMLString,
} from '@veltrane/rich-text';

/** What the owner of the text says in one drawing. */
export interface Given {
	readonly value: string;
	/** The same as the view gets it, which may be spelled otherwise. */
	readonly html: string;
	readonly caret?: Caret;
	/** All else that the view shows only when it takes its text anew, such as its tag. */
	readonly look: string;
	readonly preserveWhiteSpace?: boolean;
}

export interface Exchange {
	readonly isIOS: boolean;
	readonly given: Given;
	/** The latest text and caret of either side; the owner's next drawing has the last word. */
	readonly value: string;
	readonly caret?: Caret;
	/** The formats that the next letter gets. */
	readonly formats: FormatList;
	/** The caret's next move belongs to what was just typed, and leaves the formats as they are. */
	readonly isTyping: boolean;
	/** What the owner was told since the last drawing: its answer is no news for the view. */
	readonly told?: 'text' | 'focus';
	/** The counter of the last event taken in, or one that outbids the events on their way. */
	readonly counter?: number;
	/** What goes to the view with the text. It stands until the view's next event: iOS may skip drawings. */
	readonly sent: { readonly eventCount?: number; readonly selection: Caret | null };
	/** The text that the view reported last, and each that it was given since. */
	readonly held: readonly string[];
}

const NO_FORMATS: FormatList = [];
const OUTBID = 100;

const isSameCaret = (a: Caret | undefined, b: Caret | undefined): boolean =>
	a?.start === b?.start && a?.end === b?.end;

const parse = ({ given }: Exchange, html: string): RichTextValue =>
	create({ html, preserveWhiteSpace: given.preserveWhiteSpace });

/** Whether the HTML is one of these texts, however either is spelled. */
function isAmong(state: Exchange, html: string, texts: readonly string[]): boolean {
	if (texts.includes(html)) {
		return true;
	}
	const spell = (text: string) => toHTMLString({ value: parse(state, text) });
	const spelled = spell(html);
	return texts.some((text) => spell(text) === spelled);
}

/** The text with its selection, for everything that changes it. */
export function getWorkingValue(state: Exchange): RichTextValue {
	const value = parse(state, state.value);
	const { caret } = state;
	const { length } = value.text;
	return caret
		? { ...value, start: Math.min(caret.start, length), end: Math.min(caret.end, length) }
		: value;
}

function moveTo(state: Exchange, caret: Caret): Exchange {
	const moved = { ...state, caret };
	return { ...moved, formats: getActiveFormats(getWorkingValue(moved)) };
}

/** Takes a text that is to be told to the owner. */
function take(state: Exchange, html: string): Exchange {
	const value = state.given.preserveWhiteSpace ? html.replace(/<br ?\/?>/gi, '\n') : html;
	return { ...state, value, told: 'text', held: [html] };
}

const hold = ({ held }: Exchange, html: string): readonly string[] =>
	held.at(-1) === html ? held : [...held, html];

/** Makes the view take the next text, whatever it has sent. */
function force(state: Exchange, selection: Caret | null): Exchange {
	const counter = state.isIOS || state.counter === undefined ? undefined : state.counter + OUTBID;
	return { ...state, counter, sent: { eventCount: counter, selection }, isTyping: false };
}

/** Makes the view ignore the next text, which is its own. */
const acknowledge = (state: Exchange, eventCount: number): Exchange => ({
	...state,
	counter: eventCount,
	sent: { eventCount, selection: null },
});

/** The state of the first drawing. A text that appears with the caret in it has it where it was. */
export function begin(given: Given, isIOS: boolean): Exchange {
	const state: Exchange = {
		isIOS,
		given,
		value: given.value,
		formats: NO_FORMATS,
		isTyping: false,
		sent: { selection: given.caret ?? null },
		held: [given.html],
	};
	return given.caret ? moveTo(state, given.caret) : state;
}

/** A drawing. The text in the view belongs to whoever is typing, so it is replaced only when it has to be. */
export function receive(state: Exchange, given: Given): Exchange {
	const { given: last, told } = state;
	const { caret } = given;
	const next: Exchange = { ...state, given, value: given.value, told: undefined };
	const isRewritten = told !== 'text' && given.value !== last.value && given.value !== state.value;
	const isMoved =
		told !== 'focus' &&
		caret !== undefined &&
		!isSameCaret(caret, last.caret) &&
		!isSameCaret(caret, state.caret);
	if (isRewritten || isMoved) {
		const replaced = { ...next, held: hold(state, given.html) };
		return caret ? force(moveTo(replaced, caret), caret) : force(replaced, null);
	}
	if (given.look !== last.look) {
		return force(next, (caret && state.caret) ?? state.sent.selection);
	}
	return next;
}

/** A change made on the editor's side: a format, a pasted or an inserted text, a place for the caret. */
export function edit(state: Exchange, html: string, caret: Caret, formats = NO_FORMATS): Exchange {
	const isSameText = html === state.given.html && state.value === state.given.value;
	const edited = isSameText ? state : { ...take(state, html), held: hold(state, html) };
	const next = { ...edited, caret, formats, isTyping: false };
	return isSameText && isSameCaret(caret, state.caret) ? next : force(next, caret);
}

/** Whether an event tells of a text that the editor has replaced since. The functions below take none such. */
export const isStale = ({ isIOS, counter }: Exchange, eventCount: number): boolean =>
	!isIOS && counter !== undefined && eventCount <= counter;

export function textChanged(state: Exchange, html: string, eventCount: number): Exchange {
	return html === state.held.at(-1) || html === state.value
		? state
		: { ...acknowledge(take(state, html), eventCount), isTyping: true };
}

export function selectionChanged(
	state: Exchange,
	html: string,
	caret: Caret,
	eventCount: number,
): Exchange {
	const settled = state.isTyping ? { ...state, isTyping: false } : state;
	if (!isAmong(state, html, state.held.slice(-1))) {
		return { ...acknowledge(take(settled, html), eventCount), caret };
	}
	if (isSameCaret(caret, state.caret)) {
		return settled;
	}
	const moved = state.isTyping ? { ...settled, caret } : moveTo(settled, caret);
	// A text that the view ignores already is left as it is, and so a key makes one commit, not two.
	const isIgnored = state.sent.eventCount !== undefined && !state.sent.selection;
	return isIgnored ? { ...moved, counter: eventCount } : acknowledge(moved, eventCount);
}

/** The owner keeps what it was told as it stands: the state after a drawing that says so. */
export const kept = (state: Exchange): Exchange => ({
	...state,
	told: undefined,
	given: { ...state.given, value: state.value, html: state.held.at(-1)!, caret: state.caret },
});

/** A key or a paste. What the owner makes of it, such as a split or a join, is news even right after typing. */
export const commanded = (state: Exchange): Exchange => ({ ...state, told: undefined });

export const deletePressed = (state: Exchange, eventCount: number): Exchange => ({
	...state,
	counter: eventCount,
});

/** Backspace or Delete with all of the text selected. */
export function cleared(state: Exchange, isShownAlready: boolean): Exchange {
	const caret = { start: 0, end: 0 };
	return isShownAlready
		? { ...acknowledge(take(state, ''), state.counter!), caret, formats: NO_FORMATS }
		: edit(state, '', caret);
}

/** A view that never had a caret gets it at its start. */
export const withCaret = (state: Exchange): Exchange =>
	state.caret ? state : { ...state, caret: { start: 0, end: 0 } };

/** The owner hears of the caret as it is known; where a finger has put it may follow before the answer. */
export const focused = (state: Exchange): Exchange => ({
	...withCaret(state),
	isTyping: false,
	told: state.told ?? 'focus',
});

/** A blur has no counter, and may have been on its way for long: only a text never seen before is an edit. */
export const blurred = (state: Exchange, html: string): Exchange =>
	isAmong(state, html, state.held) ? state : take(state, html);
