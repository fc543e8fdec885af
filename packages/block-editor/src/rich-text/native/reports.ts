/**
 * Processes what the native view reports. Each report tells which text the view had, and so what the user did
 * in that text. The same is then done in the latest text: either at the caret, even if that is in another
 * text by now, or to the same letters.
 */
import type { MarquetSelection as Caret, Stroke } from '@veltrane/host/keyboard';
import {
	type FormatList,
	type RichTextValue,
	create,
	findEdit,
	followPlace,
	insert,
	remove,
} from '@veltrane/rich-text';
import { type Difference, compare, compareFormats } from './difference';
import {
	type Exchange,
	NOWHERE,
	type Shown,
	acknowledge,
	force,
	getWorkingValue,
	hold,
	isSameCaret,
	isShown,
	keepWithin,
	moveTo,
	parse,
	parseSeen,
	spell,
	take,
} from './exchange';
import { beforeUnseen, countAsValue, countSeen, findSeen, removeUnseen } from './positions';

/**
 * Returns the text that the view had when it sent an event with this number, followed by the texts that the
 * view has yet to take.
 */
function since({ held }: Exchange, number: number): [had: Shown, ...coming: Shown[]] {
	const at = held.findLastIndex((shown) => shown.number <= number);
	return held.slice(Math.max(0, at)) as [Shown, ...Shown[]];
}

/** Returns the HTML that the view had until it sent an event with this number. */
export const getTextOf = (state: Exchange, number: number): string => since(state, number)[0].html;

/** Whether a change has made the view's text shorter. */
export function hasDeleted(
	state: Exchange,
	[before, after]: readonly [string, string] = ['', ''],
): boolean {
	const count = (html: string) => parseSeen(state, html).text.length;
	return count(after) < count(before);
}

/** Whether the editor has sent another text to the view since the one with this number. */
export const isStale = ({ held }: Exchange, number: number): boolean =>
	number < held.at(-1)!.number;

/**
 * Whether the view has taken the text with this number but reported nothing about it yet. False for a view
 * that has never had a caret: its first caret comes from a touch, not from taking the text.
 */
export function isJustTaken(state: Exchange, number: number): boolean {
	const { isWhole, caret } = since(state, number)[0];
	return isWhole === undefined && caret !== NOWHERE;
}

/**
 * Whether the view had its caret at the start of the text with this number. There, Backspace deletes nothing,
 * so the view reports no change. The caret of a view that was never touched is at the start too.
 */
export function isAtStart(state: Exchange, number: number): boolean {
	const { caret } = since(state, number)[0];
	return caret === NOWHERE || caret?.end === 0;
}

/**
 * Matches the last character as users see it, such as an emoji that consists of several code points. The
 * phone's script engine has no `Intl.Segmenter` for this.
 */
const LAST = /(?:[\u{1f1e6}-\u{1f1ff}]{2}|.(?:[\p{M}\u{1f3fb}-\u{1f3ff}]|\u200d.)*)$/su;
const LONGEST = 30;
const lastOf = (text: string): string => LAST.exec(text.slice(-LONGEST))?.[0] ?? '';

/**
 * Returns the position of the caret after a Backspace that the view has already carried out elsewhere: in
 * another text, or in an older version of this one. There, the key has deleted the letters `deleted`. If the
 * same letters stand before `caret`, they are deleted here too. If not, and if `deleted` is a single
 * character, the character before `caret` is deleted instead. But if `deleted` is a whole word, nothing is
 * deleted, because the user saw which word it was.
 */
function stepBack(text: string, caret: number, deleted: string): number {
	const before = text.slice(0, caret);
	if (before.endsWith(deleted)) return caret - deleted.length;
	return lastOf(deleted) === deleted ? caret - lastOf(before).length : caret;
}

/**
 * Applies a keystroke at the caret of the given text. The keystroke was reported by a view that showed an
 * older version of this text, or by the view of another text that still had the keyboard.
 */
export function strike(
	value: RichTextValue,
	{ typed, deleted, replacesSelection }: Stroke,
	nextFormats: FormatList,
): RichTextValue {
	const { start = 0, end = start } = value;
	// At the start of a text, the native view gives typed letters the formats of the words after the caret.
	const activeFormats = (start === 0 && value.formats[0]) || nextFormats;
	const formats = Array.from({ length: typed.length }, () => activeFormats);
	const isSelected = replacesSelection && start < end;
	const to = isSelected ? end : beforeUnseen({ start: end, end }, value).end;
	const from = isSelected ? start : stepBack(value.text, to, deleted);
	const caret = from + end - to;
	const rest = remove(value, from, to);
	return { ...insert(rest, { ...create({ text: typed }), formats }, caret, caret), activeFormats };
}

/** What the user did in the view to the text that the view had. Positions are those of the view. */
interface Act extends Difference {
	readonly before: string;
	readonly after: string;
	/** The caret before the change. */
	readonly caret: Caret;
}

/**
 * Finds out what the user did in the view to turn its text into `html`. Returns undefined if the view has
 * only changed the spelling of the text that it was given.
 */
function readAct(state: Exchange, html: string): Act | undefined {
	const had = state.held[0]!;
	const [before, after] = [parseSeen(state, had.html), parseSeen(state, html)];
	const isSameText = before.text === after.text;
	if (isSameText && had.isWhole === undefined) return undefined;
	const done = isSameText ? compareFormats(before, after) : compare(before, after, had.caret);
	const isTold = had.caret && had.caret !== NOWHERE;
	const caret = isTold ? had.caret! : { start: done.end, end: done.end };
	return { ...done, before: before.text, after: after.text, caret };
}

/** Returns by how many letters an edit makes a text longer. */
const growthOf = ({ start, end, inserted }: Difference): number =>
	inserted.text.length - (end - start);

/**
 * Describes an edit as a keystroke at the caret, so that it can be applied at another caret. The letters
 * between the edit and the caret are part of the keystroke.
 */
function strokeOf(act: Act): Stroke {
	const { start, end, before, after, caret } = act;
	const typed = after.slice(start, Math.max(start, caret.end + growthOf(act)));
	const replacesSelection = caret.start < caret.end && end > caret.start;
	// If the selected words no longer exist when the keystroke is applied, it deletes one character, as any
	// Backspace does.
	const deleted = replacesSelection && !typed ? '\n' : before.slice(start, caret.start);
	return { typed, deleted, replacesSelection };
}

/**
 * How an edit is applied if the text has changed since, or if the caret is in another text: 'struck' means at
 * the caret, 'corrected' means to the same letters, and 'lost' means not at all.
 */
type Deed = 'struck' | 'corrected' | 'lost';

function judge(state: Exchange, act: Act, { typed, deleted }: Stroke, isHere: boolean): Deed {
	const { start, end, inserted, before, after, caret } = act;
	// The user has placed the caret in this text by a touch, so a deletion is not meant for another text.
	if (!isHere && state.isPlaced && !typed) return 'lost';
	const isAtCaret = end === caret.end && (start === caret.start || inserted.text === '');
	if (isAtCaret && before !== after) return 'struck';
	const value = getWorkingValue(state);
	const now = removeUnseen(value).text;
	const isBeforeCaret = now.slice(0, countSeen(value, value.end ?? 0)).endsWith(deleted);
	if (isHere && deleted && isBeforeCaret) return 'struck';
	const other = findEdit(before, now);
	if (end <= other.start || start >= other.end) return 'corrected';
	// The user has begun a word in this text and continued it in another one. The keyboard's correction of
	// this word can't be applied to both texts, so it's dropped.
	return start < other.start ? 'lost' : 'struck';
}

/**
 * Notes what the view has reported about the text that it has. Texts that are on their way to the view
 * without a caret of their own will keep the view's caret, so they get the reported caret too.
 */
function know(state: Exchange, news: Partial<Shown>): Exchange {
	const [had, ...coming] = state.held as [Shown, ...Shown[]];
	const shown = { ...had, ...news };
	const follow = (one: Shown) => (one.caret === had.caret ? { ...one, caret: shown.caret } : one);
	return { ...state, held: [shown, ...coming.map(follow)] };
}

/** Returns the state after the user has changed the latest text in the view, which already shows the result. */
const change = (state: Exchange, value: string, html: string, isWhole: boolean): Exchange =>
	acknowledge(hold(take(state, value), html, isWhole));

/** Notes that the view spells its text in its own way, and whether it has dropped some of the markup. */
function respell(state: Exchange, html: string): Exchange {
	const isSame = () => spell(parse(state, html)) === spell(parse(state, state.held[0]!.html));
	return know(state, { html, isWhole: state.held[1] ? undefined : isSame() });
}

/** Notes an edit in the view's current text, which another text is going to replace. */
function see(state: Exchange, html: string, act: Act): Exchange {
	const caret = Math.max(act.start + act.inserted.text.length, act.caret.end + growthOf(act));
	return { ...know(state, { html, caret: { start: caret, end: caret } }), isPlaced: false };
}

/**
 * Applies an edit to the same letters in the latest text. These letters haven't changed since, but may have
 * moved.
 */
function correct(state: Exchange, html: string, act: Act): Exchange {
	const value = getWorkingValue(state);
	const other = findEdit(act.before, removeUnseen(value).text);
	const shift = act.start >= other.end ? other.text.length - (other.end - other.start) : 0;
	const { start, end } = findSeen({ start: act.start + shift, end: act.end + shift }, value);
	const corrected = insert(value, act.inserted, start, end);
	const result = spell(corrected);
	if (!state.held[1]) {
		const isWhole = result === spell(parse(state, html));
		return change(state, isWhole ? html : result, html, isWhole);
	}
	const place = followPlace(value.text, corrected.text, value.end ?? 0);
	const caret = { start: place, end: place };
	return { ...force(take(see(state, html, act), result), result, caret), caret };
}

/**
 * Makes the view take the latest text and caret again, because the edit in the view was meant for another
 * place. Nothing more is sent if a text with a caret is already on its way to the view.
 */
function restore(state: Exchange, html: string, act: Act): Exchange {
	const seen = see(state, html, act);
	const isOnItsWay = state.held[1] && state.sent.selection;
	return isOnItsWay ? seen : force(seen, state.held.at(-1)!.html, state.caret ?? null);
}

/**
 * The state after a report. `stroke` is set if the edit was meant for a caret that has moved since: the
 * caller applies it at the current caret, even in another text.
 */
export interface Heard {
	readonly state: Exchange;
	readonly stroke?: Stroke;
}

/** Processes the text that the view reports. `isHere` tells whether the user's input goes to this text. */
export function textChanged(last: Exchange, html: string, number: number, isHere: boolean): Heard {
	const held = since(last, number);
	const [had] = held;
	const state = had === last.held[0] ? last : { ...last, held };
	if (html === had.html)
		return { state: had.isWhole === undefined ? know(state, { isWhole: true }) : state };
	const isLatest = isHere && held.length === 1;
	if (isLatest && had.isWhole) return { state: change(state, html, html, true) };

	const act = readAct(state, html);
	if (!act) return { state: respell(state, html) };
	const stroke = strokeOf(act);
	const deed = isLatest ? 'corrected' : judge(state, act, stroke, isHere);
	if (deed === 'corrected') return { state: correct(state, html, act) };
	const restored = restore(state, html, act);
	return deed === 'struck' ? { state: restored, stroke } : { state: restored };
}

/** Processes the caret that the view reports, after the text of the same event. */
export function caretMoved(state: Exchange, caret: Caret): Exchange {
	const [shown, ...coming] = state.held as [Shown, ...Shown[]];
	// If the view kept its caret while taking a shorter text, the known position may lie beyond the text's
	// end.
	const known = shown.caret && keepWithin(parseSeen(state, shown.html), shown.caret);
	if (isSameCaret(caret, known)) return state;
	const next = know(state, { caret });
	const { preserveWhiteSpace } = state.given;
	if (coming.length === 0) {
		const place = countAsValue(caret, state.value, preserveWhiteSpace);
		// If the caret has moved by typing (`shown.caret` is undefined), the formats for the next letter stay
		// the same.
		const moved = shown.caret
			? moveTo({ ...next, isPlaced: true }, place)
			: { ...next, caret: place };
		// If the view already ignores the text, `sent` stays the same object, so that a key causes one React
		// commit and not two.
		return isShown(state) ? moved : acknowledge(moved);
	}
	if (!shown.caret) return next;
	// The user has placed the caret by a touch. This counts more than the caret that the editor has sent
	// meanwhile.
	const [was, now] = [parseSeen(state, shown.html).text, parseSeen(state, state.value).text];
	const followed = {
		start: followPlace(was, now, caret.start),
		end: followPlace(was, now, caret.end),
	};
	const place = countAsValue(followed, state.value, preserveWhiteSpace);
	return moveTo(force({ ...next, isPlaced: true }, coming.at(-1)!.html, place), place);
}
