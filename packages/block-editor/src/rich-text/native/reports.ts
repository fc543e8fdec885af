/**
 * What the view reports of its text and its caret, and what that makes of the state. First comes which text the
 * view had, since others may be on their way to it; what was done to that is then done to the latest one.
 */
import type { MarquetSelection as Caret, Stroke } from '@veltrane/host/marquet';
import { followPlace } from '@veltrane/is-shallow-equal';
import { type FormatList, type RichTextValue, create, insert, remove } from '@veltrane/rich-text';
import { type Difference, apply, compare, compareFormats, follow, sizeOf } from './difference';
import {
	type Exchange,
	type Shown,
	acknowledge,
	force,
	hold,
	isSameCaret,
	isShown,
	keepWithin,
	moveTo,
	parse,
	spell,
	take,
} from './exchange';
import { beforeUnseen, hasUnseen, mayHoldUnseen, removeUnseen, restoreUnseen } from './positions';

/** Which of its texts the view had. */
const placeOf = ({ held }: Exchange, number: number): number =>
	Math.max(
		0,
		held.findLastIndex((shown) => shown.number <= number),
	);

/** Puts back what the view has dropped from its text, since nobody deleted that. */
export function complete(
	state: Exchange,
	html: string,
	number: number,
): { state: Exchange; html: string } {
	const shown = state.held[placeOf(state, number)]!;
	if (!mayHoldUnseen(shown.html)) {
		return { state, html };
	}
	const [had, reported] = [parse(state, shown.html), parse(state, html)];
	const isNearer = () =>
		sizeOf(compare(removeUnseen(had), reported)) < sizeOf(compare(had, reported));
	const dropsUnseen = !hasUnseen(reported) && (state.dropsUnseen ?? isNearer());
	const { caret } = shown === state.held.at(-1) ? state : shown;
	return {
		state: { ...state, dropsUnseen },
		html: dropsUnseen ? spell(restoreUnseen(reported, had, caret?.end ?? 0)) : html,
	};
}

/** The last character as people see it, such as an emoji that is joined of several. The engine has no segmenter. */
const LAST = /(?:[\u{1f1e6}-\u{1f1ff}]{2}|.(?:[\p{M}\u{1f3fb}-\u{1f3ff}]|\u200d.)*)$/su;
const LONGEST = 30;
const lastOf = (text: string): string => LAST.exec(text.slice(-LONGEST))?.[0] ?? '';

/**
 * Where a caret is after Backspace, which took these letters elsewhere. They may stand here as well. If not, one
 * character goes for another, but no word: whoever deletes that has seen it.
 */
function stepBack(text: string, caret: number, deleted: string): number {
	const before = text.slice(0, caret);
	if (before.endsWith(deleted)) return caret - deleted.length;
	return lastOf(deleted) === deleted ? caret - lastOf(before).length : caret;
}

/** Does at the caret what was meant for it when its view showed something else, or another had the keyboard. */
export function strike(
	value: RichTextValue,
	{ typed, deleted }: Stroke,
	nextFormats: FormatList,
): RichTextValue {
	const { start = 0, end = start } = value;
	// At a text's start a view writes on as the words behind the caret look.
	const activeFormats = (start === 0 && value.formats[0]) || nextFormats;
	const formats = Array.from({ length: typed.length }, () => activeFormats);
	const to = start === end ? beforeUnseen({ start, end }, value).end : end;
	const from = start === end ? stepBack(value.text, to, deleted) : start;
	const caret = from + end - to;
	const rest = remove(value, from, to);
	return { ...insert(rest, { ...create({ text: typed }), formats }, caret, caret), activeFormats };
}

/** What the view did, and to which of its texts. */
interface Act {
	/** The place of that text among those held. */
	readonly at: number;
	readonly isLatest: boolean;
	/** Where the view had its caret. */
	readonly caret?: Caret;
	readonly before: RichTextValue;
	readonly after: RichTextValue;
	readonly done: Difference;
}

/** Finds out what led to the text that the view reports. */
function trace(state: Exchange, html: string, number: number): Act {
	const { held } = state;
	const after = parse(state, html);
	const at = placeOf(state, number);
	const isLatest = at === held.length - 1;
	const { caret: place } = isLatest ? state : held[at]!;
	const before = parse(state, held[at]!.html);
	const caret = place && beforeUnseen(keepWithin(before, place), before);
	const done = compare(before, after, caret);
	return { at, isLatest, caret, before, after, done };
}

/** The view shows this now, and will take what it was sent since. */
function see(state: Exchange, html: string, { at, done }: Act): Exchange {
	const caret = done.start + done.inserted.text.length;
	const shown = { html, caret: { start: caret, end: caret }, number: state.held[at]!.number };
	return {
		...state,
		isMovedByHand: false,
		held: [shown, ...state.held.slice(at + 1)],
	};
}

/** Applies what the view did to the text that it had to the text as it is by now. */
function merge(state: Exchange, html: string, number: number): Exchange {
	const act = trace(state, html, number);
	const { isLatest, before, after, done } = act;
	const present = parse(state, state.value);
	const isSameText = before.text === after.text;
	if (isLatest) {
		const result = spell(apply(present, isSameText ? compareFormats(before, after) : done));
		const isWhole = result === spell(after);
		const isNews = result !== spell(present);
		return acknowledge(hold(isNews ? take(state, isWhole ? html : result) : state, html, isWhole));
	}
	const seen = see(state, html, act);
	const { start = 0, ...value } = apply(present, follow(done, compare(before, present)));
	const result = spell(value);
	if (isSameText || result === spell(present)) {
		return seen;
	}
	const caret = { start, end: start };
	const next = force(take(seen, result), result, caret);
	return state.isMovedByHand ? moveTo(next, caret) : { ...next, caret };
}

/**
 * What was typed here after the caret had been sent elsewhere, for the text that has it now. This view gets its
 * own text and caret back. Nothing where the view changed a word of this text, as when it corrects one.
 */
export function handOver(
	state: Exchange,
	html: string,
	number: number,
): { state: Exchange; stroke: Stroke } | undefined {
	const act = trace(state, html, number);
	const { before, after, done } = act;
	const { start, end, inserted } = done;
	// The view writes behind what it doesn't show, and the caret stands before that.
	const caret = Math.max(act.caret?.end ?? end, start);
	// What this view still shows behind the place where its own text ends was handed on before.
	const present = parse(state, state.value);
	const handed = compare(before, present);
	const isBackspace = end === caret && start < end && !inserted.text;
	const isAtCaret = isBackspace || (start === act.caret?.start && !state.isMovedByHand);
	const isOwn = start < handed.start && !isAtCaret;
	// Behind a caret that was moved by hand stands another letter than behind the one that was sent on.
	if ((isOwn && end <= handed.start) || (start < end && state.isMovedByHand)) {
		return undefined;
	}
	const seen = see(state, html, act);
	const growth = inserted.text.length - (end - start);
	// What was selected went with the command that moved the caret.
	const selected = act.caret?.start ?? caret;
	return {
		state: force(seen, state.held.at(-1)!.html, state.caret ?? null),
		// A word that began here and went on there can't be corrected from here.
		stroke: isOwn
			? { typed: '', deleted: '' }
			: {
					typed: after.text.slice(start, Math.max(start, caret + growth)),
					deleted: before.text.slice(start, Math.min(selected, caret)),
				},
	};
}

/** Whether the view had its caret where Backspace deletes nothing, and tells of nothing. */
export function isAtStart(state: Exchange, number: number): boolean {
	const { held, caret, isMovedByHand } = state;
	const shown = held[placeOf(state, number)]!;
	return !isMovedByHand && (shown === held.at(-1) ? caret : shown.caret)?.end === 0;
}

/** Takes in that the view shows this text. */
function report(state: Exchange, html: string, number: number): Exchange {
	return state.held.at(-1)!.isWhole
		? acknowledge(hold(take(state, html), html, true))
		: merge(state, html, number);
}

/** Whether a key was pressed in a text that the editor has replaced since. */
export const isStale = ({ held }: Exchange, number: number): boolean =>
	number < held.at(-1)!.number;

/** Whether the caret has been sent elsewhere in the text since. */
export const isLate = (state: Exchange, number: number): boolean => {
	const { start, end } = state.sent.selection ?? {};
	return isStale(state, number) && start !== undefined && start === end;
};

export function textChanged(state: Exchange, html: string, number: number): Exchange {
	const latest = state.held.at(-1)!;
	if (latest.isWhole && latest.html === html) {
		return state;
	}
	const next = report(state, html, number);
	return { ...next, isTyping: isShown(next) && next.value !== state.value };
}

/** A selection event changes no text that the editor has replaced since, nor one whose letters it repeats. */
export function selectionChanged(
	state: Exchange,
	html: string,
	caret: Caret,
	number: number,
	isGuess = false,
): Exchange {
	const { held, isTyping } = state;
	const latest = held.at(-1)!;
	const isSameHTML = html === latest.html;
	const isSameText = isSameHTML || parse(state, latest.html).text === parse(state, html).text;
	if (isStale(state, number)) {
		const had = held[placeOf(state, number)]!;
		const isByHand = had.html === html && !isSameCaret(caret, had.caret);
		const moved = held.map((shown) => (shown === had ? { ...shown, caret } : shown));
		const isMovedByHand = state.isMovedByHand || isByHand;
		const next = { ...state, held: moved, isMovedByHand };
		if (!isByHand || (isGuess && !isSameHTML)) return next;
		// A finger has its own place for the caret, whatever was sent meanwhile.
		const [was, now] = [html, latest.html].map((each) => parse(state, each).text);
		const place = {
			start: followPlace(was!, now!, caret.start),
			end: followPlace(was!, now!, caret.end),
		};
		const isThere = !isSameHTML && isSameCaret(place, state.caret);
		return isThere ? next : moveTo(force(next, latest.html, place), place);
	}
	if (!isSameText) {
		return { ...report({ ...state, isTyping: false }, html, number), caret };
	}
	const isWhole =
		latest.isWhole !== false &&
		(isSameHTML || spell(parse(state, html)) === spell(parse(state, latest.html)));
	const settled = hold({ ...state, isTyping: false }, html, isWhole);
	if (isSameCaret(caret, state.caret)) {
		return settled;
	}
	const moved = isTyping
		? { ...settled, caret }
		: moveTo({ ...settled, isMovedByHand: true }, caret);
	// A text that the view ignores already is left as it is, and so a key makes one commit, not two.
	return isShown(state) ? moved : acknowledge(moved);
}

/** A blur may have been on its way for long: only letters never seen before are an edit. */
export function blurred(state: Exchange, html: string, number: number): Exchange {
	const readLetters = (text: string) => removeUnseen(parse(state, text)).text;
	const isKnown = (shown: Shown) =>
		shown.html === html || readLetters(shown.html) === readLetters(html);
	return state.held.some(isKnown)
		? state
		: merge(state, complete(state, html, number).html, number);
}
