/**
 * Plays a user who writes in several texts, with everything that lies between the store and a phone's native
 * views. Typing at speed, while events and texts cross, must lead to the same texts as typing slowly. No
 * letter is typed twice, so a letter in a wrong place is noticed. `SEEDS=100-20099` plays 20,000 other
 * sessions.
 */
import { chooseSeeds, createRandom } from '@veltrane/blocks/testing/random';
import {
	type Holder,
	ask,
	dismiss,
	gain,
	hasKeyboard,
	leave,
	lose,
	onceDrawn,
} from '@veltrane/host/keyboard';
import { insert, slice, toHTMLString } from '@veltrane/rich-text';
import { beforeEach, expect, test, vi } from 'vitest';
import { Field, type FieldHost } from './field';
import { pickName } from './suggestions';
import type { EnterEvent, NativeRichTextProps, PasteEvent } from './types';

/**
 * Whether a view returns the number of the text that an event is about. Older views on Android and iOS don't.
 */
type Kind = 'named' | 'Android' | 'iOS';
/**
 * How a view deviates from a plain one: it also reports each text or each caret that it was given, or the
 * positions that the caret passes on the way, or it reports the caret before the letter.
 */
type Manner = 'plain' | 'tells texts' | 'tells carets' | 'passes places' | 'caret first';

/**
 * After this many milliseconds, all events have arrived, and the editor has given up on a view that refused
 * the keyboard.
 */
const QUIET = 5000;
const wait = (milliseconds: number) => vi.advanceTimersByTime(milliseconds);

/**
 * Returns a one-way connection between the views and the script. Messages arrive in the order in which they
 * were sent, and those sent in the same moment arrive in one task.
 */
function createWay(takes: () => number) {
	let left = 0;
	let arrives = 0;
	let together: (() => void)[] = [];
	return (run: () => void) => {
		if (left === Date.now()) {
			together.push(run);
			return;
		}
		left = Date.now();
		arrives = Math.max(arrives, left + takes());
		const all = (together = [run]);
		setTimeout(() => all.forEach((one) => one()), arrives - left);
	};
}

/** A phone that shows the given texts, with the caret at the end of the first one. */
function createPhone(texts: string[], kind: Kind, manner: Manner, takes: () => number) {
	const [send, toViews] = [createWay(takes), createWay(takes)];
	const toScript = (run: () => void, told?: Parameters<typeof onceDrawn>[1]) =>
		send(() => onceDrawn(run, told));
	let post = texts.map((html, id) => ({ id, html }));
	const views = new Map<number, View>();
	let caret = { id: 0, start: texts[0]!.length, end: texts[0]!.length };
	/**
	 * The states that undo goes back to. Letters typed in one text make one state until the field ends the
	 * undo step.
	 */
	const past: { post: typeof post; caret: typeof caret }[] = [];
	let writtenIn: number | undefined;
	let nextId = texts.length;
	let look = 0;
	let focused: View | undefined;
	let isDrawn = true;

	/** One text: both the phone's native view and the component that renders the text. */
	class View implements Holder, FieldHost {
		readonly field: Field = new Field(this, kind === 'iOS');
		readonly writer = this.field;
		props: NativeRichTextProps;
		text = '';
		selection = { start: 0, end: 0 };
		isGone = false;
		private eventCount = 0;
		private number: number | undefined;
		private drawn = '';

		constructor(readonly id: number) {
			this.props = this.read();
		}

		read(): NativeRichTextProps {
			const find = () => post.findIndex(({ id }) => id === this.id);
			const isSelected = caret.id === this.id;
			const props: Partial<NativeRichTextProps> = {
				tagName: 'p',
				value: post[find()]!.html,
				selectionStart: isSelected ? caret.start : undefined,
				selectionEnd: isSelected ? caret.end : undefined,
				__unstableIsSelected: isSelected,
				blockIsSelected: isSelected,
				areXPostsSupported: true,
				formatTypes: [],
				colorPalette: [],
				__unstableOnCreateUndoLevel() {
					if (find() < 0) throw new Error('A text that has gone ended a step for undo');
					writtenIn = undefined;
				},
				onChange: (html) => {
					if (writtenIn !== this.id) remember();
					writtenIn = this.id;
					post[find()]!.html = html;
					requestDrawing();
				},
				onSelectionChange: (start, end) => {
					if (find() >= 0) caret = { id: this.id, start, end };
					requestDrawing();
				},
				onEnter({ value }: EnterEvent) {
					if (find() < 0) return;
					remember();
					const behind = slice(value, value.end, value.text.length);
					post[find()]!.html = toHTMLString({ value: slice(value, 0, value.start) });
					post.splice(find() + 1, 0, { id: nextId, html: toHTMLString({ value: behind }) });
					caret = { id: nextId++, start: 0, end: 0 };
					requestDrawing();
				},
				onDelete({ isReverse }) {
					const before = post[find() - 1];
					if (!isReverse || !before) return;
					remember();
					caret = { id: before.id, start: before.html.length, end: before.html.length };
					before.html += post.splice(find(), 1)[0]!.html;
					requestDrawing();
				},
				onPaste: ({ value, onChange, plainText }: PasteEvent) => onChange(insert(value, plainText)),
			};
			return props as NativeRichTextProps;
		}

		draw(): void {
			const { text } = this.field.draw(this.props, `${look}`);
			if (JSON.stringify(text) === this.drawn) return;
			this.drawn = JSON.stringify(text);
			toViews(() => {
				if (text.eventCount !== undefined) {
					if (text.eventCount <= this.eventCount || kind === 'iOS') return;
					this.eventCount = text.eventCount;
				}
				this.number = text.number;
				this.text = text.text.replace(/<\/?p>/g, '');
				const { start, end } = text.selection ?? this.selection;
				const passes = manner === 'passes places';
				if (passes) this.tellText();
				if (passes) for (const place of [0, this.text.length]) this.select(place);
				const { length } = this.text;
				this.selection = { start: Math.min(start, length), end: Math.min(end, length) };
				if (manner === 'tells texts') this.tellText();
				if (passes || manner === 'tells carets')
					this.select(this.selection.start, this.selection.end);
			});
		}

		readonly forceUpdate = () => requestDrawing();
		readonly isFocused = () => hasKeyboard(this);
		focus(): void {
			if (ask(this)) toViews(() => giveKeyboard(this));
		}
		blur(): void {
			if (dismiss(this)) toViews(() => focused === this && giveKeyboard(undefined));
		}

		describe() {
			const number = kind === 'named' ? this.number : undefined;
			return { target: this.id, text: `<p>${this.text}</p>`, number };
		}
		private stamp() {
			return { ...this.describe(), eventCount: ++this.eventCount };
		}
		private tellText(): void {
			const event = this.stamp();
			toScript(() => this.field.hear(event), event);
		}
		select(start: number, end = start): void {
			this.selection = { start, end };
			const event = { ...this.stamp(), selectionStart: start };
			toScript(() => this.field.hear(event, { start, end }), event);
		}
		tap(caret: number): void {
			toScript(() => this.field.tapped());
			giveKeyboard(this);
			this.select(caret);
		}
		replace(start: number, end: number, letters: string): void {
			this.text = this.text.slice(0, start) + letters + this.text.slice(end);
			const tells = [() => this.tellText(), () => this.select(start + letters.length)];
			if (manner === 'caret first') tells.reverse();
			for (const tell of tells) tell();
		}
		press(keyCode: number, firedAfterTextChanged = false): void {
			const event = {
				keyCode,
				nativeEvent: { ...this.stamp(), keyCode, firedAfterTextChanged },
				preventDefault() {},
				persist() {},
			};
			toScript(() => this.field.keyPressed(event as never));
		}
		paste(pastedText: string): void {
			const event = {
				nativeEvent: { pastedText, pastedHtml: '', files: [] },
				preventDefault() {},
				persist() {},
			};
			toScript(() => this.field.pasted(event as never));
		}
	}

	function giveKeyboard(view: View | undefined): void {
		const last = focused;
		if (last === view || view?.isGone) return;
		focused = view;
		if (last) {
			const event = { nativeEvent: last.describe() };
			toScript(() => {
				lose(last);
				// React doesn't pass on the events of a view that it has removed.
				if (last.field.view) last.field.blurred(event as never);
			});
		}
		if (view) toScript(() => view.field.view && gain(view, view.field.focused));
	}

	function remember(): void {
		// Undo restores the caret without a selection: a letter typed right after undo must not replace words
		// of which the user hasn't seen yet that they are selected.
		past.push({ post: post.map((text) => ({ ...text })), caret: { ...caret, start: caret.end } });
		writtenIn = undefined;
	}

	function draw(): void {
		isDrawn = true;
		for (const [id, view] of views) {
			if (post.some((text) => text.id === id)) continue;
			views.delete(id);
			view.field.unmounting();
			view.field.view = null;
			leave(view, null, {});
			toViews(() => {
				view.isGone = true;
				if (focused === view) giveKeyboard(undefined);
			});
		}
		const before = [...views.values()].map((view) => [view, view.props] as const);
		for (const [view] of before) view.props = view.read();
		const added = post.filter(({ id }) => !views.has(id)).map(({ id }) => new View(id));
		for (const view of added) views.set(view.id, view);
		for (const view of views.values()) view.draw();
		for (const view of added) {
			view.field.view = view;
			view.field.mounted();
		}
		for (const [view, props] of before) view.field.updated(props);
	}
	function requestDrawing(): void {
		if (isDrawn) queueMicrotask(draw);
		// The fake clock runs microtasks only when a timer is due.
		setTimeout(() => {});
		isDrawn = false;
	}

	requestDrawing();
	wait(QUIET);
	return {
		read: () => post.map(({ html }) => html),
		readScreen: () => post.map(({ id }) => views.get(id)!.text),
		getKeyboard: () => focused,
		hasSelected: () => focused !== undefined && focused.selection.start < focused.selection.end,
		find: (letter: string) => [...views.values()].find(({ text }) => text.includes(letter)),
		giveKeyboard,
		/**
		 * Another person writes a letter at the start of the first text. Does nothing if the user's own caret
		 * is at a start.
		 */
		writeElsewhere(letter: string) {
			if (!caret.start || !focused?.selection.start) return false;
			post[0]!.html = letter + post[0]!.html;
			requestDrawing();
		},
		/** Returns the texts that the next undo would restore. */
		readLast: () => past.at(-1)?.post.map(({ html }) => html),
		undo: () =>
			toScript(() => {
				({ post, caret } = past.pop() ?? { post, caret });
				writtenIn = undefined;
				requestDrawing();
			}),
		changeLook() {
			look++;
			requestDrawing();
		},
	};
}
type Phone = ReturnType<typeof createPhone>;

/** An action of the user, for which one or two letters are given. Returns false if the action isn't possible. */
type Act = (phone: Phone, letter: string, other: string) => unknown;

const ACTS = {
	type(phone, letter) {
		const view = phone.getKeyboard();
		view?.replace(view.selection.start, view.selection.end, letter);
	},
	/** The keyboard replaces the letter that was just typed, as autocorrection does. */
	correct(phone, letter, last) {
		const view = phone.getKeyboard();
		const at = view?.text.indexOf(last) ?? -1;
		if (at < 0 || view!.selection.start !== at + last.length) return false;
		return view!.replace(at, view!.selection.end, `${letter}${last}`);
	},
	enter: (phone) => phone.getKeyboard()?.press(13),
	backspace(phone) {
		const view = phone.getKeyboard();
		if (!view) return;
		const { start, end } = view.selection;
		view.press(8);
		const deleted = [...view.text.slice(0, end)].at(-1);
		if (deleted) view.replace(start < end ? start : end - deleted.length, end, '');
	},
	paste: (phone, letter) => phone.getKeyboard()?.paste(`(${letter})`),
	tap(phone, _letter, on) {
		const view = phone.find(on);
		view?.tap(view.text.indexOf(on) + on.length);
	},
	tapBefore(phone, _letter, on) {
		const view = phone.find(on);
		view?.tap(view.text.indexOf(on));
	},
	selectFrom(phone, _letter, on) {
		const view = phone.getKeyboard();
		const at = view?.text.indexOf(on) ?? -1;
		const [, next = ''] = view?.text.slice(at) ?? '';
		if (at >= 0) view!.select(at, at + on.length + next.length);
	},
	undo: (phone) => phone.undo(),
	changeLook: (phone) => phone.changeLook(),
	writeElsewhere: (phone, letter) => phone.writeElsewhere(letter),
} satisfies Record<string, Act>;
type Deed = keyof typeof ACTS;

/** Whether the user acts by a touch, which takes longer than a key. */
const isByFinger = (deed: Deed) => deed.startsWith('tap') || deed === 'selectFrom';

/** Performs random actions at speed and then the same ones slowly, and returns the texts of both runs. */
function play(seed: number, deeds: readonly Deed[], kind: Kind, manner: Manner) {
	const random = createRandom(seed);
	const ways = createRandom(-seed - 1);
	const slowest = kind === 'iOS' ? 30 : random.pick([10, 30, 60]);
	const phone = createPhone(['ab', 'cd'], kind, manner, () => 5 + ways.below(slowest));
	const done: [rest: number, deed: Deed, letter: string, other: string, pause: number][] = [];
	let writtenAt = Date.now();
	for (let step = 0; step < 12; step++) {
		// Every fourth letter consists of two UTF-16 units, as most emoji do.
		const letter = String.fromCodePoint((step % 4 ? 0x41 : 0x1f600) + step);
		const [, last, lastLetter = ''] = done.at(-1) ?? [];
		let deed = random.pick(deeds);
		if (deed === 'correct' && last !== 'type') deed = 'type';
		const other = deed === 'correct' ? lastLetter : random.pick([...phone.read().join(''), 'a']);
		if (isByFinger(deed)) wait(250);
		// A pause that might or might not end the undo step is made long enough to end it.
		const rest = Date.now() - writtenAt > 600 ? 1500 : 0;
		wait(rest);
		if ((ACTS[deed] as Act)(phone, letter, other) === false) continue;
		// After undo, users look at the result before they go on.
		const pause = (isByFinger(deed) || deed === 'undo' ? 150 : 30) + random.below(120);
		if (!isByFinger(deed) && deed !== 'changeLook') writtenAt = Date.now();
		done.push([rest, deed, letter, other, pause]);
		wait(pause);
	}
	wait(QUIET);
	const slow = createPhone(['ab', 'cd'], kind, 'plain', () => 10);
	let isBehindStep = true;
	for (const [rest, deed, letter, other] of done) {
		wait(rest);
		const before = `${slow.read()}`;
		const isStep = deed === 'enter' || deed === 'paste';
		const isAlone = isStep || isBehindStep || slow.hasSelected();
		(ACTS[deed] as Act)(slow, letter, other);
		wait(100);
		if (deed === 'undo' || `${slow.read()}` === before) continue;
		// Sessions without undo aren't checked: in them another person writes too, whose letters make no undo
		// step here.
		if (isAlone && deeds.includes('undo') && `${slow.readLast()}` !== before) {
			throw new Error(`Undo brings back ${slow.readLast()} instead of ${before} in ${seed}`);
		}
		isBehindStep = isStep;
	}
	wait(QUIET);
	return { seed, done, texts: phone.read(), screen: phone.readScreen(), wanted: slow.read() };
}

beforeEach(() => {
	// Keeps the field's messages about late events out of the test's output.
	vi.spyOn(console, 'log').mockReturnValue();
	vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout', 'queueMicrotask'] });
	return () => {
		wait(QUIET);
		vi.useRealTimers();
		vi.restoreAllMocks();
	};
});

const TYPING: Deed[] = ['type', 'type', 'type', 'type', 'correct', 'backspace', 'paste'];
const POST: Deed[] = [
	...TYPING,
	'enter',
	'enter',
	'undo',
	'tap',
	'tapBefore',
	'selectFrom',
	'changeLook',
];
const SEEDS = chooseSeeds('0-99');
vi.setConfig({ testTimeout: 300 * SEEDS.length });

test.each<[Kind, Manner]>([
	['named', 'plain'],
	['named', 'tells texts'],
	['named', 'tells carets'],
	['named', 'passes places'],
	['named', 'caret first'],
	['Android', 'plain'],
	['Android', 'passes places'],
	['Android', 'tells texts'],
])('writes the same at speed as at leisure (%s, %s)', (kind, manner) => {
	for (const seed of SEEDS) {
		const { wanted, ...session } = play(seed, POST, kind, manner);
		expect(session).toEqual({ ...session, texts: wanted, screen: wanted });
	}
});

test('goes on at its letters where somebody else writes in the text', () => {
	for (const seed of SEEDS) {
		const { wanted, ...session } = play(
			seed,
			[...TYPING, 'tap', 'writeElsewhere'],
			'named',
			'plain',
		);
		expect(session).toEqual({ ...session, texts: wanted, screen: wanted });
	}
});

test('seldom takes one text for another where an iOS view names none', () => {
	const sessions = SEEDS.map((seed) => play(seed, POST, 'iOS', 'plain'));
	const wrong = sessions.filter(({ texts, wanted }) => texts.join() !== wanted.join());
	expect(wrong.length / sessions.length).toBeLessThan(0.03);
});

test.each<Manner>(['plain', 'caret first'])(
	'types again what undo took, where an iOS view names no text (%s)',
	(manner) => {
		const phone = createPhone(['ab'], 'iOS', manner, () => 10);
		const type = () => ACTS.type(phone, 'c');
		for (const act of [type, phone.undo, type, () => ACTS.enter(phone), type]) {
			act();
			wait(200);
		}
		expect(phone.read()).toEqual(['abc', 'c']);
	},
);

test('sends no text again for each place that the caret passes, where an iOS view names none', () => {
	const phone = createPhone(['ab'], 'iOS', 'passes places', () => 2);
	const view = phone.getKeyboard()!;
	view.field.changeValue({ ...view.field.getRecord(), start: 1, end: 1 });
	wait(20);
	const select = vi.spyOn(view, 'select');
	wait(QUIET);
	expect(select).not.toHaveBeenCalled();
	expect(view.selection).toEqual({ start: 1, end: 1 });
});

test('puts on a letter all formats that were switched on one after the other', () => {
	const phone = createPhone(['a'], 'named', 'plain', () => 10);
	const { field } = phone.getKeyboard()!;
	const formats = ['b', 'i'].map((type) => ({ type }));
	for (const count of [1, 2]) {
		field.changeValue({ ...field.getRecord(), activeFormats: formats.slice(0, count) });
		wait(100);
	}
	ACTS.type(phone, 'x');
	wait(200);
	expect(phone.read()).toEqual(['a<b><i>x</i></b>']);
});

test('deletes nothing elsewhere from where a finger has put the caret', () => {
	const phone = createPhone(['ab', 'cd'], 'named', 'plain', () => 10);
	ACTS.tap(phone, '', 'd');
	wait(200);
	ACTS.type(phone, 'e');
	wait(200);
	ACTS.tapBefore(phone, '', 'a');
	wait(200);
	phone.undo();
	ACTS.backspace(phone);
	wait(200);
	expect(phone.read()).toEqual(['ab', 'cd']);
});

test('joins no texts where a view tells of Backspace behind what that has deleted', () => {
	const phone = createPhone(['ab', 'cd'], 'named', 'plain', () => 10);
	ACTS.tap(phone, '', 'd');
	wait(200);
	const view = phone.getKeyboard()!;
	const { hear } = view.field;
	vi.spyOn(view.field, 'hear').mockImplementation((...told) => {
		hear.apply(view.field, told);
		// The script may be busy between the report of the text and that of the key.
		vi.setSystemTime(Date.now() + 1000);
	});
	view.replace(0, 2, '');
	view.press(8, true);
	wait(200);
	expect(phone.read()).toEqual(['ab', '']);
	// A letter typed right after Enter belongs to the new text. Deleting this letter joins no texts either.
	view.press(13);
	view.replace(0, 0, 'e');
	view.replace(0, 1, '');
	view.press(8, true);
	wait(200);
	expect(phone.read()).toEqual(['ab', '', '']);
	// In the empty text, Backspace joins both texts, although such a view sets `firedAfterTextChanged` here
	// too.
	phone.getKeyboard()!.press(8, true);
	wait(200);
	expect(phone.read()).toEqual(['ab', '']);
});

test('joins texts where undo has emptied one and a view says of each key that it was carried out', () => {
	const phone = createPhone(['ab'], 'named', 'tells texts', () => 10);
	ACTS.enter(phone);
	for (const letter of ['c', 'd']) {
		wait(200);
		ACTS.type(phone, letter);
	}
	wait(200);
	phone.undo();
	wait(200);
	phone.getKeyboard()!.press(8, true);
	wait(200);
	expect(phone.read()).toEqual(['ab']);
});

test('tells nobody of a text that has gone', () => {
	const phone = createPhone(['ab', 'cd'], 'named', 'plain', () => 10);
	ACTS.tapBefore(phone, '', 'c');
	wait(200);
	const view = phone.getKeyboard()!;
	view.replace(1, 2, 'x');
	view.select(0);
	wait(200);
	view.press(8);
	wait(15);
	view.replace(1, 2, 'y');
	wait(QUIET);
	expect(phone.read()).toEqual(['abcx']);
});

test('a sign is written whether or not a name is picked, and before what is typed meanwhile', async () => {
	let pick = (_name: string) => {};
	vi.spyOn(pickName, '+').mockReturnValue(new Promise((resolve) => (pick = resolve)));
	const phone = createPhone(['a '], 'named', 'plain', () => 10);
	const texts: string[] = [];
	phone.getKeyboard()!.press('+'.charCodeAt(0));
	for (const act of [
		() => ACTS.type(phone, '4'),
		() => pick('harbour'),
		() => ACTS.type(phone, '5'),
	]) {
		act();
		await vi.advanceTimersByTimeAsync(200);
		texts.push(phone.read()[0]!);
	}
	expect(texts).toEqual(['a +4', 'a +harbour 4', 'a +harbour 45']);
	expect(phone.readScreen()).toEqual(['a +harbour 45']);
});

test('a name and its sign look like the letters that are typed there', async () => {
	vi.spyOn(pickName, '+').mockResolvedValue('harbour');
	const phone = createPhone(['a '], 'named', 'plain', () => 10);
	const { field } = phone.getKeyboard()!;
	const activeFormats = [{ type: 'b' }];
	field.changeValue({ ...field.getRecord(), activeFormats });
	phone.getKeyboard()!.press('+'.charCodeAt(0));
	await vi.advanceTimersByTimeAsync(200);
	expect(phone.read()).toEqual(['a <b>+harbour </b>']);
	expect(field.getRecord()).toMatchObject({ activeFormats });
});

test.each([
	['words were cut', 0, 5, ''],
	['a word was typed over', 0, 4, 'the'],
])(
	'the first Backspace at the start joins texts after %s, also in views that call each key done',
	(_what, start, end, by) => {
		const phone = createPhone(['ab', 'teeh end'], 'named', 'plain', () => 10);
		ACTS.tap(phone, '', 'd');
		wait(200);
		const view = phone.getKeyboard()!;
		view.replace(start, end, by);
		wait(200);
		view.select(0);
		wait(200);
		const texts = phone.read();
		view.press(8, true);
		wait(200);
		expect(phone.read()).toEqual([texts.join('')]);
	},
);

test('logs what a view on Android tells of a text that the editor has replaced', () => {
	const phone = createPhone(['ab'], 'Android', 'plain', () => 10);
	ACTS.type(phone, 'c');
	wait(200);
	expect(console.log).not.toHaveBeenCalled();
	phone.changeLook();
	wait(5);
	ACTS.type(phone, 'd');
	phone.getKeyboard()!.press(13);
	wait(200);
	expect(vi.mocked(console.log).mock.calls.flat()).toEqual(
		['onChange', 'onSelectionChange', 'handleDelete'].map(
			(handler, at) =>
				`Dropping ${handler} from Marquet as its event counter is older than latest sent to the native side. Got ${3 + at} but lastEventCount is 102.`,
		),
	);
	expect(phone.read()).toEqual(['abcd', '']);
});
