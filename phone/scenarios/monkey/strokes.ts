/** What people do with a phone's keyboard, which can insert, correct and replace whole words. */
import type { Random } from '@veltrane/blocks/testing/random';
import {
	fields,
	finishUpload,
	focused,
	focusedView,
	host,
	reportUpload,
	touch,
	wait,
} from '@veltrane/phone';

export interface Stroke {
	readonly name: string;
	/** Performs the stroke. Returns the stroke that was performed instead, if it was a different one. */
	strike(this: void): Stroke | void | Promise<Stroke>;
	/** Whether the user waits until the screen shows the current text before this stroke. */
	readonly isSeen?: boolean;
	/** Whether the stroke repeats by itself, as when a key is held down. */
	readonly isRepeated?: boolean;
}

const letter = (character: string): Stroke => ({
	name: character,
	strike: () => focused().type(character),
});

const put = (text: string): Stroke => ({
	name: `put "${text}"`,
	strike() {
		const view = focused();
		view.replace(view.selection, text);
	},
});

const beforeCaret = () => focused().text.slice(0, focused().selection.end);

/**
 * Replaces the text that the keyboard has just written, as autocorrection and composed characters do. If that
 * text is no longer before the caret, the keyboard inserts only `added`: the letter of the pressed key, or
 * nothing if it was correcting a word.
 */
const renew = (last: string, next: string, added: string): Stroke => ({
	name: `"${last}" becomes "${next}"`,
	strike() {
		const view = focused();
		const { start, end } = view.selection;
		if (beforeCaret().endsWith(last)) {
			// A selection is replaced too.
			view.replace({ start: Math.min(start, end - last.length), end }, next);
			return undefined;
		}
		const rest = put(added);
		if (added) void rest.strike();
		return {
			...rest,
			name: `${rest.name} in place of "${last}"`,
			strike: added ? rest.strike : () => {},
		};
	},
});

const enter = (isShift = false): Stroke => ({
	name: isShift ? 'Shift Enter' : 'Enter',
	strike: () => focused().press(13, isShift),
});

/**
 * Matches the last visible character, which may consist of several code points. The engine has no
 * `Intl.Segmenter`.
 */
const CHARACTER =
	/(?:(?:\ud83c[\udde6-\udfff]){2}|(?:[\ud800-\udbff][\udc00-\udfff]|[^])(?:\ufe0f|\ud83c[\udffb-\udfff]|\u200d(?:[\ud800-\udbff][\udc00-\udfff]|[^])|[\u0300-\u036f\u0e31-\u0e3a\u0e47-\u0e4e\u093c-\u094d])*)$/;
const WORD = /(?:\S+\s*|\s+)$/;

const erase = (name: string, what: RegExp, how: Partial<Stroke> = {}): Stroke => ({
	name,
	strike: () => focused().press(8, false, what.exec(beforeCaret())?.[0].length ?? 1),
	...how,
});

const selectWord: Stroke = {
	name: 'select a word',
	isSeen: true,
	strike() {
		const end = beforeCaret().length;
		focused().select(end - (WORD.exec(beforeCaret())?.[0].length ?? 0), end);
	},
};

/**
 * Touches one of the texts, and the blocks around it first if it's nested. Without `caret`, the finger goes
 * back to where the caret was in this text. `gap` is the time in milliseconds until the phone gives the
 * keyboard to the text.
 */
const touchText = (index: number, gap: number, caret?: number): Stroke => ({
	name: `touch text ${index} at ${caret}, keyboard +${gap}`,
	isSeen: true,
	async strike() {
		const texts = fields();
		const field = texts[index % texts.length]!;
		const at = Math.min(caret ?? field.selection.end, field.text.length);
		await touch(field.view, () => field.select(at), gap);
		for (let touches = 1; touches < 5 && focusedView() !== field.view; touches++) {
			await wait(500);
			await touch(field.view, () => field.select(at), gap);
		}
		return touchText(index, gap, at);
	},
});

const paste = (text: string, html?: string): Stroke => ({
	name: `paste "${html ?? text}"`,
	strike: () => focused().paste(text, html),
});

const ofHost = (name: string, strike: () => unknown): Stroke => ({
	name: `host: ${name}`,
	strike: () => void strike(),
});

const WORDS =
	'the and I boat harbour went sailed to a of wind sea night morning we they were was in it with from friends over under bread home'.split(
		' ',
	);
const PUTS = [
	'It was a long day. ',
	'we went home, all of us',
	'😀',
	'👍🏽',
	'👩‍👩‍👧',
	'🇩🇪',
	'مرحبا ',
	'שלום',
	'สวัสดี',
	'नमस्ते ',
	'a & b ',
	'<3',
];
/** Composed words, step by step: the text after each key, and the character that the key adds by itself. */
const COMPOSED: [composed: string, key: string][][] = [
	[
		['k', 'k'],
		['か', 'あ'],
		['かn', 'n'],
		['かな', 'あ'],
		['仮名', ''],
	],
	[
		['ㅎ', 'ㅎ'],
		['하', 'ㅏ'],
		['한', 'ㄴ'],
		['한ㄱ', 'ㄱ'],
		['한구', 'ㅜ'],
		['한국', 'ㄱ'],
	],
	[
		['n', 'n'],
		['ni', 'i'],
		['你', ''],
		['你好', '好'],
	],
	[
		['´', '´'],
		['é', 'e'],
	],
	[
		['t', 't'],
		['ti', 'i'],
		['tiế', 'ế'],
		['tiến', 'n'],
		['tiếng', 'g'],
	],
];
const PASTES: [text: string, html?: string][] = [
	['plain words'],
	['two\nlines'],
	['First.\n\nSecond.'],
	['bold', '<b>bold</b> <a href="https://other.example">link</a>'],
	['a b', '<h3>a</h3><p>b</p>'],
	['https://site.example/page'],
	['x y', '<ul><li>x</li><li>y</li></ul>'],
];
const HOST: Stroke[] = [
	ofHost('setTitle', () => host.send('setTitle', { title: 'Title' })),
	ofHost('dark', () => host.send('preferredColorScheme', { isPreferredColorSchemeDark: true })),
	ofHost('light', () => host.send('preferredColorScheme', { isPreferredColorSchemeDark: false })),
	ofHost('requestGetHtml', () => host.send('requestGetHtml')),
	ofHost('progress', () => reportUpload(7, 1)),
	ofHost('uploaded', () => finishUpload(7, 77)),
	ofHost('showNotice', () => host.send('showNotice', { message: 'Saved' })),
	ofHost('offline', () => host.send('connectionStatusChange', { isConnected: false })),
	ofHost('online', () => host.send('connectionStatusChange', { isConnected: true })),
	ofHost('postHasBeenJustSaved', () => host.send('postHasBeenJustSaved')),
	ofHost('settings', () => host.send('updateEditorSettings', { galleryWithImageBlocks: true })),
];

const spell = (word: string): Stroke[] => Array.from(word, letter);

const times = (count: number, stroke: Stroke): Stroke[] =>
	Array.from({ length: count }, () => stroke);

/** What people do with the keyboard, weighted by how often they do it. */
const HABITS: [weight: number, habit: (random: Random) => Stroke[]][] = [
	[30, ({ pick }) => [...spell(pick(WORDS)), letter(' ')]],
	[10, ({ pick }) => spell(pick(WORDS))],
	// A word that is entered by gliding a finger over the letters.
	[8, ({ pick }) => [put(`${pick(WORDS)} `)]],
	[
		6,
		({ pick }) => {
			const typed = pick(WORDS);
			return [...spell(typed), renew(typed, pick(WORDS), ''), pick([letter(' '), enter()])];
		},
	],
	[5, ({ pick }) => [put(pick(PUTS))]],
	[
		4,
		({ pick }) => {
			const steps = pick(COMPOSED);
			return steps.map(([next, key], at) => renew(steps[at - 1]?.[0] ?? '', next, key));
		},
	],
	[3, () => [letter(' '), renew(' ', '. ', ' ')]],
	[14, () => [enter()]],
	[1, () => [enter(true)]],
	[10, ({ below }) => times(1 + below(4), erase('Backspace', CHARACTER))],
	[
		2,
		({ below }) => [
			erase('Backspace', CHARACTER),
			...times(2 + below(8), erase('Backspace again', CHARACTER, { isRepeated: true })),
		],
	],
	[2, () => [erase('delete a word', WORD, { isSeen: true })]],
	[3, ({ pick }) => [selectWord, pick([enter(), letter('a'), erase('Backspace', CHARACTER)])]],
	// Writes in the middle of a text, looks at another text, and goes on.
	[
		3,
		({ pick, below }) => {
			const [text, gap] = [below(9), pick([0, 5, 20, 100])];
			const write = spell(pick(WORDS));
			return [
				touchText(text, gap, below(12)),
				...write,
				touchText(below(9), gap),
				touchText(text, gap),
				...write,
			];
		},
	],
	[6, ({ pick }) => [paste(...pick(PASTES))]],
	[6, ({ pick }) => [pick(HOST)]],
];
const ALL = HABITS.reduce((sum, [weight]) => sum + weight, 0);

export function pickStrokes(random: Random, count: number): Stroke[] {
	const strokes: Stroke[] = [];
	while (strokes.length < count) {
		let rest = random() * ALL;
		strokes.push(...HABITS.find(([weight]) => (rest -= weight) < 0)![1](random));
	}
	return strokes;
}
