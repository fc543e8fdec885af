// What somebody does who writes, and what the post must look like afterwards.
import type { Random } from '@veltrane/blocks/testing/random';
import { vi } from 'vitest';
import { type Locator, userEvent } from 'vitest/browser';
import { compose } from '../../testing/keyboard';
import { standStill } from '../../testing/mouse';
import { replaceClipboard } from '../../testing/paste';
import { chooseFromList, clickPoint, pointOn, sweep } from '../../testing/touch';
import { button, control } from '../scene';
import {
	BORDER,
	CANVAS,
	type SeenPost,
	findBeside,
	findLetters,
	findPoint,
	readPost,
} from './seen-post';

/** The look of a letter that may have any format. */
export const ANY = '?';

export interface Deed {
	note: string;
	/** The post afterwards. Without a caret, the keyboard may be anywhere. */
	expected?: SeenPost;
	/** Whether texts may be divided, joined, added or removed, without a change to their letters. */
	movesBorders?: boolean;
	/** How far the page is scrolled, if it must stay in place. */
	scrolled?: number;
	/** What follows at once. */
	next?: Act;
}
/** Does something at random, if it is possible now. */
export type Act = (seen: SeenPost, random: Random) => Promise<Deed | undefined>;
type ActInText = (seen: SeenPost, random: Random, start: number, end: number) => ReturnType<Act>;

/**
 * The post after a part of its letters was replaced. The caret is then behind the new ones. They look like the former ones,
 * if these all looked the same.
 */
function replace({ letters, looks }: SeenPost, start: number, end: number, words = ''): SeenPost {
	const caret = start + words.length;
	const [look = ANY, ...others] = new Set(looks.slice(start, end));
	const added = Array(words.length).fill(others.length > 0 ? ANY : look);
	return {
		letters: letters.slice(0, start) + words + letters.slice(end),
		looks: [...looks.slice(0, start), ...added, ...looks.slice(end)],
		caret: [caret, caret],
	};
}
/** The post after a part of it has got another format. */
const format = (seen: SeenPost, start: number, end: number): SeenPost => ({
	...seen,
	looks: seen.looks.map((look, at) => (at >= start && at < end ? ANY : look)),
});
const withoutCaret = (seen: SeenPost): SeenPost => ({ ...seen, caret: undefined });

const press = (keys: string) => userEvent.keyboard(keys);
export const withCtrl = (key: string) => `{Control>}${key}{/Control}`;
export const withShift = (key: string) => `{Shift>}${key}{/Shift}`;

/** Clicks a control, if it is there. */
async function click(target: Locator): Promise<boolean> {
	const [element] = target.elements();
	if (!element) return false;
	const point = pointOn(element);
	if (!element.contains(document.elementFromPoint(point.x, point.y))) return false;
	await clickPoint(point);
	return true;
}

/** Returns the letters that the key deletes if nothing is selected. */
function findDeleted(letters: string, caret: number, key: string): [start: number, end: number] {
	const isBack = key === '{Backspace}';
	const rest = isBack ? letters.slice(0, caret) : letters.slice(caret);
	const letter = [...new Intl.Segmenter().segment(rest)].at(isBack ? -1 : 0)?.segment ?? BORDER;
	if (letter === BORDER) return [caret, caret];
	return isBack ? [caret - letter.length, caret] : [caret, caret + letter.length];
}

const clipboard = replaceClipboard();

/** Does something to the text that has the keyboard. */
const inText =
	(act: ActInText): Act =>
	async (seen, random) =>
		seen.caret && act(seen, random, ...seen.caret);
const ofSelected = (act: ActInText): Act =>
	inText(async (seen, random, start, end) =>
		start < end ? act(seen, random, start, end) : undefined,
	);

/** Chooses a place in a text, often one of its ends. */
function pickPlace({ letters }: SeenPost, random: Random): number {
	const ends = [...letters.matchAll(/(?<=\n)|(?!^)(?=\n|$)/g)].map(({ index }) => index);
	return random.chance(0.3) ? random.pick(ends) : 1 + random.below(letters.length);
}

const goTo: Act = async (seen, random) => {
	// Nobody clicks so soon after a letter that a button or a column hasn't got its new width yet.
	await standStill();
	const index = pickPlace(seen, random);
	// An emoji may take several of the letters.
	if (/[\udc00-\udfff]/.test(seen.letters[index] ?? '')) return undefined;
	const point = findPoint(index);
	if (!point) return undefined;
	const times = random.pick([1, 1, 1, 2, 2, 3]);
	await clickPoint(point, times);
	const { letters } = seen;
	const place = `${letters.slice(Math.max(0, index - 9), index)}|${letters.slice(index, index + 9)}`;
	return {
		note: `${times} clicks at ${JSON.stringify(place)}`,
		expected: { ...seen, caret: times === 1 ? [index, index] : undefined },
	};
};

/** Clicks beside the texts of a page that is scrolled to any place. */
const clickBeside: Act = async (seen, random) => {
	const canvas = document.querySelector(CANVAS)!;
	canvas.scrollTop = random() * (canvas.scrollHeight - canvas.clientHeight);
	await standStill();
	const offset = { x: random() * canvas.clientWidth, y: random() * canvas.clientHeight };
	const point = pointOn(canvas, offset);
	const place = findBeside(point);
	if (!place) return undefined;
	const { index, isSeen } = place;
	const { scrollTop } = canvas;
	await clickPoint(point);
	await standStill();
	// A click beside the texts of a group selects the group.
	return {
		note: `click at ${Math.round(point.x)}, ${Math.round(point.y)} of the page that is scrolled by ${scrollTop}`,
		expected: { ...seen, caret: [index, index] },
		movesBorders: true,
		scrolled: isSeen ? scrollTop : undefined,
	};
};

// A link or selected words would be dragged instead, and the browser then waits for a real mouse to end that.
addEventListener('dragstart', (event) => event.preventDefault(), true);
// In front of the page, a new tab would keep the browser from drawing it.
vi.spyOn(window, 'open').mockReturnValue(null);

const select: Act = async (seen, random) => {
	const [start, end] = [pickPlace(seen, random), pickPlace(seen, random)].map(findPoint);
	if (!start || !end) return undefined;
	if (random.chance(0.5)) {
		await clickPoint(start, 1, true);
		return { note: 'click with Shift', expected: withoutCaret(seen) };
	}
	await clickPoint(start);
	await sweep(start, end);
	return {
		note: 'select by the mouse',
		expected: withoutCaret(seen),
	};
};

const WORDS = ['so ', 'fog', ' and', 'tide ', 'is', 'low', 'kelp ', 'x', ' we', 'né'];
const type = inText(async (seen, random, start, end) => {
	const word = random.pick(WORDS);
	// A space before the words of a list item moves the item.
	if (word.startsWith(' ') && seen.letters[start - 1] === BORDER) return undefined;
	await press(word);
	return { note: `type "${word}"`, expected: replace(seen, start, end, word) };
});

/** Clicks a linked or coloured word twice, and writes it anew. */
const correct: Act = async (seen, random) => {
	const places = seen.looks.flatMap((look, index) => (/\b(A|MARK)\b/.test(look) ? [index] : []));
	const point = places.length > 0 && findPoint(random.pick(places));
	if (!point) return undefined;
	await clickPoint(point, 2);
	return type(readPost(), random);
};

const composeWord = inText(async (seen, random, start, end) => {
	const [first, word] = random.pick<[string, string]>([
		['´', 'né'],
		['こ', 'こんにちは'],
		['にほん', '日本'],
		['', '😀'],
	]);
	await compose(first, word);
	return { note: `compose "${word}"`, expected: replace(seen, start, end, word) };
});

async function eraseBy(
	key: string,
	seen: SeenPost,
	[start, end]: readonly [number, number],
): Promise<Deed> {
	const [from, to] = start < end ? [start, end] : findDeleted(seen.letters, start, key);
	await press(key);
	const expected = replace(seen, from, to);
	// From an empty line, Delete leads into the next block, and into a pullquote at its end.
	const isEmptyLine = key === '{Delete}' && /^\n\n?$/.test(seen.letters.slice(start - 1, end + 1));
	return {
		note: key,
		expected: isEmptyLine ? withoutCaret(expected) : expected,
		movesBorders: from === to,
	};
}
const erase = inText(async (seen, random, ...caret) =>
	eraseBy(random.pick(['{Backspace}', '{Backspace}', '{Delete}']), seen, caret),
);

/** Deletes twice at the edge of a list, a group or another container. The first key may only bring in what is beside it. */
const eraseAtEdge: Act = async (_seen, random) => {
	const containers = [...document.querySelectorAll('[data-block]:has([data-block])')];
	if (containers.length === 0) return undefined;
	const [start, end] = findLetters(random.pick(containers));
	const [key, index] = random.pick([
		['{Backspace}', start + BORDER.length] as const,
		['{Delete}', end] as const,
	]);
	const point = findPoint(index);
	if (!point) return undefined;
	await clickPoint(point);
	const again: Act = async (seen) => {
		const isLedOn = key === '{Delete}' && seen.letters[(seen.caret?.[0] ?? 0) - 1] === BORDER;
		if (seen.caret && !isLedOn) return eraseBy(key, seen, seen.caret);
		const block = document.activeElement!.closest('[data-block]');
		// Nobody means what the first key has led to, unless it has selected a picture.
		const [from, to] = block?.querySelector(THING) ? findLetters(block) : [0, 0];
		await press(key);
		return {
			note: `${key} again, although the caret went`,
			expected: withoutCaret(replace(seen, from, to)),
			movesBorders: true,
		};
	};
	const seen = readPost();
	return { ...(await eraseBy(key, seen, seen.caret ?? [index, index])), next: again };
};

const breakLine = inText(async (seen, random, start, end) => {
	const key = random.pick(['{Enter}', '{Enter}', withShift('{Enter}')]);
	await press(key);
	// From the title, Enter leads into the text.
	const isTitle = !seen.letters.slice(1, start).includes(BORDER);
	const expected = isTitle ? withoutCaret(seen) : replace(seen, start, end);
	return { note: key, expected, movesBorders: true };
});

const ARROWS = ['{ArrowLeft}', '{ArrowRight}', '{ArrowUp}', '{ArrowDown}', '{Home}', '{End}'];
const move = inText(async (seen, random) => {
	const arrow = random.pick(ARROWS);
	const key = random.pick([
		arrow,
		withCtrl(arrow),
		withShift(arrow),
		withCtrl(withShift(arrow)),
		withCtrl('a'),
	]);
	await press(key);
	return { note: key, expected: withoutCaret(seen), movesBorders: true };
});

const makeBold = inText(async (seen, random, start, end) => {
	const [name, key] = random.pick([
		['Bold', 'b'],
		['Italic', 'i'],
	]);
	if (random.chance(0.5)) await press(withCtrl(key));
	else if (!(await click(control('menuitemcheckbox', name)))) return undefined;
	// At the caret alone, a format ends in the whole word that has it.
	const range = start < end ? ([start, end] as const) : ([0, seen.letters.length] as const);
	return { note: name, expected: format(seen, ...range) };
});

const link = ofSelected(async (seen, _random, start, end) => {
	await press(withCtrl('k'));
	await standStill();
	if (!document.activeElement!.matches('input')) return undefined;
	await press('a.example{Enter}{ArrowRight}');
	return { note: 'link', expected: format(withoutCaret(seen), start, end) };
});

const colour = ofSelected(async (seen, random, start, end) => {
	if (!(await click(control('menuitemcheckbox', 'Highlight')))) return undefined;
	await standStill();
	const colours = control('dialog', 'Highlight').getByRole('option');
	await click(colours.nth(random.below(3)));
	await press('{ArrowRight}');
	return { note: 'colour', expected: format(withoutCaret(seen), start, end) };
});

const clip = inText(async (seen, random, start, end) => {
	const key = random.pick(['c', 'x', 'v']);
	const { text } = clipboard;
	if (key === 'v' ? !text : start === end) return undefined;
	await press(withCtrl(key));
	if (key === 'c') return { note: 'copy', expected: seen };
	if (key === 'x') return { note: 'cut', expected: replace(seen, start, end) };
	const expected = replace(seen, start, end, text.replaceAll(/\s/g, ' '));
	return { note: `paste "${text}"`, expected };
});

/** What leaves the caret in the text. Some are there only in a list, or in a button. */
const CONTROLS = [
	'Save draft',
	'Settings',
	'Options',
	'Align text',
	'Document Overview',
	'Unordered',
	'Ordered',
	'Change items justification',
];
/** What leads from a text to its container. */
const TO_CONTAINER = /^Navigate Up: /;
const pressButton = inText(async (seen, random, start, end) => {
	const name = random.pick(CONTROLS);
	if (start < end || !(await click(button(name).first()))) return undefined;
	// A panel at the side moves the texts.
	await standStill();
	return { note: `press "${name}"`, expected: seen };
});

const goToContainer: Act = async (seen) => {
	const isThere = await click(button(TO_CONTAINER));
	return isThere ? { note: 'go to the container', expected: withoutCaret(seen) } : undefined;
};

/** Chooses from a list in the panel at the side, such as the font size, and writes on. */
const choose = inText(async (seen, random, _start, end) => {
	const lists = [...document.querySelectorAll(`select:not(${CANVAS} *)`)];
	const list = random.pick(lists.filter((each) => each.checkVisibility()));
	if (!list) return undefined;
	await chooseFromList(list, random.pick(['{ArrowDown}{Enter}', '{ArrowUp}{Enter}']));
	// Selected words aren't replaced then.
	const deed = await type({ ...seen, caret: [end, end] }, random);
	return deed && { ...deed, note: `choose from "${list.ariaLabel}", ${deed.note}` };
});

const undo: Act = async (_seen, random) => {
	const key = random.pick([withCtrl('z'), withCtrl('z'), withCtrl(withShift('z'))]);
	await press(key);
	return { note: key };
};

/** A part of a block that has no text, but can be selected by a click. */
const THING = ':is(img, hr, video, audio)';

/** Matches the names of containers that hold no paragraph. */
const WITHOUT_TEXT = /^(Gallery|List|List item|Columns|Buttons|Social Icons) Block/i;

/** Chooses a picture or another block without a text, or acts on the chosen one. */
const useBlock: Act = async (seen, random) => {
	const frame = document.activeElement!;
	const block = frame.closest('[data-block]');
	if (!block || !frame.matches('[role=group]')) {
		const things = [...document.querySelectorAll(`[data-block] ${THING}`)];
		const thing = things.length > 0 && random.pick(things);
		if (!thing) return undefined;
		thing.scrollIntoView({ block: 'nearest' });
		await clickPoint(pointOn(thing));
		return { note: `click on ${thing.tagName}`, expected: withoutCaret(seen) };
	}
	const key = random.pick(['{Escape}', '{ArrowDown}', '{ArrowUp}', '{Enter}', 'x', '{Delete}']);
	// A picture in a gallery, or a list in a list, can't be followed by a paragraph there.
	const around = (inner: Element) => inner.parentElement!.closest('[data-block]');
	const nameOf = (each: Element | null) => each?.querySelector('[role=group]')?.ariaLabel ?? '';
	let last = block;
	while (key === 'x' && WITHOUT_TEXT.test(nameOf(around(last)))) last = around(last)!;
	const [start, end] = findLetters(last);
	await press(key);
	const changed =
		key === 'x'
			? replace(seen, end, end, 'x')
			: key === '{Delete}'
				? replace(seen, start, end)
				: seen;
	return {
		note: `${key} on ${frame.getAttribute('aria-label')}`,
		expected: withoutCaret(changed),
		movesBorders: true,
	};
};

/** What people do, with how often they do it. */
const HABITS: readonly [share: number, act: Act][] = [
	[10, goTo],
	[10, type],
	[4, erase],
	[3, breakLine],
	[3, move],
	[2, select],
	[2, clip],
	[2, useBlock],
	[2, undo],
	[1, composeWord],
	[1, makeBold],
	[1, link],
	[1, colour],
	[1, pressButton],
	[2, clickBeside],
	[1, correct],
	[1, choose],
	[2, eraseAtEdge],
	[1, goToContainer],
];
const acts = HABITS.flatMap(([share, act]) => Array.from({ length: share }, () => act));

export const actAtRandom: Act = (seen, random) => random.pick(acts)(seen, random);

/** Forgets what was copied, as a session must not depend on those before it. */
export const forgetCopied = () => void Object.assign(clipboard, { text: '', html: '' });
