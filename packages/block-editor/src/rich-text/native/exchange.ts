/**
 * What a field knows about its native view. The user, who types in the view, and the editor can change the
 * text at the same moment. So a reported text isn't simply taken over: it's compared with the text that the
 * view had before, and the difference is applied to the latest text. If the view doesn't show the result, the
 * result is sent to the view.
 *
 * Each function here returns the state after something that the store or the editor did. The functions in
 * `reports.ts` return the state after a report of the view.
 */
import type { MarquetSelection as Caret } from '@veltrane/host/keyboard';
import {
	type FormatList,
	type RichTextValue,
	create,
	followRange,
	getActiveFormats,
	remove,
	toHTMLString,
} from '@veltrane/rich-text';
import { countAsSeen, removeUnseen } from './positions';

/** What the props say about the text in one render. The text comes from the store. */
export interface Given {
	readonly value: string;
	/** `value` in the spelling that is sent to the view. */
	readonly html: string;
	readonly caret?: Caret;
	/**
	 * Whether the field itself moves the caret when another person changes the text. This is so for a text
	 * that has the keyboard or is about to get it, if its props have no `typing`, as for the post's title.
	 */
	readonly keepsCaret?: boolean;
	/** Everything else that the view applies only when it takes its text again, such as the tag. */
	readonly look: string;
	readonly preserveWhiteSpace?: boolean;
}

/** A text that the native view shows, or that is on its way to the view. */
export interface Shown {
	/**
	 * Increases with each text that the view has to take. In its events, the view returns the number of the
	 * text that it took last.
	 */
	readonly number: number;
	/** The HTML as it was sent, or as the view has reported it since. */
	readonly html: string;
	/**
	 * Whether the view keeps the whole text, or drops some of its markup. Undefined until the view's first
	 * event for this text.
	 */
	readonly isWhole?: boolean;
	/**
	 * The view's caret, in positions as the view counts them. Undefined after a letter was typed, until the
	 * view reports the caret.
	 */
	readonly caret?: Caret;
}

export interface Sent {
	/** The number of the last text that the view had to take. */
	readonly number: number;
	/** Whether the latest text comes from the view itself. The view then ignores the text that it's sent. */
	readonly isOwn?: boolean;
	readonly selection: Caret | null;
}

export interface Exchange {
	readonly given: Given;
	/**
	 * The latest text and caret, whether the user or the editor has changed them. At the next render, the
	 * store's text replaces `value`.
	 */
	readonly value: string;
	readonly caret?: Caret;
	/**
	 * Whether the user has placed the caret by a touch. Enter, Backspace, Delete, a paste and the loss of the
	 * focus end this.
	 */
	readonly isPlaced?: boolean;
	/** The formats for the next typed letter. */
	readonly formats: FormatList;
	/**
	 * What was reported to the store since the last render. The next render contains the store's answer: if
	 * the answer confirms the report, nothing has to be sent to the view.
	 */
	readonly told?: 'text' | 'focus';
	/**
	 * What is sent to the view along with the text. It's repeated in each render until the view's next event
	 * or a newer text, because iOS may skip a render.
	 */
	readonly sent: Sent;
	/** The text that the view had at its last event, followed by each text that was sent to the view since. */
	readonly held: readonly Shown[];
}

const NO_FORMATS: FormatList = [];
/** Stands for the caret of a view that hasn't had one yet: its real position is unknown. */
export const NOWHERE: Caret = { start: -1, end: -1 };

export const isSameCaret = (a: Caret | null | undefined, b: Caret | null | undefined): boolean =>
	a?.start === b?.start && a?.end === b?.end;

export const parse = ({ given }: Pick<Exchange, 'given'>, html: string): RichTextValue =>
	create({ html, preserveWhiteSpace: given.preserveWhiteSpace });

/**
 * Parses the HTML without the characters that the view doesn't show, so that positions are those of the view.
 */
export const parseSeen = (state: Exchange, html: string): RichTextValue =>
	removeUnseen(parse(state, html));

/**
 * Returns the HTML of a text in a uniform spelling, so that texts from the view and from the store can be
 * compared.
 */
export const spell = (value: RichTextValue): string => toHTMLString({ value });

/** Limits a caret to the length of the text, which may have become shorter. */
export const keepWithin = ({ text }: RichTextValue, { start, end }: Caret): Caret => ({
	start: Math.min(start, text.length),
	end: Math.min(end, text.length),
});

/** Returns the latest text with its selection, as the starting point of an edit. */
export function getWorkingValue(state: Exchange): RichTextValue {
	const value = parse(state, state.value);
	return state.caret ? { ...value, ...keepWithin(value, state.caret) } : value;
}

export function moveTo(state: Exchange, caret: Caret): Exchange {
	const moved = { ...state, caret };
	return { ...moved, formats: getActiveFormats(getWorkingValue(moved)) };
}

/** Makes `html` the latest text, which then has to be reported to the store. */
export function take(state: Exchange, html: string): Exchange {
	const value = state.given.preserveWhiteSpace ? html.replace(/<br ?\/?>/gi, '\n') : html;
	return { ...state, value, told: 'text' };
}

/** Notes that the view has the latest text, spelled as `html`. */
export const hold = (state: Exchange, html: string, isWhole: boolean): Exchange => ({
	...state,
	held: [{ number: state.sent.number, html, isWhole }],
});

/** Makes the view take the text of the next render, even if the user has typed in the view meanwhile. */
export function force(state: Exchange, html: string, selection: Caret | null): Exchange {
	const { held } = state;
	const number = state.sent.number + 1;
	const caret = selection ? countAsSeen(selection, html) : held.at(-1)!.caret;
	return { ...state, sent: { number, selection }, held: [...held, { number, html, caret }] };
}

/** Makes the view ignore the text of the next render, because the text comes from the view itself. */
export const acknowledge = (state: Exchange): Exchange => ({
	...state,
	sent: { number: state.sent.number, isOwn: true, selection: null },
});

/** Whether the view already shows the latest text, so that no render is needed. */
export const isShown = ({ sent }: Exchange): boolean => sent.isOwn === true;

/** Whether both states lead to the same render. */
export const looksSame = (one: Exchange, other: Exchange): boolean =>
	one.value === other.value &&
	one.caret === other.caret &&
	one.formats === other.formats &&
	one.told === other.told &&
	one.sent === other.sent;

/**
 * Returns the state for the first render. If the props contain a caret, the caret starts there. `number` is
 * the number of the first text.
 */
export function begin(given: Given, number = 1): Exchange {
	const state: Exchange = {
		given,
		value: given.value,
		formats: NO_FORMATS,
		sent: { number, selection: given.caret ?? null },
		held: [
			{
				number,
				html: given.html,
				caret: given.caret ? countAsSeen(given.caret, given.html) : NOWHERE,
			},
		],
	};
	return given.caret ? moveTo(state, given.caret) : state;
}

/**
 * Returns the caret's new position after another person has changed the text: the caret stays with the
 * letters around it. Returns undefined if moving the caret isn't the field's task (`keepsCaret`).
 */
function followCaret({ value, caret }: Exchange, given: Given): Caret | undefined {
	if (!given.keepsCaret || !caret) {
		return undefined;
	}
	const [was, now] = [value, given.value].map((html) => parse({ given }, html).text);
	return followRange(was!, now!, caret);
}

/**
 * Returns the state for a render with new props. The view has to take the text only if the store has changed
 * the text or the caret, or if the look is new: otherwise, a letter that the user is just typing could be
 * lost.
 */
export function receive(state: Exchange, given: Given): Exchange {
	const { given: last, told } = state;
	const { caret, html } = given;
	const next: Exchange = { ...state, given, value: given.value, told: undefined };
	// The store may return the reported text in another spelling, which is no change.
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
	// The view gets an edit in the spelling of the store, so the state has to contain this spelling.
	return latest.isWhole === undefined && latest.html !== html
		? { ...next, held: [...state.held.slice(0, -1), { ...latest, html }] }
		: next;
}

/**
 * Returns the state after a change that the editor makes: a format, pasted or inserted text, or a new caret
 * position.
 */
export function edit(state: Exchange, html: string, caret: Caret, formats = NO_FORMATS): Exchange {
	const isSameText = html === state.given.html && state.value === state.given.value;
	const edited = isSameText ? state : take(state, html);
	const isNews = !isSameText || !isSameCaret(caret, state.caret);
	return { ...(isNews ? force(edited, html, caret) : edited), caret, formats };
}

/**
 * Returns the state after the store has accepted the reported text unchanged. This replaces the render that
 * would otherwise confirm the text.
 */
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

/**
 * Returns the state after a key or a paste. The store may now answer with another text, as after a split or a
 * join. `told` is reset, so that the view takes this text even right after typing.
 */
export const commanded = (state: Exchange): Exchange => ({
	...state,
	told: undefined,
	isPlaced: false,
});

/**
 * Returns the state after Backspace or Delete while everything is selected that the view shows. Markup that
 * the view doesn't show, such as the target of a link, stays in the text. The view deletes the words by
 * itself, before or after it reports the key, and may already contain the next letter.
 */
export function cleared(state: Exchange): Exchange {
	const { start = 0, ...value } = remove(getWorkingValue(state));
	const html = spell(value);
	const shown = acknowledge(take(hold(state, html, true), html));
	return { ...shown, caret: { start, end: start }, formats: NO_FORMATS };
}

/** Puts the caret at the start of a text that has never had a caret. */
export const withCaret = (state: Exchange): Exchange =>
	state.caret ? state : { ...state, caret: { start: 0, end: 0 } };

/**
 * Returns the state after the view has got the focus. The store is told the caret that is known by now. If
 * the user's touch puts the caret elsewhere before the store answers, the answer doesn't move the caret back.
 */
export const focused = (state: Exchange): Exchange => ({
	...withCaret(state),
	told: state.told ?? 'focus',
});
