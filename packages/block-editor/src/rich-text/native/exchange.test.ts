import { createRandom } from '@veltrane/blocks/testing/random';
import { beforeEach, expect, test, vi } from 'vitest';
import * as Exchange from './exchange';
import { countAsValue } from './positions';
import * as Reports from './reports';

type Step = (state: Exchange.Exchange) => Exchange.Exchange;

const at = (start: number, end = start) => ({ start, end });
const given = (value: string, caret?: number, look = 'p'): Exchange.Given => ({
	value,
	html: value.replaceAll('&gt;', '>'),
	caret: caret === undefined ? undefined : at(caret),
	look,
});

const draw =
	(...props: Parameters<typeof given>): Step =>
	(state) =>
		Exchange.receive(state, given(...props));
/** What somebody else makes of a text whose caret is the field's own. */
const keep =
	(value: string, caret?: number): Step =>
	(state) =>
		Exchange.receive(state, { ...given(value, caret), keepsCaret: true });
const change =
	(reported: string, count: number): Step =>
	(before) => {
		const { state, html } = Reports.complete(before, reported, count);
		const late = Reports.isLate(state, count) && Reports.handOver(state, html, count);
		if (!late) return Reports.textChanged(state, html, count);
		const value = Exchange.getWorkingValue(late.state);
		const { start = 0, ...struck } = Reports.strike(value, late.stroke, late.state.formats);
		return Exchange.edit(late.state, Exchange.spell(struck), at(start), struck.activeFormats);
	};
const select =
	(reported: string, caret: number, count: number): Step =>
	(before) => {
		const { state, html } = Reports.complete(before, reported, count);
		return Reports.selectionChanged(state, html, countAsValue(at(caret), html), count);
	};
const edit =
	(html: string, caret: number): Step =>
	(state) =>
		Exchange.edit(state, html, at(caret));
const blur =
	(html: string): Step =>
	(state) =>
		Reports.blurred(state, html);
const clear =
	(count: number, isShown: boolean, from = 0): Step =>
	(state) =>
		Exchange.cleared({ ...Exchange.note(state, count), caret: at(from, 9) }, isShown);

const play = (steps: Step[], first = given('a', 1)) =>
	steps.reduce((state, step) => step(state), Exchange.begin(first, 0));

/** Long enough for a text to reach its view. */
const LONG = 1000;
const wait =
	(milliseconds: number): Step =>
	(state) => {
		vi.advanceTimersByTime(milliseconds);
		return state;
	};
const recognize =
	(count: number, text?: string): Step =>
	(state) =>
		Reports.recognize({ ...state, numbersOn: true }, count, text);

beforeEach(() => {
	vi.useFakeTimers();
	return vi.useRealTimers;
});

const note = (text: string) => text.replace('#', '<a id="note"></a>');

/** "ab" was typed into "a"; the view's events were numbered 6 and 7. */
const typed = [change('ab', 6), draw('ab', 1), select('ab', 2, 7), draw('ab', 2)];
const undone = [...typed, draw('a', 1)];

type Row = [
	name: string,
	steps: Step[],
	value: string,
	caretSent: number | null,
	counter: number | undefined,
];

// prettier-ignore
const rows: Row[] = [
	['a field appears with its caret', [], 'a', 1, 0],
	['typing is echoed once, under its own counter', typed, 'ab', null, 6],
	['the owner may spell typed text otherwise', [change('a&nbsp;', 6), draw('a\u00a0', 1), select('a&nbsp;', 2, 7)], 'a\u00a0', null, 6],
	['a caret may bring the text', [select('ab', 2, 6), draw('ab', 2), change('ab', 7)], 'ab', null, 6],
	['another text outbids the view', undone, 'a', 1, 107],
	['also before its first event', [draw('b', 0)], 'b', 0, 100],
	['a caret that was sent outlasts drawings and the focus', [...undone, draw('a', 1), Exchange.focused, draw('a', 1)], 'a', 1, 107],
	['and ends with the next event', [...undone, select('a', 0, 108)], 'a', null, 108],
	['a text without the selection leaves the caret alone', [...typed, draw('c')], 'c', null, 107],
	['but it goes with its letters where the owner leaves it to the field', [...typed, keep('-ab'), keep('-ab+')], '-ab+', 3, 207],
	['also where the owner has its place from before', [...typed, keep('-ab', 2)], '-ab', 3, 107],
	['and not where undo sends it elsewhere', [...typed, keep('-ab', 0)], '-ab', 0, 107],
	['a caret that the editor moves is sent', [...typed, draw('ab', 0)], 'ab', 0, 107],
	['one that a finger has moved since the focus is not', [draw('a'), Exchange.focused, select('a', 0, 1), draw('a', 1)], 'a', null, 1],
	['another look takes the text anew', [...typed, draw('ab', 2, 'h2')], 'ab', 2, 107],
	['an edit goes out once, with its caret', [...typed, edit('abc', 3), draw('abc', 3)], 'abc', 3, 107],
	['also where the owner keeps no caret', [...typed, edit('abc', 3), draw('abc')], 'abc', 3, 107],
	['an edit that changes nothing sends nothing', [...typed, edit('ab', 2), draw('ab', 2)], 'ab', null, 6],
	['a join right after typing is news', [change('ab', 6), Exchange.commanded, draw('abcd', 2)], 'abcd', 2, 106],
	['deleting all empties the view', [...typed, clear(8, false), draw('', 0)], '', 0, 108],
	['unless that has done it, and may hold the next letter', [...typed, clear(8, true), draw('', 0)], '', null, 8],
	['but takes no target away from a link', [draw('<a id="b"></a>a', 1), clear(101, false, 1)], '<a id="b"></a>', 1, 201],
	['a blur may bring a corrected word', [...typed, blur('an')], 'an', null, 6],
	['but not a text of the past', [...undone, draw('c'), blur('ab'), blur('a')], 'c', null, 207],
	['nor one in another spelling', [draw('&gt;'), draw('x'), blur('&#62;')], 'x', null, 200],
	['a view that leaves a tag out takes it from no text', [draw('a <kbd>b</kbd>'), select('a b', 3, 101), change('a bc', 102), select('a bc', 4, 103)], 'a <kbd>b</kbd>c', null, 102],
	['what was typed into a former text goes into the present one', [...typed, edit('ab!', 3), change('abc', 8), select('abc', 3, 9)], 'ab!c', 4, 307],
	['a letter deleted there is the one before the caret by now', [...typed, edit('ab!?', 4), change('a', 8)], 'ab!', 3, 307],
	['and where two keys hit the same one, another goes', [...typed, edit('ab!?', 4), change('a', 8), change('ab!', 108)], 'ab', 2, 507],
	['a word that meets an undo stays whole, where a finger has put the caret', [select('a', 0, 1), draw('ab', 2), change('1a', 2), change('ab2', 102)], '12ab', 2, 401],
	['nor does a tap', [draw('>'), select('&gt;', 0, 101)], '>', null, 100],
	['a view that numbers on as before is understood once it has a text', [...typed, edit('abc', 3), wait(LONG), recognize(8), change('abcd', 8)], 'abcd', null, 8],
];

test.each(rows)('%s', (_name, steps, value, caret, counter) => {
	const { sent, ...state } = play(steps);
	expect(state.value).toBe(value);
	expect(sent).toEqual({ eventCount: counter, selection: caret === null ? null : at(caret) });
});

// prettier-ignore
test.each<[name: string, steps: Step[], value: string, caret: number]>([
	['a tap', [select('See the', 7, 101)], 'See #the', 8],
	['typing', [select('See the', 7, 101), change('See the!', 102), select('See the!', 8, 103), change('See the!?', 104), select('See the!?', 9, 105)], 'See #the!?', 10],
	['its first letter', [change('See thex', 101), select('See thex', 8, 102)], 'See #thex', 9],
	['deleting', [select('See the', 4, 101), change('Seethe', 102), select('Seethe', 3, 103)], 'See#the', 3],
	['a paste that a letter crosses', [select('See the', 7, 101), edit(note('See #theP'), 9), change('See thex', 102)], 'See #thePx', 10],
	['a blur', [blur('See the')], 'See #the', 0],
	['a blur that brings a word', [blur('See them')], 'See #them', 0],
])('what a view drops without showing it outlives %s', (_name, steps, value, caret) => {
	const state = play(steps, given(note('See #the'), 0));
	expect(state.value).toBe(note(value));
	expect(state.caret).toEqual(at(caret));
});

test('a target goes with the words around it where the view keeps it', () => {
	const steps = [select(note('See #the'), 7, 1), change('See', 2), change('Se', 3)];
	expect(play(steps, given(note('See #the'), 0)).value).toBe('Se');
});

/**
 * A view and the editor at work on one text, with events and texts on their way between them. Some views
 * number their events on, whatever number a text comes with.
 */
function converse(seed: number, numbersOn: boolean) {
	const random = createRandom(seed);
	const view = { text: '-=', caret: 2, count: 0 };
	const events: Step[] = [];
	const sent: Pick<Exchange.Exchange, 'value' | 'sent'>[] = [];
	let state = Exchange.begin(given(view.text, view.caret), 0);
	let lastSent = JSON.stringify({ value: state.value, sent: state.sent });
	let letters = '';

	const write = () => (letters += String.fromCharCode(97 + letters.length)).at(-1)!;
	const draw = (next: Exchange.Exchange) => {
		state = Exchange.receive(next, { ...given(next.value), caret: next.caret });
		const text = { value: state.value, sent: state.sent };
		if (JSON.stringify(text) !== lastSent) sent.push(text);
		lastSent = JSON.stringify(text);
	};
	const tell = (isText: boolean) => {
		const { text, caret } = view;
		const push = (report: typeof change) => {
			const count = ++view.count;
			const known = numbersOn ? recognize(count, text) : wait(0);
			events.push((at) => report(text, count)(known(at)));
		};
		if (isText) push(change);
		push((html, count) => select(html, caret, count));
	};
	const hear = () => draw(events.shift()?.(state) ?? state);
	const take = () => {
		const { value, sent: { eventCount = Infinity, selection = null } = {} } = sent.shift() ?? {};
		if (value === undefined || eventCount <= view.count) return;
		if (eventCount < Infinity && !numbersOn) view.count = eventCount;
		view.text = value;
		view.caret = Math.min(selection?.end ?? view.caret, value.length);
	};
	const acts = {
		type() {
			const { text, caret } = view;
			view.text = text.slice(0, caret) + write() + text.slice(caret);
			view.caret++;
			tell(true);
		},
		move() {
			view.caret = random.below(view.text.length + 1);
			tell(false);
		},
		paste() {
			const { value, caret: { end } = at(0) } = state;
			const text = `${value.slice(0, end)}(${write()})${value.slice(end)}`;
			draw(Exchange.edit(state, text, at(end + 3)));
		},
	};
	for (let steps = 0; steps < 30; steps++) {
		const { type, move, paste } = acts;
		random.pick([type, type, move, paste, hear, hear, take, take])();
		vi.advanceTimersByTime(9);
	}
	while (events.length + sent.length > 0) {
		while (sent.length > 0) take();
		hear();
	}
	return { state, view, letters };
}

test.each([false, true])('nothing is lost where events and texts cross (%s)', (numbersOn) => {
	for (let seed = 0; seed < 200; seed++) {
		const { state, view, letters } = converse(seed, numbersOn);
		const kept = state.value.replace(/[^a-z]/g, '');
		expect({ seed, text: view.text, caret: at(view.caret) }).toEqual({
			seed,
			text: state.value,
			caret: state.caret,
		});
		expect({ seed, letters: [...kept].sort().join('') }).toEqual({ seed, letters });
	}
});

test('a letter that is deleted again does not say that the text without it has arrived', () => {
	const { held } = play([...undone, wait(100)]);
	expect(play([...undone, wait(100), recognize(8, 'a')]).held).toHaveLength(held.length);
});

test('a syllable takes the place of its letter, unless the text without that can have arrived', () => {
	expect(play([...undone, recognize(8, 'aか')]).held).toHaveLength(2);
	expect(play([...undone, wait(100), recognize(8, 'aか')]).held).toHaveLength(1);
});

test('what is typed where the caret was goes on to where it was sent, but no deletion elsewhere', () => {
	const split = play([draw('', 0)], given('ab', 0));
	const { state, stroke } = Reports.handOver(split, '1ab', 1)!;
	expect(stroke).toEqual({ typed: '1', deleted: '' });
	const typedOn = select('1ab', 1, 2)(state);
	expect(Reports.handOver(typedOn, 'ab', 3)?.stroke).toEqual({ typed: '', deleted: '1' });
	expect(Reports.handOver(select('1ab', 3, 3)(typedOn), '1a', 4)).toBeUndefined();
	// There, Backspace at the start is a key of its own.
	const isAtStart = [split, select('1ab', 0, 3)(typedOn)].map(Reports.isAtStart);
	expect(isAtStart).toEqual([true, false]);
});

test('what is typed over selected words that Enter deletes stands behind it, late or not', () => {
	for (const [word, typed] of [
		['word', 'x'],
		['word', 'w'],
		['word', 'd'],
		['a', 'a'],
	] as const) {
		const caret = at(0, word.length);
		const selected = { ...play([select(word, 0, 1)], given(word, word.length)), caret };
		const state = draw('')(Exchange.commanded(selected));
		for (const count of [2, 102]) {
			const recognized = recognize(count, typed)(state);
			expect(Reports.handOver(recognized, typed, count)?.stroke.typed).toBe(typed);
		}
	}
});

test('words go on whole from a caret behind which the view has something unseen', () => {
	const split = play([draw('a', 1)], given(note('a#b'), 1));
	expect(Reports.handOver(split, note('a#with b'), 1)?.stroke.typed).toBe('with ');
});

test('what is typed at a caret that went on goes there, though the text begins like the one before', () => {
	const split = play([edit('was w', 4), draw('was w', 4), draw('was ', 4)], given('w', 0));
	expect(Reports.handOver(split, 'ew', 1)?.stroke.typed).toBe('e');
});

test('what is typed behind an Enter at the end can be deleted as if it stood there', () => {
	let state = play([], given('a', 1));
	const strokes = ['a1', 'a', ''].map((html, at) => {
		const handedOver = Reports.handOver(state, html, 2 * at + 1)!;
		state = select(html, html.length, 2 * at + 2)(handedOver.state);
		return handedOver.stroke.deleted;
	});
	expect(strokes).toEqual(['', '1', 'a']);
});

test('the next letter has the formats at the caret, and keeps them while typing goes on', () => {
	const [bold, shorter] = ['a<b>bc</b>d', 'a<b>b</b>d'];
	const formatsAfter = (...steps: Step[]) =>
		play(steps, given(bold, 0)).formats.map(({ type }) => type);
	const inside = select(bold, 2, 1);
	expect(formatsAfter(inside)).toEqual(['b']);
	expect(formatsAfter(draw(bold, 2))).toEqual(['b']);
	expect(formatsAfter(inside, select(bold, 3, 2))).toEqual([]);
	expect(formatsAfter(inside, change(shorter, 2), select(shorter, 1, 3))).toEqual(['b']);
	expect(
		formatsAfter(inside, change(shorter, 2), select(shorter, 2, 3), select(shorter, 0, 4)),
	).toEqual([]);
});
