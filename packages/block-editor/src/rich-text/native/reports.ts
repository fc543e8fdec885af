/**
 * What the view reports, and what that makes of the state. Each report names the text that the view had, and so tells
 * what was done there. That is then done to the text as it is by now: at the caret, wherever that has gone, or to the
 * same letters.
 */
import type { MarquetSelection as Caret, Stroke } from '@veltrane/host/keyboard';
import { findEdit, followPlace } from '@veltrane/is-shallow-equal';
import { type FormatList, type RichTextValue, create, insert, remove } from '@veltrane/rich-text';
import { type Difference, compare, compareFormats } from './difference';
import {
	type Exchange,
	type Shown,
	acknowledge,
	force,
	getWorkingValue,
	hold,
	isSameCaret,
	isShown,
	moveTo,
	parse,
	parseSeen,
	spell,
	take,
} from './exchange';
import { beforeUnseen, countAsValue, countSeen, findSeen } from './positions';

/** The text that the view had, and those that it has yet to take. */
function since({ held }: Exchange, number: number): [had: Shown, ...coming: Shown[]] {
	const at = held.findLastIndex((shown) => shown.number <= number);
	return held.slice(Math.max(0, at)) as [Shown, ...Shown[]];
}

/** Whether the editor has replaced the text since. */
export const isStale = ({ held }: Exchange, number: number): boolean =>
	number < held.at(-1)!.number;

/** Whether the view had its caret where Backspace deletes nothing, and tells of nothing. */
export const isAtStart = (state: Exchange, number: number): boolean =>
	since(state, number)[0].caret?.end === 0;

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

/** The text with an edit that was made in the view, which counts otherwise. */
function apply(value: RichTextValue, { inserted, ...range }: Difference): RichTextValue {
	const { start, end } = findSeen(range, value);
	return insert(value, inserted, start, end);
}

/** What was changed in a text that is the same on both sides. The view shows the result. */
function changeInPlace(state: Exchange, html: string): Exchange {
	const { html: last, isWhole: wasWhole, caret } = state.held.at(-1)!;
	const changed = (next: Exchange, isWhole: boolean) => acknowledge(hold(next, html, isWhole));
	if (wasWhole) return changed(take(state, html), true);

	const present = parse(state, state.value);
	const reported = spell(parse(state, html));
	const [before, after] = [parseSeen(state, last), parseSeen(state, html)];
	const isSameText = before.text === after.text;
	if (isSameText && wasWhole === undefined) {
		// So the view spells what it was given.
		const isWhole = reported === spell(present);
		return { ...state, held: [{ ...state.held.at(-1)!, html, isWhole }] };
	}
	const done = isSameText ? compareFormats(before, after) : compare(before, after, caret);
	const result = spell(apply(present, done));
	const isWhole = result === reported;
	return changed(take(state, isWhole ? html : result), isWhole);
}

/** The state after a report, and what was done at a caret that has gone on: that is for wherever it is by now. */
export interface Heard {
	readonly state: Exchange;
	readonly stroke?: Stroke;
}

/** Takes in the view's text. `isHere` tells whether this text has the caret for which people write. */
export function textChanged(last: Exchange, html: string, number: number, isHere: boolean): Heard {
	const [had, ...coming] = since(last, number);
	const state = had === last.held[0] ? last : { ...last, held: [had, ...coming] };
	if (html === had.html) return { state };
	if (isHere && coming.length === 0) return { state: changeInPlace(state, html) };

	const [before, after] = [parseSeen(state, had.html), parseSeen(state, html)];
	const done = compare(before, after, had.caret);
	const { start, end, inserted } = done;
	const caret = had.caret ?? { start: end, end };
	const growth = inserted.text.length - (end - start);
	const behind = Math.max(start + inserted.text.length, caret.end + growth);
	const shown = { ...had, html, caret: { start: behind, end: behind } };
	const seen: Exchange = { ...state, isPlaced: false, held: [shown, ...coming] };
	if (before.text === after.text)
		return { state: { ...seen, held: [{ ...had, html }, ...coming] } };

	const typed = after.text.slice(start, Math.max(start, caret.end + growth));
	const replacesSelection = caret.start < caret.end && end > caret.start;
	// Where the selected words have gone already, this is a Backspace like any other.
	const deleted = replacesSelection && !typed ? '\n' : before.text.slice(start, caret.start);
	const stroke: Stroke = { typed, deleted, replacesSelection };
	const isAtCaret = end === caret.end && (start === caret.start || inserted.text === '');
	const value = getWorkingValue(state);
	const present = parseSeen(state, state.value);
	const caretByNow = countSeen(value, value.end ?? 0);
	if (!isAtCaret && !(isHere && present.text.slice(0, caretByNow).endsWith(stroke.deleted))) {
		// Some letters were replaced by others, as a keyboard corrects a word.
		const other = findEdit(before.text, present.text);
		const shift = start >= other.end ? present.text.length - before.text.length : 0;
		if (end <= other.start || start >= other.end) {
			if (coming.length === 0) return { state: changeInPlace(state, html) };
			const moved = { start: start + shift, end: end + shift, inserted };
			const { start: _start, end: _end, ...corrected } = apply(value, moved);
			const result = spell(corrected);
			const place = followPlace(value.text, corrected.text, value.end ?? 0);
			const at = { start: place, end: place };
			return { state: { ...force(take(seen, result), result, at), caret: at } };
		}
		// A word that began here and went on elsewhere can't be corrected from here.
		if (start < other.start) return { state: giveBack(seen, had.html) };
	}
	return { state: giveBack(seen, had.html), stroke };
}

/** The view gets its own text again, unless another is on its way. */
const giveBack = (state: Exchange, html: string): Exchange =>
	state.held[1] ? state : force(state, html, state.caret ?? null);

/** Takes in the view's caret, once its text is known. */
export function caretMoved(state: Exchange, caret: Caret): Exchange {
	const [shown, ...coming] = state.held as [Shown, ...Shown[]];
	if (isSameCaret(caret, shown.caret)) return state;
	const next: Exchange = { ...state, held: [{ ...shown, caret }, ...coming] };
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
	const [was, now] = [shown.html, state.value].map((html) => parseSeen(state, html).text) as [
		string,
		string,
	];
	const [start, end] = [caret.start, caret.end].map((at) => followPlace(was, now, at)) as [
		number,
		number,
	];
	const place = countAsValue({ start, end }, state.value, preserveWhiteSpace);
	return moveTo(force({ ...next, isPlaced: true }, coming.at(-1)!.html, place), place);
}
