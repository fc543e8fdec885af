/** The steps of the random sessions that the user takes, chosen from what the screen shows. */
import {
	drag,
	emit,
	fault,
	fields,
	fill,
	findAll,
	focused,
	focusedView,
	gesturesAround,
	handOver,
	isInReach,
	offeredActions,
	paragraphs,
	paste,
	postOf,
	press,
	reveal,
	sheets,
	submit,
	tap,
	type,
	type View,
	views,
	wait,
} from '@veltrane/phone';
import { TEXTS } from './first-post';
import { toggleMode } from './host-steps';
import { AT_REST, type Session, type Step } from './session';

const PASTES: [text: string, html?: string][] = [
	['plain'],
	['two\nlines'],
	['One.\n\nTwo.'],
	['https://site.example/page'],
	['# Head\n\n- a\n- b\n\n> quoted'],
	['[gallery ids="1,2"]'],
	['<b> & "so"'],
	['bold', '<b>bold</b> <a href="https://other.example">link</a>'],
	['a b', '<h3>a</h3><ol><li>b<ul><li>c</li></ul></li></ol><pre>d\n e</pre>'],
	['', '<img src="https://site.example/pasted.png" alt="x">'],
	['cell', '<table><tr><td>cell</td></tr></table><hr><blockquote><p>q</p></blockquote>'],
	...TEXTS.map((html): [string] => [html]),
];

/** Matches tags and comments in markup, and tags in block attributes, where "<" is escaped. */
const TAGS = /<!--[^]*?-->|<\/?[a-z][^>]*>|\\u003c.*?\\u003e/g;

const VALUES = ['', '7', '-3', '1.5', 'words', 'site.example/a?b=1&c=2', '"<i>" & -->'];

const textOf = ({ props, node, children }: View): unknown =>
	props.accessibilityLabel ??
	props.testID ??
	node?.children[0]?.props.text ??
	children.map(textOf).find(Boolean);

const nameOf = (view: View) => String(textOf(view) ?? view.owners).slice(0, 60);

/**
 * Whether the view can be pressed. A view that React has removed can't, although the phone may still show it
 * for a moment: React has cleared its props.
 */
const isButton = ({ fiber }: View) => Boolean(fiber?.pendingProps?.onResponderRelease);
const isInput = ({ name }: View) => name.includes('TextInput');
const canBeLifted = (view: View) => gesturesAround(view, 'LongPress').length > 0;
const hasCaret = () => focusedView()?.name === 'Marquet' && sheets().length === 0;

/** Picks a view that a tap can reach. Tries several views, because some are covered by others. */
async function choose({ random }: Session, among: View[]): Promise<View | undefined> {
	for (let tries = 0; tries < 5 && among.length > 0; tries++) {
		const view = random.pick(among);
		await reveal(view);
		if (!view.isGone && isInReach(view)) return view;
	}
	return undefined;
}

const inFront = () => views(sheets().at(-1));

async function tapOneOf(session: Session, among: View[]): Promise<View | undefined> {
	const view = await choose(session, among);
	if (view) {
		session.note('tap', nameOf(view));
		await tap(view);
	}
	return view;
}

const tapping =
	(...names: RegExp[]): Step =>
	async (session) => {
		for (const name of names) await tapOneOf(session, findAll(name, sheets().at(-1)));
	};

const tapAnything: Step = (session) => tapOneOf(session, inFront().filter(isButton));

const placeCaret: Step = async (session) => {
	const { random } = session;
	const field = random.pick(fields());
	if (!field || !(await choose(session, [field.view]))) return;
	session.note('tap into', field.text);
	// The first taps on a nested block select the blocks around it.
	for (let taps = 0; taps < 4 && focusedView() !== field.view; taps++) {
		if (field.view.isGone || sheets().length > 0 || !isInReach(field.view)) return;
		await tap(field.view);
	}
	await moveCaret(session);
};

const moveCaret: Step = async ({ random, note }) => {
	if (!hasCaret()) return;
	const { length } = focused().text;
	const place = () => random.pick([0, length, random.below(length + 1)]);
	const start = place();
	const end = random.chance(0.3) ? Math.max(start, place()) : start;
	note('select', [start, end]);
	focused().select(start, end);
	await wait(50);
};

/** Wraps a step that needs a caret: taps into a text first if none has the keyboard. */
const writing =
	(step: Step): Step =>
	async (session) => {
		if (!hasCaret()) await placeCaret(session);
		if (hasCaret()) await step(session);
	};

const typeSomething: Step = async ({ random, note }) => {
	const text = random.pick(['ab', 'x', ' ', 'c d', '<', '&', '>', '@', '+', '/', '`e`', 'é']);
	note('type', text);
	for (const character of text) if (hasCaret()) await type(character);
};

const typeWord: Step = async ({ random, note }) => {
	const word = `w${random.below(1000)}`;
	note('type', word);
	for (const letter of word) {
		if (!hasCaret()) return;
		await type(letter);
	}
	await wait(AT_REST);
	// If the host has switched to HTML mode meanwhile, the text that was typed into no longer exists.
	if (isShownAsHtml()) return;
	const { html, title } = await handOver();
	// Also searches the HTML without tags, as a format or a comment may begin or end within the word.
	if (![html, html.replace(TAGS, ''), title].some((text) => text.includes(word))) {
		fault(`"${word}" was typed, and isn't in\n${html}`);
	}
};

/** The code of the last typed letter. Each letter is typed only once, so that it can be found in the post. */
let lastLetter = 0x4e00;

/**
 * Types, deletes and pastes without waiting for the editor. At the end, the post must contain each letter
 * that wasn't deleted, in the order of typing.
 */
const writeFast: Step = async ({ random, note }) => {
	let letters: string[] = [];
	/** The characters typed before the caret since it was last placed. */
	let written: string[] = [];
	const select = (caret: number) => {
		written = [];
		focused().select(caret);
	};
	const strokes: Record<string, () => void> = {
		letter() {
			const letter = String.fromCharCode(++lastLetter);
			letters.push(letter);
			written.push(letter);
			focused().type(letter);
		},
		Enter() {
			written.push('\n');
			focused().press(13);
		},
		Backspace() {
			focused().press(8);
			const { text } = focused();
			const last = written.pop();
			// Backspace may also have deleted a letter that the view doesn't show yet.
			letters = letters.filter((one) => one !== last && text.includes(one));
		},
		paste() {
			written.push('p', 'l', 'a', 'i', 'n');
			focused().paste('plain');
		},
		'to the start': () => select(0),
		'to the end': () => select(focused().text.length),
	};
	let isMoved = false;
	for (let rest = 3 + random.below(5); rest > 0 && hasCaret(); rest--) {
		const name = random.pick(['letter', 'letter', ...Object.keys(strokes)]);
		isMoved ||= name.startsWith('to');
		strokes[name]!();
		note('at once', name === 'letter' ? letters.at(-1) : name);
		await wait(random.pick([0, 0, 40, 80]));
	}
	await wait(AT_REST);
	// If the host has switched to HTML mode meanwhile, the text that was typed into no longer exists.
	if (isShownAsHtml()) return;
	const { html, title } = await handOver();
	const places = letters.map((one) => `${title}\n${html}`.indexOf(one));
	const isInOrder = isMoved || places.every((place, at) => at === 0 || place > places[at - 1]!);
	if (places.includes(-1) || !isInOrder) {
		fault(`"${letters.join('')}" was typed, and isn't so in\n${html}`);
	}
};

const pressing =
	(key: Parameters<typeof press>[0], shift = false): Step =>
	async ({ random, note }) => {
		for (let times = random.pick([1, 1, 2, 3]); times > 0 && hasCaret(); times--) {
			note('press', shift ? `Shift ${key}` : key);
			await press(key, { shift });
		}
	};

const pasteSomething: Step = async ({ random, note }) => {
	const pasted = random.pick(PASTES);
	note('paste', pasted);
	await paste(...pasted);
};

const fillInput: Step = async (session) => {
	const input = await tapOneOf(session, inFront().filter(isInput));
	if (!input || input.isGone) return;
	// In HTML mode the text stays valid, because the editor would rightly save damaged HTML as the user typed
	// it.
	const text =
		input.props.accessibilityLabel === 'html-view-content'
			? postOf(String(input.props.text), paragraphs('Typed')).trim()
			: session.random.pick(VALUES);
	session.note('fill', text.slice(-60));
	await fill(input, text);
	if (!input.props.multiline && session.random.chance(0.5)) {
		session.note('submit');
		await submit(input);
	}
};

const slide: Step = async (session) => {
	const slider = await choose(
		session,
		inFront().filter(({ name }) => name === 'RNCSlider'),
	);
	if (!slider) return;
	const value = slider.props[session.random.pick(['minimumValue', 'maximumValue'])] ?? 0;
	session.note('slide', [nameOf(slider), value]);
	emit(slider, 'topRNCSliderValueChange', { value, fromUser: true });
	emit(slider, 'topRNCSliderSlidingComplete', { value });
	await wait(300);
};

const dragBlock: Step = async (session) => {
	const row = await choose(session, findAll('draggable-trigger-content').filter(canBeLifted));
	// The post may have changed while the list was scrolled to the row.
	if (!row || !canBeLifted(row)) return;
	const toY = 100 + session.random.below(400);
	session.note('drag', [nameOf(row.parent!), toY]);
	await drag(row, toY);
};

const pause: Step = async ({ note }) => {
	note('pause');
	await wait(1500);
};

const goBack: Step = async ({ note }) => {
	note('back');
	emit(sheets().at(-1)!, 'topRequestClose');
	await wait(900);
};

const chooseOption: Step = async ({ random, note }) => {
	const option = random.pick(offeredActions());
	note('choose', option);
	await tap(option);
};

const onPost: [number, Step][] = [
	[16, tapAnything],
	[8, tapping(/Row \d+/)],
	[5, tapping(/^Add block$/, / block$/)],
	[6, tapping(/^Open Settings$/)],
	[6, tapping(/^Open Block Actions Menu$/)],
	[3, tapping(/^(Bold|Italic|Link|Strikethrough|Indent|Outdent)$/)],
	[6, placeCaret],
	[5, moveCaret],
	[6, writing(typeSomething)],
	[6, writing(typeWord)],
	[8, writing(writeFast)],
	[7, writing(pressing('Enter'))],
	[1, writing(pressing('Enter', true))],
	[8, writing(pressing('Backspace'))],
	[3, writing(pressing('Delete'))],
	[7, writing(pasteSomething)],
	[2, fillInput],
	[1, dragBlock],
	[3, pause],
];

const onSheet: [number, Step][] = [
	[120, tapAnything],
	[40, fillInput],
	[30, slide],
	[40, goBack],
];

const onHtml: [number, Step][] = [
	[15, fillInput],
	[10, toggleMode],
];

export const isShownAsHtml = (): boolean => findAll('html-view-content').length > 0;

/** Returns the steps that the current screen allows, weighted by how often they are taken. */
export function userSteps(): [weight: number, Step][] {
	if (offeredActions().length > 0) return [[200, chooseOption]];
	if (sheets().length > 0) return onSheet;
	return isShownAsHtml() ? onHtml : onPost;
}
