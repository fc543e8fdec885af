// Random sessions of somebody who writes in one page for long, and comes back to each text again and again, by mouse and
// by keys. What is typed, deleted or pasted changes the text where one has clicked, and nothing else; undoing everything
// leads back to the beginning. `SEEDS=17` or `SEEDS=100-199` plays other sessions.
import { parse, serialize } from '@veltrane/blocks';
import { chooseSeeds, createRandom } from '@veltrane/blocks/testing/random';
import { store as coreStore } from '@veltrane/core-data';
import { select } from '@veltrane/data';
import { store as editorStore } from '@veltrane/editor/browser';
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { builtInMedia } from '../../host/site/media';
import { text } from '../../host/site/rest/records';
import { everyBlock } from '../../posts/every-block';
import { standStill } from '../../testing/mouse';
import { addPost, forget, open } from '../scene';
import { ANY, type Act, type Deed, actAtRandom, forgetCopied, withCtrl, withShift } from './deeds';
import { BORDER, CANVAS, type SeenPost, readPost } from './seen-post';

const STEPS = 60;
/** More than a session can undo: a broken undo must not run for ever. */
const MOST_CHANGES = 300;
const [UNDO, REDO] = [withCtrl('z'), withCtrl(withShift('z'))];
const { hasUndo, hasRedo } = select(coreStore);

// Backspace and Enter lead past a quote's citation and a gallery's caption. An emptied button of a file gets its words back, and a pattern is saved by itself.
const blocks = parse(everyBlock.replaceAll(/<(cite|figcaption class="blocks).*?<\/\w+>/g, ''))
	.filter(({ name }) => !['core/file', 'core/block'].includes(name))
	.map((block) => serialize([block]));
const paragraph = (words: string) =>
	`<!-- vt:paragraph -->\n<p>${words}</p>\n<!-- /vt:paragraph -->`;
blocks.push(paragraph('Kelp and fog. '.repeat(130)));
const { url } = builtInMedia.find(({ title }) => title === 'Lighthouse')!;
const picture = `<!-- vt:image -->\n<figure class="vt-block-image"><img src="${url}" alt=""/></figure>\n<!-- /vt:image -->`;

/** Fails if the post isn't as expected after the deed. */
function check({ expected, movesBorders, scrolled }: Deed, now: SeenPost): void {
	if (!expected) return;
	// Selected columns are a little higher, which browsers even out.
	const moved = Math.abs(document.querySelector(CANVAS)!.scrollTop - (scrolled ?? NaN));
	if (moved > 20) expect.fail(`The page jumped by ${moved}.`);
	const isVisible = (letter: string) => /\S/.test(letter);
	// Some empty texts are there only while their block is selected.
	const tidy = (letters: string) =>
		movesBorders ? letters.replaceAll(/\s/g, '') : letters.replaceAll(/\n+/g, BORDER);
	expect(tidy(now.letters).trimEnd()).toBe(tidy(expected.letters).trimEnd());

	const { caret } = expected;
	if (caret && (now.caret || !movesBorders)) {
		const focused = document.activeElement!.outerHTML.slice(0, 200);
		const behind = now.caret ? tidy(now.letters.slice(0, now.caret[0])) : focused;
		expect(behind, 'The caret is behind other letters.').toBe(
			tidy(expected.letters.slice(0, caret[0])),
		);
	}

	const read = ({ letters, looks }: SeenPost) =>
		looks.flatMap((look, at) => (isVisible(letters[at]!) ? [`${letters[at]} ${look}`] : []));
	const wanted = read(expected);
	const looks = read(now).map((look, at) => (wanted[at]!.endsWith(ANY) ? wanted[at] : look));
	expect(looks, 'Letters look different.').toEqual(wanted);
}

let lastId = 6000;

/** Plays a session, in which each step is a seed. Returns the number of the step that fails, and why. */
async function play(seed: number, steps: readonly number[], patience: number) {
	const random = createRandom(seed);
	const content = [
		paragraph('Gulls cry over nets all day.'),
		...Array.from({ length: 5 }, () => random.pick(blocks)),
		picture,
		paragraph('Ropes creak at noon when the wind turns.'),
	].join('\n\n');
	let post = await open(addPost(++lastId, { content: text(content) }));
	// Most of the post is out of sight, and this picture is higher than the window.
	await page.viewport(1280, 480);
	const readStored = () => {
		const { getEditedPostAttribute, getEditedPostContent } = post.registry.select(editorStore);
		return { title: getEditedPostAttribute('title'), content: getEditedPostContent() };
	};
	const notes: string[] = [];
	const look = (deed: Deed) =>
		vi.waitFor(() => check(deed, readPost()), { timeout: patience, interval: 20 });
	async function travel(keys: string, isOffered: () => boolean): Promise<void> {
		notes.push(`${keys} to the end`);
		for (let count = 0; isOffered() && count < MOST_CHANGES; count++) {
			await userEvent.keyboard(keys);
		}
	}
	forgetCopied();
	let number = 0;
	try {
		await standStill();
		const begun = readStored();
		for (; number < steps.length; number++) {
			const choice = createRandom(steps[number]!);
			for (let act: Act | undefined = actAtRandom; act;) {
				const deed: Deed | undefined = await act(readPost(), choice);
				if (!deed) break;
				notes.push(deed.note);
				await look(deed);
				act = deed.next;
			}
		}

		await travel(REDO, hasRedo);
		await standStill();
		const [ended, seen] = [readStored(), readPost()];
		await travel(UNDO, hasUndo);
		expect(readStored()).toEqual(begun);
		await travel(REDO, hasRedo);
		expect(readStored()).toEqual(ended);

		notes.push('open what was stored');
		post.leave();
		await forget();
		const stored = { title: text(String(ended.title)), content: text(ended.content) };
		post = await open(addPost(++lastId, stored));
		await look({ note: '', expected: { ...seen, caret: undefined }, movesBorders: true });
		return undefined;
	} catch (error) {
		const { message, expected, actual } = error as Record<string, unknown>;
		return { number, fault: [...notes, message, expected, actual].join('\n') };
	} finally {
		post.leave();
		await forget();
	}
}

it.each(chooseSeeds('3-7', import.meta.env.SEEDS))(
	'changes the text where one writes, and nothing else (seed %i)',
	{ timeout: 600_000 },
	async (seed) => {
		const random = createRandom(seed);
		let steps = Array.from({ length: STEPS }, () => random.below(2 ** 31));
		let failure = await play(seed, steps, 15_000);
		// Leaves out the steps that the failure doesn't need.
		for (let size = failure ? failure.number >> 1 : 0; size > 0; size >>= 1) {
			for (let at = 0; at < failure!.number;) {
				const fewer = steps.toSpliced(at, size);
				const again = await play(seed, fewer, 1000);
				if (again) [steps, failure] = [fewer, again];
				else at += size;
			}
		}
		expect(failure?.fault).toBeUndefined();
	},
);
