/**
 * What the view reports, and what that makes of the state. Each report names the text that the view had, and so tells
 * what was done there. That is then done to the text as it is by now: at the caret, wherever that has gone, or to the
 * same letters.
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

/** The text that the view had, and those that it has yet to take. */
function since({ held }: Exchange, number: number): [had: Shown, ...coming: Shown[]] {
	const at = held.findLastIndex((shown) => shown.number <= number);
	return held.slice(Math.max(0, at)) as [Shown, ...Shown[]];
}

/** The text that the view had. */
export const getTextOf = (state: Exchange, number: number): string => since(state, number)[0].html;

/** Whether a change of the view's text has left fewer letters. */
export function hasDeleted(
	state: Exchange,
	[before, after]: readonly [string, string] = ['', ''],
): boolean {
	const count = (html: string) => parseSeen(state, html).text.length;
	return count(after) < count(before);
}

/** Whether the editor has replaced the text since. */
export const isStale = ({ held }: Exchange, number: number): boolean =>
	number < held.at(-1)!.number;

/** Whether the view has yet to tell of this text. Where it never had a caret, the first is a finger's, and no such news. */
export function isJustTaken(state: Exchange, number: number): boolean {
	const { isWhole, caret } = since(state, number)[0];
	return isWhole === undefined && caret !== NOWHERE;
}

/** Whether the view had its caret where Backspace deletes nothing, and tells of nothing. There it begins, untouched. */
export function isAtStart(state: Exchange, number: number): boolean {
	const { caret } = since(state, number)[0];
	return caret === NOWHERE || caret?.end === 0;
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
	{ typed, deleted, replacesSelection }: Stroke,
	nextFormats: FormatList,
): RichTextValue {
	const { start = 0, end = start } = value;
	// At a text's start a view writes on as the words behind the caret look.
	const activeFormats = (start === 0 && value.formats[0]) || nextFormats;
	const formats = Array.from({ length: typed.length }, () => activeFormats);
	const isSelected = replacesSelection && start < end;
	const to = isSelected ? end : beforeUnseen({ start: end, end }, value).end;
	const from = isSelected ? start : stepBack(value.text, to, deleted);
	const caret = from + end - to;
	const rest = remove(value, from, to);
	return { ...insert(rest, { ...create({ text: typed }), formats }, caret, caret), activeFormats };
}

/** What was done in the view to the text that it had, in places as it counts them. */
interface Act extends Difference {
	readonly before: string;
	readonly after: string;
	/** Where the caret was. */
	readonly caret: Caret;
}

/** Finds out what has made this of the view's text. Nothing if the view only spells otherwise what it was given. */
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

/** How many letters an edit has added. */
const growthOf = ({ start, end, inserted }: Difference): number =>
	inserted.text.length - (end - start);

/** The same as it is done at a caret. All between it and the caret goes along. */
function strokeOf(act: Act): Stroke {
	const { start, end, before, after, caret } = act;
	const typed = after.slice(start, Math.max(start, caret.end + growthOf(act)));
	const replacesSelection = caret.start < caret.end && end > caret.start;
	// Where the selected words have gone already, this is a Backspace like any other.
	const deleted = replacesSelection && !typed ? '\n' : before.slice(start, caret.start);
	return { typed, deleted, replacesSelection };
}

/** What was done to a text that has changed since, or whose caret has gone to another. */
type Deed = 'struck' | 'corrected' | 'lost';

function judge(state: Exchange, act: Act, { typed, deleted }: Stroke, isHere: boolean): Deed {
	const { start, end, inserted, before, after, caret } = act;
	// What a finger has pointed at is in no other text.
	if (!isHere && state.isPlaced && !typed) return 'lost';
	const isAtCaret = end === caret.end && (start === caret.start || inserted.text === '');
	if (isAtCaret && before !== after) return 'struck';
	const value = getWorkingValue(state);
	const now = removeUnseen(value).text;
	const isBeforeCaret = now.slice(0, countSeen(value, value.end ?? 0)).endsWith(deleted);
	if (isHere && deleted && isBeforeCaret) return 'struck';
	const other = findEdit(before, now);
	if (end <= other.start || start >= other.end) return 'corrected';
	// A word that began here and went on elsewhere can't be corrected from here.
	return start < other.start ? 'lost' : 'struck';
}

/** The view has its text like this, and perhaps others to take. Those without a place for the caret leave it there. */
function know(state: Exchange, news: Partial<Shown>): Exchange {
	const [had, ...coming] = state.held as [Shown, ...Shown[]];
	const shown = { ...had, ...news };
	const follow = (one: Shown) => (one.caret === had.caret ? { ...one, caret: shown.caret } : one);
	return { ...state, held: [shown, ...coming.map(follow)] };
}

/** The view has changed the latest text, and shows the result. */
const change = (state: Exchange, value: string, html: string, isWhole: boolean): Exchange =>
	acknowledge(hold(take(state, value), html, isWhole));

/** The view writes its text in a way of its own, and may leave something out. */
function respell(state: Exchange, html: string): Exchange {
	const isSame = () => spell(parse(state, html)) === spell(parse(state, state.value));
	return know(state, { html, isWhole: state.held[1] ? undefined : isSame() });
}

/** The view has done something to a text that others are to follow. */
function see(state: Exchange, html: string, act: Act): Exchange {
	const caret = Math.max(act.start + act.inserted.text.length, act.caret.end + growthOf(act));
	return { ...know(state, { html, caret: { start: caret, end: caret } }), isPlaced: false };
}

/** Does to the same letters what was done to them, also before another edit that left them alone. */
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

/** Gives the view its own text and caret again, unless others are on their way. */
function restore(state: Exchange, html: string, act: Act): Exchange {
	const seen = see(state, html, act);
	const isOnItsWay = state.held[1] && state.sent.selection;
	return isOnItsWay ? seen : force(seen, state.held.at(-1)!.html, state.caret ?? null);
}

/** The state after a report, and what was done at a caret that has gone on: that is for wherever it is by now. */
export interface Heard {
	readonly state: Exchange;
	readonly stroke?: Stroke;
}

/** Takes in the view's text. `isHere` tells whether this text has the caret for which people write. */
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

/** Takes in the view's caret, once its text is known. */
export function caretMoved(state: Exchange, caret: Caret): Exchange {
	const [shown, ...coming] = state.held as [Shown, ...Shown[]];
	// One that was left where it was may have been behind the end of a shorter text.
	const known = shown.caret && keepWithin(parseSeen(state, shown.html), shown.caret);
	if (isSameCaret(caret, known)) return state;
	const next = know(state, { caret });
	const { preserveWhiteSpace } = state.given;
	if (coming.length === 0) {
		const place = countAsValue(caret, state.value, preserveWhiteSpace);
		// What was typed leaves the formats of the next letter as they are.
		const moved = shown.caret
			? moveTo({ ...next, isPlaced: true }, place)
			: { ...next, caret: place };
		// A text that the view ignores already is left as it is, and so a key makes one commit, not two.
		return isShown(state) ? moved : acknowledge(moved);
	}
	if (!shown.caret) return next;
	// A finger has its own place for the caret, whatever was sent meanwhile.
	const [was, now] = [parseSeen(state, shown.html).text, parseSeen(state, state.value).text];
	const followed = {
		start: followPlace(was, now, caret.start),
		end: followPlace(was, now, caret.end),
	};
	const place = countAsValue(followed, state.value, preserveWhiteSpace);
	return moveTo(force({ ...next, isPlaced: true }, coming.at(-1)!.html, place), place);
}
