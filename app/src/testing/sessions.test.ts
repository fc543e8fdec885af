/**
 * Random sessions of a user who applies to blocks whatever the editor offers. No word and no picture may be
 * lost unless the action says that it removes it. `SEEDS=17`, `SEEDS=28,68` or `SEEDS=100-1999` plays other
 * sessions than the usual ones.
 */
import { type Block, flattenBlocks, parse, serialize, writesInnerBlocks } from '@veltrane/blocks';
import { chooseSeeds, createRandom } from '@veltrane/blocks/testing';
import { postOf } from '@veltrane/blocks/testing/markup';
import { setClipboard } from '@veltrane/components/plain';
import { openEditor } from '@veltrane/core-data/testing';
import { dispatch, select } from '@veltrane/data';
import { store as noticesStore } from '@veltrane/notices';
import { expect, it } from 'vitest';
import { registerEveryBlock } from '.';
import { pickBlock } from './samples';
import { type Deed, createWriter } from './writer';

registerEveryBlock();

const STEPS = 25;

const wordsIn = (html: string): string[] => html.match(/w\d+w/g) ?? [];
function without(words: readonly string[], html: string): string[] {
	const others = new Set(wordsIn(html));
	return words.filter((word) => !others.has(word));
}
/** Counts how often each word occurs in the visible text. */
const countShown = (html: string): Map<string, number> => {
	const counts = new Map<string, number>();
	for (const word of wordsIn(html.replace(/<!--[^]*?-->|<[^>]*>/g, ' '))) {
		counts.set(word, (counts.get(word) ?? 0) + 1);
	}
	return counts;
};
const countDamaged = (blocks: readonly Block[]) =>
	flattenBlocks(blocks).filter(({ isValid }) => !isValid).length;
/** Copies a block, so that `serialize` writes it from its attributes instead of repeating the stored markup. */
const copy = (block: Block): Block => ({ ...block, innerBlocks: block.innerBlocks.map(copy) });

/**
 * The allowed inner blocks of two containers whose types don't name them: their views pass them to the store.
 */
const ALLOWED: Readonly<Record<string, readonly string[]>> = {
	'zephra/tiled-gallery': ['core/image'],
	'zephra/layout-grid': ['zephra/layout-grid-column'],
};

function openSession(post: string) {
	const editor = openEditor();
	const { blocks, open, shown, tree } = editor;
	/**
	 * Passes the settings of each container to the store, as its view does when it is drawn. Only then does a
	 * container accept blocks.
	 */
	function draw(): void {
		for (const { attributes, clientId, isValid, name } of flattenBlocks(shown())) {
			const isDrawn = isValid && name !== 'core/missing' && writesInnerBlocks(name, attributes);
			if (!isDrawn || tree.getBlockListSettings(clientId)) continue;
			const inherited = tree.getTemplateLock(tree.getBlockRootClientId(clientId));
			blocks.updateBlockListSettings(clientId, {
				allowedBlocks: attributes.allowedBlocks ?? ALLOWED[name],
				templateLock: attributes.templateLock ?? inherited,
			});
		}
	}
	open('', post);
	draw();
	return { ...editor, draw, read: () => serialize(shown()) };
}

/** Whether an error notice told the user that some of the content isn't allowed there. Removes all notices. */
function wasRefused(): boolean {
	const notices = select(noticesStore).getNotices();
	for (const { id } of notices) dispatch(noticesStore).removeNotice(id);
	return notices.some(({ status }) => status === 'error');
}

/** Yields the changes to the post that the action doesn't announce: lost, duplicated or damaged content. */
function* findFaults(before: string, blocks: readonly Block[], deed: Deed): Generator<string> {
	const { added = '', removed = '', repeats } = deed;
	const after = serialize(blocks);
	const expected = wordsIn(before + (wasRefused() ? '' : added));
	const lost = without(expected, after + removed);
	if (lost.length > 0) yield `lost: ${lost.join(' ')}`;

	const known = wordsIn(before + added);
	const doubled = [...countShown(after)].filter(
		([word, count]) => count > known.filter((one) => one === word).length,
	);
	if (doubled.length > 0 && !repeats) yield `there twice: ${doubled.join(' ')}`;

	const opened = parse(after);
	if (countDamaged(opened) > countDamaged(blocks)) yield 'damaged once it is opened';
	const forgotten = without(wordsIn(after), serialize(opened.map(copy)));
	if (forgotten.length > 0) yield `lost once it is opened: ${forgotten.join(' ')}`;
}

it.each(chooseSeeds('1-20'))('loses nothing in the session of seed %i', (seed) => {
	const random = createRandom(seed);
	let count = 0;
	const word = () => `w${++count}w`;
	setClipboard(undefined);
	const post = Array.from({ length: 1 + random.below(5) }, () => pickBlock(random, word));
	const { actions, core, draw, read, registry, shown } = openSession(postOf(...post));
	const deeds = createWriter(registry, word).flatMap(([share, act]) =>
		Array.from({ length: share }, () => act),
	);
	const first = read();
	const notes: string[] = [];
	for (let step = 0; step < STEPS; step++) {
		const before = read();
		const deed = random.pick(deeds)(random);
		draw();
		if (!deed) continue;
		notes.push(deed.note);
		const faults = [...findFaults(before, shown(), deed)];
		expect(faults, `${notes.join('\n')}\n\nfrom\n${before}\n\nto\n${read()}`).toEqual([]);
	}

	const travel = (way: 'undo' | 'redo', isOffered: () => boolean) => {
		while (isOffered()) {
			const before = read();
			actions[way]();
			expect(read(), `changed by ${way} after\n${notes.join('\n')}`).not.toBe(before);
		}
	};
	const last = read();
	travel('undo', core.hasUndo);
	expect(read(), notes.join('\n')).toBe(first);
	travel('redo', core.hasRedo);
	expect(read(), notes.join('\n')).toBe(last);
});
