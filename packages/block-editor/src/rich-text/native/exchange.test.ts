import { createRandom } from '@veltrane/blocks/testing/random';
import { beforeEach, expect, test, vi } from 'vitest';
import * as Exchange from './exchange';
import { countAsValue } from './positions';
import * as Reports from './reports';
import { WhichText } from './which-text';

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
	(reported: string, number = 1): Step =>
	(before) => {
		const { state, html } = Reports.complete(before, reported, number);
		const late = Reports.isLate(state, number) && Reports.handOver(state, html, number);
		if (!late) return Reports.textChanged(state, html, number);
		const value = Exchange.getWorkingValue(late.state);
		const { start = 0, ...struck } = Reports.strike(value, late.stroke, late.state.formats);
		return Exchange.edit(late.state, Exchange.spell(struck), at(start), struck.activeFormats);
	};
const select =
	(reported: string, caret: number, number = 1, isGuess = false): Step =>
	(before) => {
		const { state, html } = Reports.complete(before, reported, number);
		return Reports.selectionChanged(state, html, countAsValue(at(caret), html), number, isGuess);
	};
const edit =
	(html: string, caret: number): Step =>
	(state) =>
		Exchange.edit(state, html, at(caret));
const blur =
	(html: string, number = 1): Step =>
	(state) =>
		Reports.blurred(state, html, number);
const clear =
	(isShown: boolean, from = 0): Step =>
	(state) =>
		Exchange.cleared({ ...state, caret: at(from, 9) }, isShown);

const play = (steps: Step[], first = given('a', 1)) =>
	steps.reduce((state, step) => step(state), Exchange.begin(first));

/** Long enough for a text to reach its view. */
const LONG = 1000;
const wait =
	(milliseconds: number): Step =>
	(state) => {
		vi.advanceTimersByTime(milliseconds);
		return state;
	};
beforeEach(() => {
	vi.useFakeTimers();
	return vi.useRealTimers;
});

const note = (text: string) => text.replace('#', '<a id="note"></a>');

/** "ab" was typed into "a", the first text. */
const typed = [change('ab'), draw('ab', 1), select('ab', 2), draw('ab', 2)];
const undone = [...typed, draw('a', 1)];

type Row = [
	name: string,
	steps: Step[],
	value: string,
	caretSent: number | null,
	/** The number of the last text, if it is none that the view has changed itself. */
	news?: number,
];

// prettier-ignore
const rows: Row[] = [
	['a field appears with its caret', [], 'a', 1, 1],
	['typing is echoed', typed, 'ab', null],
	['the owner may spell typed text otherwise', [change('a&nbsp;'), draw('a\u00a0', 1), select('a&nbsp;', 2)], 'a\u00a0', null],
	['a caret may bring the text', [select('ab', 2), draw('ab', 2), change('ab')], 'ab', null],
	['another text is news', undone, 'a', 1, 2],
	['also before its first event', [draw('b', 0)], 'b', 0, 2],
	['a caret that was sent outlasts drawings and the focus', [...undone, draw('a', 1), Exchange.focused, draw('a', 1)], 'a', 1, 2],
	['and ends with the next event', [...undone, select('a', 0, 2)], 'a', null],
	['a text without the selection leaves the caret alone', [...typed, draw('c')], 'c', null, 2],
	['but it goes with its letters where the owner leaves it to the field', [...typed, keep('-ab'), keep('-ab+')], '-ab+', 3, 3],
	['also where the owner has its place from before', [...typed, keep('-ab', 2)], '-ab', 3, 2],
	['and not where undo sends it elsewhere', [...typed, keep('-ab', 0)], '-ab', 0, 2],
	['a caret that the editor moves is sent', [...typed, draw('ab', 0)], 'ab', 0, 2],
	['one that a finger has moved since the focus is not', [draw('a'), Exchange.focused, select('a', 0), draw('a', 1)], 'a', null],
	['another look takes the text anew', [...typed, draw('ab', 2, 'h2')], 'ab', 2, 2],
	['an edit goes out once, with its caret', [...typed, edit('abc', 3), draw('abc', 3)], 'abc', 3, 2],
	['also where the owner keeps no caret', [...typed, edit('abc', 3), draw('abc')], 'abc', 3, 2],
	['an edit that changes nothing sends nothing', [...typed, edit('ab', 2), draw('ab', 2)], 'ab', null],
	['a join right after typing is news', [change('ab'), Exchange.commanded, draw('abcd', 2)], 'abcd', 2, 2],
	['deleting all empties the view', [...typed, clear(false), draw('', 0)], '', 0, 2],
	['unless that has done it, and may hold the next letter', [...typed, clear(true), draw('', 0)], '', null],
	['but takes no target away from a link', [draw('<a id="b"></a>a', 1), clear(false, 1)], '<a id="b"></a>', 1, 3],
	['a blur may bring a corrected word', [...typed, blur('an')], 'an', null],
	['but not a text of the past', [...undone, draw('c'), blur('ab'), blur('a', 2)], 'c', null, 3],
	['nor one in another spelling', [draw('&gt;'), draw('x'), blur('&#62;', 2)], 'x', null, 3],
	['a view that leaves a tag out takes it from no text', [draw('a <kbd>b</kbd>'), select('a b', 3, 2), change('a bc', 2), select('a bc', 4, 2)], 'a <kbd>b</kbd>c', null],
	['what was typed into a former text goes into the present one', [...typed, edit('ab!', 3), change('abc'), select('abc', 3)], 'ab!c', 4, 4],
	['a letter deleted there is the one before the caret by now', [...typed, edit('ab!?', 4), change('a')], 'ab!', 3, 4],
	['and where two keys hit the same one, another goes', [...typed, edit('ab!?', 4), change('a'), change('ab!', 2)], 'ab', 2, 6],
	['a word that meets an undo stays whole, where a finger has put the caret', [select('a', 0), draw('ab', 2), change('1a'), change('ab2', 2)], '12ab', 2, 5],
	['nor does a tap', [draw('>'), select('&gt;', 0, 2)], '>', null],
];

test.each(rows)('%s', (_name, steps, value, caret, news) => {
	const { sent, ...state } = play(steps);
	expect(state.value).toBe(value);
	expect(sent.selection).toEqual(caret === null ? null : at(caret));
	expect(sent.isOwn ? undefined : sent.number).toBe(news);
});

// prettier-ignore
test.each<[name: string, steps: Step[], value: string, caret: number]>([
	['a tap', [select('See the', 7)], 'See #the', 8],
	['typing', [select('See the', 7), change('See the!'), select('See the!', 8), change('See the!?'), select('See the!?', 9)], 'See #the!?', 10],
	['its first letter', [change('See thex'), select('See thex', 8)], 'See #thex', 9],
	['deleting', [select('See the', 4), change('Seethe'), select('Seethe', 3)], 'See#the', 3],
	['a paste that a letter crosses', [select('See the', 7), edit(note('See #theP'), 9), change('See thex')], 'See #thePx', 10],
	['a blur', [blur('See the')], 'See #the', 0],
	['a blur that brings a word', [blur('See them')], 'See #them', 0],
])('what a view drops without showing it outlives %s', (_name, steps, value, caret) => {
	const state = play(steps, given(note('See #the'), 0));
	expect(state.value).toBe(note(value));
	expect(state.caret).toEqual(at(caret));
});

test('a target goes with the words around it where the view keeps it', () => {
	const steps = [select(note('See #the'), 7), change('See'), change('Se')];
	expect(play(steps, given(note('See #the'), 0)).value).toBe('Se');
});

/** Whether a view names the text that an event edits; the others do as their platform's always did. */
type Kind = 'named' | 'Android' | 'iOS';

/** A view and the editor at work on one text, with events and texts on their way between them. */
function converse(seed: number, kind: Kind) {
	const random = createRandom(seed);
	const view = { text: '-=', caret: 2, count: 0, number: 1 };
	const texts = new WhichText(kind === 'iOS');
	const events: Step[] = [];
	const write = () => (letters += String.fromCharCode(97 + letters.length)).at(-1)!;
	const sendable = ({ value, sent }: Exchange.Exchange) => ({
		value,
		...sent,
		eventCount: texts.send(sent),
	});
	const sent: ReturnType<typeof sendable>[] = [];
	let state = Exchange.begin(given(view.text, view.caret));
	let lastSent = JSON.stringify(sendable(state));
	let letters = '';

	const draw = (next: Exchange.Exchange) => {
		state = Exchange.receive(next, { ...given(next.value), caret: next.caret });
		const text = sendable(state);
		if (JSON.stringify(text) !== lastSent) sent.push(text);
		lastSent = JSON.stringify(text);
	};
	const tell = (isText: boolean) => {
		const { text, caret } = view;
		const push = (report: typeof change) => {
			const number = kind === 'named' ? view.number : undefined;
			const event = { eventCount: ++view.count, number };
			events.push((at) => report(text, texts.find(at, event, text, report !== change))(at));
		};
		if (isText) push(change);
		push((html, number) => select(html, caret, number, texts.isGuess));
	};
	const hear = () => draw(events.shift()?.(state) ?? state);
	const take = () => {
		const { value, number, selection, eventCount } = sent.shift() ?? {};
		if (value === undefined) return;
		if (eventCount !== undefined) {
			if (eventCount <= view.count || kind === 'iOS') return;
			view.count = eventCount;
		}
		view.number = number!;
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

test.each<Kind>(['named', 'Android', 'iOS'])(
	'nothing is lost where events and texts cross (%s)',
	(kind) => {
		for (let seed = 0; seed < 200; seed++) {
			const { state, view, letters } = converse(seed, kind);
			const kept = state.value.replace(/[^a-z]/g, '');
			expect({ seed, text: view.text, caret: at(view.caret) }).toEqual({
				seed,
				text: state.value,
				caret: state.caret,
			});
			expect({ seed, letters: [...kept].sort().join('') }).toEqual({ seed, letters });
		}
	},
);

// prettier-ignore
test.each<[name: string, delay: number, typed: string, number: number]>([
	['a letter that is deleted again does not say that the text without it has arrived', 100, 'a', 1],
	['a syllable takes the place of its letter', 0, 'aか', 1],
	['unless the text without that can have arrived', 100, 'aか', 2],
	['once a text must have arrived, all is for that', LONG, 'abc', 2],
])('where a view names no text, %s', (_name, delay, typedNext, number) => {
	const texts = new WhichText(true);
	const send = ({ sent }: Exchange.Exchange) => texts.send(sent);
	send(play([]));
	wait(LONG)(play(typed));
	const state = play(undone);
	send(state);
	wait(delay)(state);
	expect(texts.find(state, { eventCount: 8 }, typedNext)).toBe(number);
});

test('what is typed where the caret was goes on to where it was sent, but no deletion elsewhere', () => {
	const split = play([draw('', 0)], given('ab', 0));
	const { state, stroke } = Reports.handOver(split, '1ab', 1)!;
	expect(stroke).toEqual({ typed: '1', deleted: '' });
	const typedOn = select('1ab', 1)(state);
	expect(Reports.handOver(typedOn, 'ab', 1)?.stroke).toEqual({ typed: '', deleted: '1' });
	expect(Reports.handOver(select('1ab', 3)(typedOn), '1a', 1)).toBeUndefined();
	// There, Backspace at the start is a key of its own.
	const isAtStart = [split, select('1ab', 0)(typedOn)].map((state) => Reports.isAtStart(state, 1));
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
		const selected = { ...play([select(word, 0)], given(word, word.length)), caret };
		const state = draw('')(Exchange.commanded(selected));
		for (const number of [1, 2]) {
			expect(Reports.handOver(state, typed, number)?.stroke.typed).toBe(typed);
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
	const strokes = ['a1', 'a', ''].map((html) => {
		const handedOver = Reports.handOver(state, html, 1)!;
		state = select(html, html.length)(handedOver.state);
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
