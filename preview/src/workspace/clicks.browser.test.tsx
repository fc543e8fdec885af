// Clicks the controls that the page shows, writes on, and sees where the words went: they belong where one wrote last,
// or into the field that the click has opened. New controls are found without being named here.
//
// `CLICKS=all` clicks all of them, two deep and from every block, which takes up to an hour. `CLICKS=1/3`, `2/3` and
// `3/3` share this among three terminals. A failure names its way, which `CLICKS='text in paragraph > Undo'` repeats.
import { parse, serialize } from '@veltrane/blocks';
import { store as coreStore } from '@veltrane/core-data';
import { select } from '@veltrane/data';
import { store as editorStore } from '@veltrane/editor/browser';
import { expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { text } from '../host/site/rest/records';
import { everyBlock } from '../posts/every-block';
import { clickControl, clickText, findControls, standStill } from '../testing/mouse';
import { replaceClipboard } from '../testing/paste';
import { addPost, forget, open } from './scene';

/** Steps that click no control. The last one is a click into the text above or below the block. */
const [ESCAPE, AGAIN, BESIDE] = ['(Escape)', '(again)', '(beside)'];
/** The steps by which people leave what is open. The last one is a field at the side. */
const CLOSING = [ESCAPE, AGAIN, BESIDE, 'Add New Tag'];

/**
 * The ways that are always tried, each as a place and the steps from there. The place is the text of a block, a
 * selected word in it, or the whole block.
 */
const USUAL = [
	'text in paragraph',
	'text in paragraph > Bread & Salt',
	'text in paragraph > Increment > Undo',
	'text in paragraph > Publish > Cancel',
	'text in paragraph > Highlight > Add New Tag',
	`word in paragraph > Highlight > Sea > ${BESIDE}`,
	`word in paragraph > Align text > ${BESIDE}`,
	`text in paragraph > Color Text styles > Custom color picker: No color selected > ${BESIDE}`,
	'text in paragraph > Open Block Actions Menu > Group',
	`text in buttons > Edit link > ${BESIDE}`,
	'text in search > Hide search heading',
	`text in gallery > Columns > ${ESCAPE}`,
	`block in social-links > Add block, Social Icons > 500px block > ${ESCAPE}`,
];

const blocks = new Map(
	parse(everyBlock).map((block) => [block.name.replace('core/', ''), serialize([block])]),
);
const EVERY = [...new Set(['paragraph', ...blocks.keys()])].flatMap((name) =>
	['text', 'word', 'block'].map((place) => `${place} in ${name}`),
);

const { CLICKS } = import.meta.env;
const [part = 0, parts = 0] = (CLICKS === 'all' ? '1/1' : CLICKS).split('/').map(Number);
const isWhole = parts > 0;
const starts = isWhole ? EVERY : CLICKS ? [CLICKS] : USUAL;
/**
 * Whether to go on from a way by this step. The usual run takes a fifth of the controls, by the length of their names, so
 * that a new control doesn't change which others are tried.
 */
function isChosen(way: string, step: string): boolean {
	const [, first = step] = way.split(' > ');
	if (isWhole) return first.length % parts === part % parts;
	return !CLICKS && (CLOSING.includes(step) || step.length % 5 === 0);
}

const [UNDO = '', REDO = '', PASTE = ''] = ['z', 'y', 'v'].map(
	(key) => `{Control>}${key}{/Control}`,
);
const clipboard = replaceClipboard();
const SENTENCE = 'went home';
const [ABOVE, BELOW] = ['Gulls cry over nets.', 'Ropes creak at noon.'];
const paragraph = (words: string) =>
	`<!-- vt:paragraph -->\n<p>${words}</p>\n<!-- /vt:paragraph -->`;

const CANVAS = '.editor-styles-wrapper';
const TEXTS = `${CANVAS} [contenteditable=true], ${CANVAS} textarea`;
const FIELDS =
	'input:not([type=checkbox], [type=radio], [type=range]), textarea, [contenteditable=true]';
const NUMBERS = '[type=number], [inputmode=numeric], [inputmode=decimal]';
/** Matches what does something else with letters as long as it has the focus. Sheets and popovers leave them to the text. */
const OWN_KEYS = 'select, .components-modal__frame, .components-popover[data-trigger]';

type Post = Awaited<ReturnType<typeof open>>;

const all = (selector: string, within: ParentNode = document) => [
	...within.querySelectorAll<HTMLElement>(selector),
];
const withPlainSpaces = (words: string) => words.replaceAll(/&nbsp;|\u00a0/g, ' ');
const read = (field: Element) =>
	withPlainSpaces((field as HTMLInputElement).value ?? field.textContent);

/** Returns the text before the caret, or undefined if no text has it. */
function readToCaret(): string | undefined {
	const field = document.activeElement!;
	if (field instanceof HTMLTextAreaElement) return field.value.slice(0, field.selectionStart);
	const selection = getSelection()!;
	if (!field.matches(TEXTS) || !field.contains(selection.anchorNode)) return undefined;
	const range = selection.getRangeAt(0).cloneRange();
	range.setStart(field, 0);
	return withPlainSpaces(range.toString());
}

/**
 * Returns all that a save would send but the sentence: a line for each attribute of a block and each edited field. The
 * format of a single letter is left out, as one that is typed again after a click on "Bold" is bold.
 */
function readRecords({ blocks: tree, registry }: Post): string[] {
	const core = select(coreStore);
	const edits = core
		.__experimentalGetDirtyEntityRecords()
		.map(({ kind, name, key }) => core.getEntityRecordEdits(kind, name, key) ?? {});
	const attributes = tree.getClientIdsWithDescendants().map((id) => tree.getBlockAttributes(id)!);
	const title = registry.select(editorStore).getEditedPostAttribute('title');
	return [...attributes, ...edits, { title }]
		.flatMap((record) => Object.entries(record))
		.filter(([name]) => !['blocks', 'selection'].includes(name))
		.map(([name, value]) => `${name}: ${withPlainSpaces(JSON.stringify(value) ?? '""')}`)
		.map((line) => line.replace(new RegExp(` ?${SENTENCE}`), ''))
		.map((line) => line.replaceAll(/<(\w+)[^>]*>(.?)<\/\1>/g, '$2'))
		.filter((line) => !line.endsWith(': ""'));
}

/** Goes to the place where a way begins. Returns false if the block has no such place. */
async function begin(place: string, block: HTMLElement): Promise<boolean> {
	const field = all(TEXTS, block).find((each) => read(each).trim());
	const [picture] = all('img, video, audio, iframe, hr', block);
	if (place === 'block') {
		if (field && !picture) return false;
		await userEvent.click(picture ?? block, { force: true });
	} else {
		if (!field) return false;
		await clickText(field, place === 'word' ? 'dblClick' : 'click');
		// "Undo" takes this back.
		if (place === 'text') await userEvent.keyboard(' all');
	}
	await standStill();
	return true;
}

/** Presses the keys. Returns the controls that were pressed by this, such as a button by the space bar. */
async function type(keys: string): Promise<string[]> {
	const pressed: string[] = [];
	const note = ({ isTrusted, detail, target }: MouseEvent) => {
		if (isTrusted && detail === 0)
			pressed.push(`pressed ${(target as Element).outerHTML.slice(0, 150)}`);
	};
	addEventListener('click', note, true);
	await userEvent.keyboard(keys);
	await standStill();
	removeEventListener('click', note, true);
	return pressed;
}

/** Types the sentence into a field that a click has opened. Returns what went wrong. */
async function fillIn(field: Element): Promise<string[]> {
	const value = read(field);
	const pressed = await type(SENTENCE);
	const isWritten = read(field) !== value || field.matches(NUMBERS);
	return isWritten ? pressed : [...pressed, 'the field has not got the words'];
}

/**
 * Writes the sentence, which belongs behind `left`, or else in a new paragraph behind or in the selected block. The length
 * of the way decides how: people type at once, paste, or first press Backspace, Enter or undo, and take that back. Returns
 * what went wrong.
 */
async function writeOn(post: Post, left: string | undefined, way: string): Promise<string[]> {
	const words = left ? ` ${SENTENCE}` : SENTENCE;
	const tree = post.blocks;
	// While a container is selected, shortcuts are for the whole of it.
	const isAround = left !== undefined && tree.getSelectionStart().attributeKey === undefined;
	const habits = isAround ? [words] : [words, PASTE, REDO + words];
	// Enter right after a click on "Publish" does nothing.
	if (left && !isAround && !way.endsWith('Publish'))
		habits.push(`{Backspace}${left.at(-1)}${words}`, `{Enter}${UNDO}${words}`);
	const keys = habits[way.length % 5] ?? words;
	const by = `the keyboard was with ${document.activeElement!.outerHTML.slice(0, 150)}`;
	const block = tree.getSelectedBlockClientId() ?? '';
	const selected = [block, ...tree.getBlockParents(block)];
	const before = readRecords(post);
	const { hasUndo, hasRedo } = select(coreStore);
	const pressed: string[] = [];
	if (keys.startsWith(REDO) && hasUndo()) {
		pressed.push(...(await type(UNDO)));
		if (!hasRedo()) pressed.push('nothing was undone');
	}
	Object.assign(clipboard, { text: words, html: '' });
	pressed.push(...(await type(keys)));
	const after = readRecords(post);
	const texts = all(TEXTS).map(read);
	const found = texts.filter((each) => each.includes(words)).map((each) => each.split(words)[0]);
	const isThere = found.length === 1 && found[0] === (left ?? '');
	const isInside = tree.getBlockParents(tree.getSelectedBlockClientId() ?? '').includes(block);
	const isBehind =
		left !== undefined || isInside || selected.includes(tree.getPreviousBlockClientId()!);
	const faults = [
		...pressed,
		...(isThere && isBehind ? [] : [`the words are behind "${found}" instead of "${left}"`, by]),
		...before.filter((line) => !after.includes(line)).map((line) => `- ${line}`),
		...after.filter((line) => !before.includes(line)).map((line) => `+ ${line}`),
	];
	return faults.length > 0 ? [`by ${keys}`, ...faults] : [];
}

let lastId = 4000;

/** Walks a way and types on. Returns what went wrong, and the next steps, or undefined if there is no such way. */
async function walk(way: string): Promise<{ faults: string[]; next: string[] } | undefined> {
	const [start = '', ...steps] = way.split(' > ');
	const [place = '', kind = ''] = start.split(' in ');
	const content = [paragraph(ABOVE), blocks.get(kind), paragraph(BELOW)].join('\n\n');
	const post = await open(addPost(++lastId, { content: text(content) }));
	const { getBlockOrder, getClientIdsWithDescendants, getSelectionStart } = post.blocks;
	const look = () => {
		const { clientId, attributeKey } = getSelectionStart();
		const texts = all(TEXTS).map(read);
		return [clientId, attributeKey, ...getClientIdsWithDescendants(), ...texts].join();
	};
	try {
		await standStill();
		if (!(await begin(place, all(`[data-block="${getBlockOrder()[1]}"]`)[0]!))) return undefined;
		let [left, seen, written] = [readToCaret(), look(), document.activeElement!];
		const first = findControls();
		const known = new Set<Element>(first.values());

		let [before, after] = [new Map<string, HTMLElement>(), first];
		let clicked: HTMLElement | undefined;
		for (const step of steps) {
			before = after;
			if (step === ESCAPE) await userEvent.keyboard('{Escape}');
			else if (step === BESIDE) {
				left = undefined;
				const beside = all(TEXTS).filter((field) => [ABOVE, BELOW].includes(read(field)));
				for (const field of beside) left ??= await clickText(field);
				if (left === undefined) return undefined;
			} else {
				if (step !== AGAIN) clicked = before.get(step);
				if (!clicked || !(await clickControl(clicked))) return undefined;
			}
			await standStill();
			after = findControls();
			// A control that adds, removes or selects something moves the caret. From a container, one writes on in its text.
			const focused = document.activeElement!;
			const isAround =
				focused.contains(written) &&
				focused.closest('[data-block]') !== written.closest('[data-block]') &&
				focused !== document.body;
			if (step !== BESIDE && look() !== seen) left = readToCaret() ?? (isAround ? left : undefined);
			if (focused.matches(TEXTS)) written = focused;
			seen = look();
		}

		// The host has its own dialogs.
		if (document.querySelector('dialog[open]')) return { faults: [], next: CLOSING };
		const last = steps.at(-1);
		if (last === BESIDE) return { faults: await writeOn(post, left, way), next: [] };
		const focused = document.activeElement!;
		const isWriting = focused.matches(TEXTS);
		const former = new Set(before.values());
		const next = [...after.keys()].filter((name) => !former.has(after.get(name)!));
		if (last && (next.length > 0 || !isWriting)) next.push(...CLOSING);

		const isOpened = focused === clicked || !known.has(focused);
		if (!isWriting && isOpened && focused.matches(FIELDS)) {
			return { faults: await fillIn(focused), next };
		}
		// What one sees selected is replaced.
		if (focused.closest(OWN_KEYS) || !getSelection()!.isCollapsed) return { faults: [], next };
		return { faults: await writeOn(post, left, way), next };
	} finally {
		post.leave();
		await forget();
	}
}

// A new tab would cover this one, which would then hardly run any more.
vi.spyOn(window, 'open').mockReturnValue(null);

/** The last two steps of the ways so far: a control does the same in most blocks. */
const tried = new Set<string>();

it.each(starts)(
	'writes on where one wrote, after clicks from %s',
	{ timeout: isWhole ? 7_200_000 : 600_000 },
	async (start) => {
		const faults: string[] = [];
		const ways = [start];
		for (const way of ways) {
			const steps = way.split(' > ');
			const end = await walk(way);
			const isMissing = !end && way === start && steps.length > 1;
			const found = isMissing ? ['there is no such way'] : (end?.faults ?? []);
			if (found.length > 0) {
				faults.push([way, ...found].join('\n    '));
				console.log(faults.at(-1));
			}
			if (CLOSING.includes(steps.at(-1)!)) continue;
			for (const step of end?.next ?? []) {
				const mark = `${steps.at(-1)!.replace(/ in .*/, '')} > ${step}`;
				// What the last click has opened is left in one way, which the length of the names decides.
				const isLast = steps.length > (isWhole ? 2 : 1);
				if (isLast && step !== CLOSING[way.length % CLOSING.length]) continue;
				if (tried.has(mark)) continue;
				tried.add(mark);
				if (isChosen(way, step)) ways.push(`${way} > ${step}`);
			}
		}
		expect(faults.join('\n')).toBe('');
	},
);
