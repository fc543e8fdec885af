import { expect, test } from 'vitest';
import * as Exchange from './exchange';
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
/** Renders a text that another person has changed, while the field keeps track of the caret itself. */
const keep =
	(value: string, caret?: number): Step =>
	(state) =>
		Exchange.receive(state, { ...given(value, caret), keepsCaret: true });
/**
 * The view reports its text and, if given, its caret. If the edit was meant for the caret, it's applied where
 * the caret is by now.
 */
const tell =
	(html: string, caret?: number, number = 1): Step =>
	(before) => {
		const { state, stroke } = Reports.textChanged(before, html, number, true);
		const { start = 0, ...struck } = Reports.strike(
			Exchange.getWorkingValue(state),
			stroke ?? { typed: '', deleted: '' },
			state.formats,
		);
		const next = stroke
			? Exchange.edit(state, Exchange.spell(struck), at(start), struck.activeFormats)
			: state;
		return caret === undefined ? next : Reports.caretMoved(next, at(caret));
	};
const change = (html: string, number?: number) => tell(html, undefined, number);
const edit =
	(html: string, caret: number): Step =>
	(state) =>
		Exchange.edit(state, html, at(caret));
const select =
	(html: string, end: number): Step =>
	(state) =>
		Reports.caretMoved(Reports.textChanged(state, html, 1, true).state, at(0, end));
const clear =
	(from = 0): Step =>
	(state) =>
		Exchange.cleared({ ...state, caret: at(from, 9) });

const play = (steps: Step[], first = given('a', 1)) =>
	steps.reduce((state, step) => step(state), Exchange.begin(first));

const note = (text: string) => text.replace('#', '<a id="note"></a>');

/** The user has typed "b" after "a", the first text. */
const typed = [change('ab'), draw('ab', 1), tell('ab', 2), draw('ab', 2)];
const undone = [...typed, draw('a', 1)];

type Row = [
	name: string,
	steps: Step[],
	value: string,
	caretSent: number | null,
	/** The number of the text that the view has to take; undefined if the view shows the latest text already. */
	news?: number,
	first?: Exchange.Given,
];

// prettier-ignore
const rows: Row[] = [
	['a field appears with its caret', [], 'a', 1, 1],
	['typing is echoed', typed, 'ab', null],
	['the owner may spell typed text otherwise', [change('a&nbsp;'), draw('a\u00a0', 1), tell('a&nbsp;', 2)], 'a\u00a0', null],
	['a caret may bring the text', [tell('ab', 2), draw('ab', 2), change('ab')], 'ab', null],
	['another text is news', undone, 'a', 1, 2],
	['also before its first event', [draw('b', 0)], 'b', 0, 2],
	['a caret that was sent outlasts drawings and the focus', [...undone, draw('a', 1), Exchange.focused, draw('a', 1)], 'a', 1, 2],
	['and ends with the next event', [...undone, tell('a', 0, 2)], 'a', null],
	['a text without the selection leaves the caret alone', [...typed, draw('c')], 'c', null, 2],
	['but it goes with its letters where the owner leaves it to the field', [...typed, keep('-ab'), keep('-ab+')], '-ab+', 3, 3],
	['also where the owner has its place from before', [...typed, keep('-ab', 2)], '-ab', 3, 2],
	['and not where undo sends it elsewhere', [...typed, keep('-ab', 0)], '-ab', 0, 2],
	['a caret that the editor moves is sent', [...typed, draw('ab', 0)], 'ab', 0, 2],
	['one that a finger has moved since the focus is not', [draw('a'), Exchange.focused, tell('a', 0), draw('a', 1)], 'a', null],
	['another look takes the text anew', [...typed, draw('ab', 2, 'h2')], 'ab', 2, 2],
	['an edit goes out once, with its caret', [...typed, edit('abc', 3), draw('abc', 3)], 'abc', 3, 2],
	['also where the owner keeps no caret', [...typed, edit('abc', 3), draw('abc')], 'abc', 3, 2],
	['an edit that changes nothing sends nothing', [...typed, edit('ab', 2), draw('ab', 2)], 'ab', null],
	['a join right after typing is news', [change('ab'), Exchange.commanded, draw('abcd', 2)], 'abcd', 2, 2],
	['all was deleted, and the view may hold the next letter', [...typed, clear(), draw('', 0)], '', null],
	['that takes no target away from a link', [draw('<a id="b"></a>a', 1), clear(1)], '<a id="b"></a>', null],
	['a blur may bring a corrected word', [...typed, change('an')], 'an', null],
	['but not a text of the past', [...undone, draw('c'), change('ab'), change('a', 2)], 'c', null, 3],
	['nor one in another spelling', [draw('&gt;'), draw('x'), change('&#62;', 2)], 'x', null, 3],
	['a view that leaves a tag out takes it from no text', [draw('a <kbd>b</kbd>'), tell('a b', 3, 2), change('a bc', 2), tell('a bc', 4, 2)], 'a <kbd>b</kbd>c', null],
	['what was typed into a former text goes into the present one', [...typed, edit('ab!', 3), change('abc'), tell('abc', 3)], 'ab!c', 4, 3],
	['also where the view has never told of a caret', [edit('a!', 2), change('ba')], 'a!b', 3, 3, given('a')],
	['a letter deleted there is the one before the caret by now', [...typed, edit('ab!?', 4), change('a')], 'ab!', 3, 3],
	['and where two keys hit the same one, another goes', [...typed, edit('ab!?', 4), change('a'), change('ab!', 2)], 'ab', 2, 4],
	['a word that meets an undo stays whole, behind what that brings back', [tell('a', 0), draw('ab', 2), change('1a'), change('ab2', 2)], 'ab12', 4, 4],
	['a word that is corrected late is corrected where it stands by now', [tell('teh cat', 7), edit('Big teh cat', 3), change('the cat')], 'Big the cat', 3, 3],
	['and the caret behind it stays with its letters', [tell('teh cat', 7), edit('teh cat!', 8), change('then cat')], 'then cat!', 9, 3],
	['what the view makes bold stays so, though another text is on its way', [tell('a', 0), edit('ab', 2), change('<b>a</b>')], '<b>a</b>b', 2, 3],
	['nor does a tap', [draw('>'), tell('&gt;', 0, 2)], '>', null],
];

test.each(rows)('%s', (_name, steps, value, caret, news, first) => {
	const { sent, ...state } = play(steps, first);
	expect(state.value).toBe(value);
	expect(sent.selection).toEqual(caret === null ? null : at(caret));
	expect(sent.isOwn ? undefined : sent.number).toBe(news);
});

// prettier-ignore
test.each<[name: string, steps: Step[], value: string, caret: number]>([
	['a tap', [tell('See the', 7)], 'See #the', 8],
	['typing', [tell('See the', 7), change('See the!'), tell('See the!', 8), change('See the!?'), tell('See the!?', 9)], 'See #the!?', 10],
	['its first letter', [change('See thex'), tell('See thex', 8)], 'See #thex', 9],
	['deleting', [tell('See the', 4), change('Seethe'), tell('Seethe', 3)], 'See#the', 3],
	['a paste that a letter crosses', [tell('See the', 7), edit(note('See #theP'), 9), change('See thex')], 'See #thePx', 10],
	['a blur', [change('See the')], 'See #the', 0],
	['a blur that brings a word', [change('See them')], 'See #them', 0],
])('what a view drops without showing it outlives %s', (_name, steps, value, caret) => {
	const state = play(steps, given(note('See #the'), 0));
	expect(state.value).toBe(note(value));
	expect(state.caret).toEqual(at(caret));
});

test('a word that the view was sent with its colour stays whole, though the view spells the text otherwise', () => {
	const red = (words: string) => `<i class="red" style="color:red">${words}</i>`;
	const first = { ...given('<i class="red">ab</i>>'), html: `${red('ab')}>` };
	const steps = [tell(`${red('ab')}&gt;`, 1), change(`${red('acb')}&gt;`)];
	expect(play(steps, first).value).toBe(`${red('acb')}&gt;`);
});

test('a target goes with the words around it where the view keeps it', () => {
	const steps = [tell(note('See #the'), 7), change('See'), change('Se')];
	expect(play(steps, given(note('See #the'), 0)).value).toBe('Se');
});

/**
 * Returns the keystroke that the view's report stands for, if it has to be applied at the current caret:
 * because the editor has changed the text since, or because the caret is in another text.
 */
const strokeOf = (state: Exchange.Exchange, html: string, number = 1, isHere = false) =>
	Reports.textChanged(state, html, number, isHere).stroke;

test('what is typed where the caret was goes on to where it was sent, and so does what is deleted there', () => {
	const split = play([draw('', 0)], given('ab', 0));
	const { state, stroke } = Reports.textChanged(split, '1ab', 1, false);
	expect(stroke).toMatchObject({ typed: '1', deleted: '' });
	expect(strokeOf(state, 'ab')).toMatchObject({ typed: '', deleted: '1' });
	// At the start of the text that the view shows, Backspace deletes nothing and is only reported as a key.
	const atStart = Reports.caretMoved(state, at(0));
	const untouched = play([draw('Onea', 3)], given('a'));
	expect(Reports.isAtStart(untouched, 1)).toBe(true);
	expect([split, state, atStart].map((one) => Reports.isAtStart(one, 1))).toEqual([
		true,
		false,
		true,
	]);
});

test('a word that is corrected is corrected where it stands, also once the caret has gone on', () => {
	const split = play([draw('teh', 3)], given('teh cat', 3));
	const { state, stroke } = Reports.textChanged(split, 'the cat', 1, false);
	expect([state.value, stroke]).toEqual(['the', undefined]);
	// A word that was split can't be corrected: it begins in this text and ends in the next one.
	const handedOn = Reports.textChanged(split, 'tehx cat', 1, false).state;
	expect(Reports.textChanged(handedOn, 'thex cat', 1, false).state.value).toBe('teh');
});

test('what is typed over selected words that Enter deletes stands behind it, late or not', () => {
	const state = play([select('word', 4), Exchange.commanded, draw('')], given('word', 0));
	for (const typed of ['x', 'w', 'd']) {
		for (const isHere of [false, true]) {
			expect(strokeOf(state, typed, 1, isHere)?.typed).toBe(typed);
		}
	}
});

test('what is deleted where a finger has put the caret is in no other text', () => {
	const typing = play([tell('word', 4)], given('wor', 3));
	expect(strokeOf(typing, 'wor')?.deleted).toBe('d');
	for (const meanwhile of [[], [edit('wor!', 4)]]) {
		const pointing = play([tell('wor', 3), ...meanwhile, tell('wor', 2)], given('wor', 3));
		expect(strokeOf(pointing, 'wr')).toBeUndefined();
	}
});

test('a view gets its caret back with its letter, though a new look without one is on its way', () => {
	const state = play([tell('abc', 3), draw('abc'), draw('abc', undefined, 'h2')], given('ab', 2));
	expect(Reports.textChanged(state, 'ab', 1, false).state.sent.selection).toEqual(at(3));
});

test('no finger has moved a caret that stays where Backspace has left it, in a text that came without one', () => {
	const split = play([draw('ab ')], given('ab c', 3));
	const deleted = Reports.textChanged(split, 'abc', 1, false).state;
	const told = Reports.textChanged(deleted, 'ab ', 2, false).state;
	expect(Reports.caretMoved(told, at(2)).isPlaced).toBe(false);
});

test('words go on whole from a caret behind which the view has something unseen', () => {
	const split = play([draw('a', 1)], given(note('a#b'), 1));
	expect(strokeOf(split, note('a#with b'))?.typed).toBe('with ');
});

test('what is typed at a caret that went on goes there, though the text begins like the one before', () => {
	const split = play([edit('was w', 4), draw('was w', 4), draw('was ', 4)], given('w', 0));
	expect(strokeOf(split, 'ew')?.typed).toBe('e');
});

test('what is typed behind an Enter at the end can be deleted as if it stood there', () => {
	let state = play([], given('a', 1));
	const deleted = ['a1', 'a', ''].map((html) => {
		const heard = Reports.textChanged(state, html, 1, false);
		({ state } = heard);
		return heard.stroke?.deleted;
	});
	expect(deleted).toEqual(['', '1', 'a']);
});

test('the next letter has the formats at the caret, and keeps them while typing goes on', () => {
	const [bold, shorter] = ['a<b>bc</b>d', 'a<b>b</b>d'];
	const formatsAfter = (...steps: Step[]) =>
		play(steps, given(bold, 0)).formats.map(({ type }) => type);
	const inside = tell(bold, 2);
	expect(formatsAfter(inside)).toEqual(['b']);
	expect(formatsAfter(draw(bold, 2))).toEqual(['b']);
	expect(formatsAfter(inside, tell(bold, 3))).toEqual([]);
	expect(formatsAfter(inside, change(shorter), tell(shorter, 1))).toEqual(['b']);
	expect(formatsAfter(inside, change(shorter), tell(shorter, 2), tell(shorter, 0))).toEqual([]);
});
