/**
 * What a field and its native view know of each other. Both can change the text at the same moment, so an
 * event tells a difference, not a text: what the view reports is compared with the text that it had, that
 * difference is applied to the text as it is by now, and where the view doesn't show the result, it gets it.
 * Each function here takes one thing that the owner or the editor did and gives the state after it; those in
 * `reports.ts` take what the view reports.
 */
import type { MarquetSelection as Caret } from '@veltrane/host/keyboard';
import {
	type FormatList,
	type RichTextValue,
	create,
	followPlace,
	getActiveFormats,
	remove,
	toHTMLString,
} from '@veltrane/rich-text';
import { countAsSeen, removeUnseen } from './positions';

/** What the owner of the text says in one drawing. */
export interface Given {
	readonly value: string;
	/** The same as the view gets it, which may be spelled otherwise. */
	readonly html: string;
	readonly caret?: Caret;
	/** Somebody is writing in the text, and its owner doesn't move the caret when others change it. */
	readonly keepsCaret?: boolean;
	/** All else that the view shows only when it takes its text anew, such as its tag. */
	readonly look: string;
	readonly preserveWhiteSpace?: boolean;
}

/** A text that the view has, or will have once it takes it. */
export interface Shown {
	/** Counts the texts that the view had to take. It names the last one in its events. */
	readonly number: number;
	/** As it was sent, or as the view spells it. */
	readonly html: string;
	/** Whether the view shows all of the text, or leaves something out. It tells with its first event. */
	readonly isWhole?: boolean;
	/** Where the view has its caret, as it counts. Behind what was typed just now, it has yet to tell. */
	readonly caret?: Caret;
}

export interface Sent {
	/** The last text that the view has to take. */
	readonly number: number;
	/** The view has changed that one itself, and ignores it. */
	readonly isOwn?: boolean;
	readonly selection: Caret | null;
}

export interface Exchange {
	readonly given: Given;
	/** The latest text and caret of either side; the owner's next drawing has the last word. */
	readonly value: string;
	readonly caret?: Caret;
	/** A finger has chosen a place for the caret, and neither a key nor another text has taken it from there since. */
	readonly isPlaced?: boolean;
	/** The formats that the next letter gets. */
	readonly formats: FormatList;
	/** What the owner was told since the last drawing: its answer is no news for the view. */
	readonly told?: 'text' | 'focus';
	/** What goes to the view with the text. It stands until the view's next event: iOS may skip drawings. */
	readonly sent: Sent;
	/** The text that the view reported last, and each that it was given since. */
	readonly held: readonly Shown[];
}

const NO_FORMATS: FormatList = [];
/** Where the caret of a view is that nobody has touched: there is no knowing. */
export const NOWHERE: Caret = { start: -1, end: -1 };

export const isSameCaret = (a: Caret | null | undefined, b: Caret | null | undefined): boolean =>
	a?.start === b?.start && a?.end === b?.end;

export const parse = ({ given }: Pick<Exchange, 'given'>, html: string): RichTextValue =>
	create({ html, preserveWhiteSpace: given.preserveWhiteSpace });

/** The same as the view counts it, without what it doesn't show. */
export const parseSeen = (state: Exchange, html: string): RichTextValue =>
	removeUnseen(parse(state, html));

/** One way to write the HTML of a text, however it is spelled. */
export const spell = (value: RichTextValue): string => toHTMLString({ value });

/** Where a caret is once its text has become this one, and perhaps shorter. */
export const keepWithin = ({ text }: RichTextValue, { start, end }: Caret): Caret => ({
	start: Math.min(start, text.length),
	end: Math.min(end, text.length),
});

/** The text with its selection, for everything that changes it. */
export function getWorkingValue(state: Exchange): RichTextValue {
	const value = parse(state, state.value);
	return state.caret ? { ...value, ...keepWithin(value, state.caret) } : value;
}

export function moveTo(state: Exchange, caret: Caret): Exchange {
	const moved = { ...state, caret };
	return { ...moved, formats: getActiveFormats(getWorkingValue(moved)) };
}

/** Takes a text that is to be told to the owner. */
export function take(state: Exchange, html: string): Exchange {
	const value = state.given.preserveWhiteSpace ? html.replace(/<br ?\/?>/gi, '\n') : html;
	return { ...state, value, told: 'text' };
}

/** The view has the latest text, and shows it in this way. */
export const hold = (state: Exchange, html: string, isWhole: boolean): Exchange => ({
	...state,
	held: [{ number: state.sent.number, html, isWhole }],
});

/** Makes the view take the next text, whatever it has sent. */
export function force(state: Exchange, html: string, selection: Caret | null): Exchange {
	const { held } = state;
	const number = state.sent.number + 1;
	const caret = selection ? countAsSeen(selection, html) : held.at(-1)!.caret;
	return { ...state, sent: { number, selection }, held: [...held, { number, html, caret }] };
}

/** Makes the view ignore the next text, which is its own. */
export const acknowledge = (state: Exchange): Exchange => ({
	...state,
	sent: { number: state.sent.number, isOwn: true, selection: null },
});

/** Whether the view shows the latest text already, so that none has to be drawn for it. */
export const isShown = ({ sent }: Exchange): boolean => sent.isOwn === true;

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
		sent: { number: 1, selection: given.caret ?? null },
		held: [
			{
				number: 1,
				html: given.html,
				caret: given.caret ? countAsSeen(given.caret, given.html) : NOWHERE,
			},
		],
	};
	return given.caret ? moveTo(state, given.caret) : state;
}

/** Where the caret is in a text that somebody else has changed, if the owner leaves that to the field. */
function followCaret({ value, caret }: Exchange, given: Given): Caret | undefined {
	if (!given.keepsCaret || !caret) {
		return undefined;
	}
	const [was, now] = [value, given.value].map((html) => parse({ given }, html).text);
	return {
		start: followPlace(was!, now!, caret.start),
		end: followPlace(was!, now!, caret.end),
	};
}

/** A drawing. The text in the view belongs to whoever is typing, so it is replaced only when it has to be. */
export function receive(state: Exchange, given: Given): Exchange {
	const { given: last, told } = state;
	const { caret, html } = given;
	const next: Exchange = { ...state, given, value: given.value, told: undefined };
	// What was just told may come back in another spelling.
	const isAnswer = () => parse(state, given.value).text === parse(state, state.value).text;
	const isRewritten =
		given.value !== state.value && (told === 'text' ? !isAnswer() : given.value !== last.value);
	const isMoved =
		told !== 'focus' &&
		caret !== undefined &&
		!isSameCaret(caret, last.caret) &&
		!isSameCaret(caret, state.caret);
	if (isRewritten || isMoved) {
		const isSent = caret !== undefined && !isSameCaret(caret, last.caret);
		const place = isSent ? caret : (followCaret(state, given) ?? caret);
		const forced = force(next, html, place ?? null);
		return place ? moveTo(forced, place) : forced;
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
	return { ...(isNews ? force(edited, html, caret) : edited), caret, formats };
}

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
export const commanded = (state: Exchange): Exchange => ({
	...state,
	told: undefined,
	isPlaced: false,
});

/**
 * Backspace or Delete with all selected that the view shows. What it doesn't, such as a link's target, stays. The view
 * deletes the words by itself, before or after it tells of the key, and may hold the next letter by now.
 */
export function cleared(state: Exchange): Exchange {
	const { start = 0, ...value } = remove(getWorkingValue(state));
	const html = spell(value);
	const shown = acknowledge(take(hold(state, html, true), html));
	return { ...shown, caret: { start, end: start }, formats: NO_FORMATS };
}

/** A view that never had a caret gets it at its start. */
export const withCaret = (state: Exchange): Exchange =>
	state.caret ? state : { ...state, caret: { start: 0, end: 0 } };

/** The owner hears of the caret as it is known; where a finger has put it may follow before the answer. */
export const focused = (state: Exchange): Exchange => ({
	...withCaret(state),
	told: state.told ?? 'focus',
});
