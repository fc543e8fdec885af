/**
 * What a field and its native view know of each other. Both can change the text at the same moment, so an
 * event tells a difference, not a text: what the view reports is compared with the text that it had, that
 * difference is applied to the text as it is by now, and where the view doesn't show the result, it gets it.
 * Each function here takes one thing that happened and gives the state after it.
 */
import type { MarquetSelection as Caret } from '@veltrane/host/marquet';
import {
	type FormatList,
	type RichTextValue,
	create,
	getActiveFormats,
	toHTMLString,
} from '@veltrane/rich-text';
import { type Difference, apply, compare, compareFormats, follow, sizeOf } from './difference';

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

/** A text that the view has, or will have once it takes it. */
interface Shown {
	/** As it was sent, or as the view spells it. */
	readonly html: string;
	/** Whether the view shows all formats of the text, or leaves some out. It tells with its first event. */
	readonly isWhole?: boolean;
	/** Where the view has its caret while another text is on its way. */
	readonly caret?: Caret;
	/** It was put there by hand, and not by what was typed. */
	readonly isMoved?: boolean;
	/** On Android, a view that has this text numbers its events above this. */
	readonly since: number;
}

export interface Exchange {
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
	/** The counter of the last event, or one that outbids the events on their way. */
	readonly counter: number;
	/** What goes to the view with the text. It stands until the view's next event: iOS may skip drawings. */
	readonly sent: { readonly eventCount?: number; readonly selection: Caret | null };
	/** The text that the view reported last, and each that it was given since. */
	readonly held: readonly Shown[];
}

const NO_FORMATS: FormatList = [];
const OUTBID = 100;

const isSameCaret = (a: Caret | undefined, b: Caret | undefined): boolean =>
	a?.start === b?.start && a?.end === b?.end;

const parse = ({ given }: Exchange, html: string): RichTextValue =>
	create({ html, preserveWhiteSpace: given.preserveWhiteSpace });

/** One way to write the HTML of a text, however it is spelled. */
const spell = (value: RichTextValue): string => toHTMLString({ value });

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
	return { ...state, value, told: 'text' };
}

/** The view has the latest text, and shows it in this way. */
const hold = (state: Exchange, html: string, isWhole: boolean): Exchange => ({
	...state,
	held: [{ html, isWhole, since: 0 }],
});

/** Makes the view take the next text, whatever it has sent. */
function force(state: Exchange, html: string, selection: Caret | null): Exchange {
	const { held, caret } = state;
	const counter = state.counter + OUTBID;
	const latest = held.at(-1)!;
	return {
		...state,
		counter,
		sent: { eventCount: counter, selection },
		held: [
			...held.slice(0, -1),
			{ ...latest, caret: latest.caret ?? caret },
			{ html, since: counter },
		],
		isTyping: false,
	};
}

/** Makes the view ignore the next text, which is its own. */
const acknowledge = (state: Exchange, eventCount: number): Exchange => ({
	...state,
	counter: eventCount,
	sent: { eventCount, selection: null },
});

/** Whether the view shows the latest text already, so that none has to be drawn for it. */
export const isShown = ({ sent }: Exchange): boolean =>
	sent.eventCount !== undefined && !sent.selection;

/** Whether a drawing would show nothing new. */
export const looksSame = (one: Exchange, other: Exchange): boolean =>
	one.value === other.value &&
	one.caret === other.caret &&
	one.formats === other.formats &&
	one.told === other.told &&
	one.sent === other.sent;

/** The state of the first drawing. A text that appears with the caret in it has it where it was. */
export function begin(given: Given): Exchange {
	const state: Exchange = {
		given,
		value: given.value,
		formats: NO_FORMATS,
		isTyping: false,
		counter: 0,
		sent: { selection: given.caret ?? null },
		held: [{ html: given.html, since: 0 }],
	};
	return given.caret ? moveTo(state, given.caret) : state;
}

/** A drawing. The text in the view belongs to whoever is typing, so it is replaced only when it has to be. */
export function receive(state: Exchange, given: Given): Exchange {
	const { given: last, told } = state;
	const { caret, html } = given;
	const next: Exchange = { ...state, given, value: given.value, told: undefined };
	const isRewritten = told !== 'text' && given.value !== last.value && given.value !== state.value;
	const isMoved =
		told !== 'focus' &&
		caret !== undefined &&
		!isSameCaret(caret, last.caret) &&
		!isSameCaret(caret, state.caret);
	if (isRewritten || isMoved) {
		const forced = force(next, html, caret ?? null);
		return caret ? moveTo(forced, caret) : forced;
	}
	if (given.look !== last.look) {
		return force(next, html, (caret && state.caret) ?? state.sent.selection);
	}
	const latest = state.held.at(-1)!;
	// An edit that the owner has accepted goes out as the owner spells it.
	return latest.isWhole === undefined && latest.html !== html
		? { ...next, held: [...state.held.slice(0, -1), { ...latest, html }] }
		: next;
}

/** A change made on the editor's side: a format, a pasted or an inserted text, a place for the caret. */
export function edit(state: Exchange, html: string, caret: Caret, formats = NO_FORMATS): Exchange {
	const isSameText = html === state.given.html && state.value === state.given.value;
	const edited = isSameText ? state : take(state, html);
	const isNews = !isSameText || !isSameCaret(caret, state.caret);
	return { ...(isNews ? force(edited, html, caret) : edited), caret, formats, isTyping: false };
}

// What the view reports.

export const note = (state: Exchange, eventCount = 0): Exchange => ({
	...state,
	counter: Math.max(state.counter, eventCount),
});

/** Which of its texts the view had, as the counter says. */
const placeOf = ({ held }: Exchange, eventCount: number): number =>
	Math.max(
		0,
		held.findLastIndex(({ since }) => since < eventCount),
	);

/** An edit of one letter, which may have two halves. */
const LETTER = 2;

/**
 * Hosts exist whose view numbers its events on from its own count, whatever it was sent. Then the counter says
 * that it still has an old text, but what it reports is at most a letter away from a newer one, and farther
 * from the old: that one has arrived.
 */
export function recognize(state: Exchange, html: string, eventCount: number): Exchange {
	const { held } = state;
	if (!isStale(state, eventCount)) {
		return state;
	}
	const after = parse(state, html);
	const sizes = held.map((shown) => sizeOf(compare(parse(state, shown.html), after)));
	const least = Math.min(...sizes);
	const at = sizes.lastIndexOf(least);
	const told = placeOf(state, eventCount);
	return at > told && least <= LETTER && least < sizes[told]!
		? { ...state, held: [{ ...held[at]!, since: 0 }, ...held.slice(at + 1)] }
		: state;
}

/** What the view did, and to which of its texts. */
interface Act {
	/** The place of that text among those held. */
	readonly at: number;
	readonly isLatest: boolean;
	readonly isCertain: boolean;
	readonly before: RichTextValue;
	readonly after: RichTextValue;
	readonly done: Difference;
}

/**
 * Finds out what led to the text that the view reports. The counter says which one it had before. A blur has
 * none: then that is the one that this is nearest to, in doubt the newest.
 */
function trace(state: Exchange, html: string, eventCount?: number): Act {
	const { held } = state;
	const after = parse(state, html);
	const texts = held.map((shown) => parse(state, shown.html));
	const sizes = eventCount === undefined ? texts.map((text) => sizeOf(compare(text, after))) : [];
	const at =
		eventCount === undefined ? sizes.lastIndexOf(Math.min(...sizes)) : placeOf(state, eventCount);
	const isLatest = at === held.length - 1;
	const { caret } = isLatest ? state : held[at]!;
	const before = texts[at]!;
	const isCertain = eventCount !== undefined || held.length === 1;
	return { at, isLatest, isCertain, before, after, done: compare(before, after, caret?.end) };
}

/** The view shows this now, and will take what it was sent since. */
function see(state: Exchange, html: string, { at, isLatest, isCertain, done }: Act): Exchange {
	const caret = done.start + done.inserted.text.length;
	const shown = { html, caret: { start: caret, end: caret }, since: state.held[at]!.since };
	const isOnItsWay = isLatest && !isCertain;
	return { ...state, held: [shown, ...state.held.slice(isOnItsWay ? at : at + 1)] };
}

/** Applies what the view did to the text that it had to the text as it is by now. */
function merge(state: Exchange, html: string, eventCount?: number): Exchange {
	const act = trace(state, html, eventCount);
	const { isLatest, isCertain, before, after, done } = act;
	const present = parse(state, state.value);
	const isSameText = before.text === after.text;
	if (isLatest && isCertain) {
		const result = spell(apply(present, isSameText ? compareFormats(before, after) : done));
		const isWhole = result === spell(after);
		const isNews = result !== spell(present);
		const merged = hold(isNews ? take(state, isWhole ? html : result) : state, html, isWhole);
		return eventCount === undefined ? merged : acknowledge(merged, eventCount);
	}
	const seen = see(state, html, act);
	const { start = 0, ...value } = apply(present, follow(done, compare(before, present)));
	const result = spell(value);
	if (isSameText || (!isLatest && result === spell(present))) {
		return seen;
	}
	const caret = { start, end: start };
	return { ...force(take(seen, result), result, caret), caret };
}

/** What a key does at the caret. */
export interface Stroke {
	readonly typed: string;
	/** So many letters before the caret go first. */
	readonly deleted: number;
}

/**
 * What was typed here after the caret had been sent elsewhere, for the text that has it now. This view gets its
 * own text back. Nothing where the view changed a word of this text, as when it corrects one.
 */
export function handOver(
	state: Exchange,
	html: string,
	eventCount: number,
): { state: Exchange; stroke: Stroke } | undefined {
	const act = trace(state, html, eventCount);
	const { at, isLatest, before, done } = act;
	const { start, end, inserted } = done;
	const isDeletion = start < end;
	const shown = state.held[at]!;
	const { caret } = isLatest ? state : shown;
	const isAtCaret = end === caret?.end && (!isDeletion || inserted.text === '');
	const gone = compare(before, parse(state, state.value));
	const isGone = isDeletion && start >= gone.start && end <= gone.end;
	// Behind a caret that was moved by hand stands another letter than behind the one that was sent on.
	if ((!isAtCaret && !isGone) || (isDeletion && shown.isMoved)) {
		return undefined;
	}
	const seen = see(note(state, eventCount), html, act);
	return {
		state: isLatest ? force(seen, shown.html, null) : seen,
		stroke: { typed: inserted.text, deleted: end - start },
	};
}

/** Whether the view has its caret where Backspace deletes nothing. */
export const isAtStart = ({ held, caret }: Exchange): boolean =>
	(held[0]!.caret ?? caret)?.end === 0;

/** Takes in that the view shows this text. */
function report(state: Exchange, html: string, eventCount: number): Exchange {
	return state.held.at(-1)!.isWhole
		? acknowledge(hold(take(state, html), html, true), eventCount)
		: merge(note(state, eventCount), html, eventCount);
}

/** Whether a key was pressed in a text that the editor has replaced since. */
export const isStale = ({ held }: Exchange, eventCount: number): boolean =>
	eventCount <= held.at(-1)!.since;

export function textChanged(state: Exchange, html: string, eventCount: number): Exchange {
	const latest = state.held.at(-1)!;
	if (latest.isWhole && latest.html === html) {
		return note(state, eventCount);
	}
	const next = report(state, html, eventCount);
	return { ...next, isTyping: isShown(next) && next.value !== state.value };
}

/** A selection event changes no text that the editor has replaced since, nor one whose letters it repeats. */
export function selectionChanged(
	state: Exchange,
	html: string,
	caret: Caret,
	eventCount: number,
): Exchange {
	const { held, isTyping } = state;
	const latest = held.at(-1)!;
	const isSameHTML = html === latest.html;
	const hasLetters = (shown: Shown) =>
		shown.html === html || parse(state, shown.html).text === parse(state, html).text;
	const isSameText = hasLetters(latest);
	if (isStale(state, eventCount)) {
		const moved = held.map((shown) =>
			shown.html === html
				? { ...shown, caret, isMoved: shown.isMoved || !isSameCaret(caret, shown.caret) }
				: shown,
		);
		return { ...note(state, eventCount), held: moved };
	}
	if (!isSameText) {
		return { ...report({ ...state, isTyping: false }, html, eventCount), caret };
	}
	const isWhole =
		latest.isWhole !== false &&
		(isSameHTML || spell(parse(state, html)) === spell(parse(state, latest.html)));
	const noted = { ...note(state, eventCount), isTyping: false };
	const settled = hold(noted, html, isWhole);
	if (isSameCaret(caret, state.caret)) {
		return settled;
	}
	const moved = isTyping ? { ...settled, caret } : moveTo(settled, caret);
	// A text that the view ignores already is left as it is, and so a key makes one commit, not two.
	return isShown(state) ? moved : acknowledge(moved, eventCount);
}

/** Enough time has gone by for the view to have taken what it was sent. */
export const arrived = (state: Exchange): Exchange => ({
	...state,
	held: [{ ...state.held.at(-1)!, since: 0 }],
});

/** The owner keeps what it was told as it stands: the state after a drawing that says so. */
export const kept = (state: Exchange): Exchange => ({
	...state,
	told: undefined,
	given: {
		...state.given,
		value: state.value,
		html: state.held[0]!.isWhole ? state.held[0]!.html : state.value,
		caret: state.caret,
	},
});

/** A key or a paste. What the owner makes of it, such as a split or a join, is news even right after typing. */
export const commanded = (state: Exchange): Exchange => ({ ...state, told: undefined });

/** Backspace or Delete with all of the text selected. */
export function cleared(state: Exchange, isShownAlready: boolean): Exchange {
	const caret = { start: 0, end: 0 };
	return isShownAlready
		? { ...acknowledge(hold(take(state, ''), '', true), state.counter), caret, formats: NO_FORMATS }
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

/** A blur has no counter, and may have been on its way for long: only letters never seen before are an edit. */
export function blurred(state: Exchange, html: string): Exchange {
	if (state.held.some((shown) => shown.html === html)) {
		return state;
	}
	const { text } = parse(state, html);
	return state.held.some((shown) => parse(state, shown.html).text === text)
		? state
		: merge(state, html);
}
