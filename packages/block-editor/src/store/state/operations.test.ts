/*
 * Runs random operations on a real store and on a plain tree of nodes, and compares the two after
 * every step. Each entry of `operations` dispatches an action and then makes the change by hand
 * that the store is expected to have made, including none where a lock or an edge forbids it.
 * `Play` holds both sides, picks the blocks to work on and copies nodes from the store where it
 * creates ids itself. The random source is made from a seed, which a failure reports along with
 * the step.
 */
import { type Block, createBlock } from '@veltrane/blocks';
import { type Random, createRandom, registerTestBlocks } from '@veltrane/blocks/testing';
import { createRegistry } from '@veltrane/data';
import { beforeAll, expect, test } from 'vitest';
import { store } from '..';

/**
 * A block of the plain model that the store is compared with. The model has no maps and no remembered
 * indexes: it searches for everything.
 */
interface Node {
	id: string;
	text: string;
	lock?: { move?: boolean; remove?: boolean };
	/** Undefined for blocks that aren't containers. */
	children?: Node[];
}

const PARAGRAPH = 'core/paragraph';
const GROUP = 'core/group';

beforeAll(() => {
	registerTestBlocks();
});

/**
 * Converts a block of the store to a node. A missing lock becomes undefined, which `toEqual`
 * treats like an absent property. Blocks other than groups get no children, which marks them as
 * leaves throughout the model.
 */
const read = ({ clientId, name, attributes, innerBlocks }: Block): Node => ({
	id: clientId,
	text: String(attributes.content ?? ''),
	lock: attributes.lock,
	children: name === GROUP ? innerBlocks.map(read) : undefined,
});

/**
 * Lists a node's blocks from top to bottom, a parent before its children. `check` relies on this
 * order when it compares ids with the store.
 */
const descendants = (node: Node): Node[] =>
	(node.children ?? []).flatMap((child) => [child, ...descendants(child)]);

class Play {
	/**
	 * Field initializers run from top to bottom, so the registry must come before the two fields
	 * that use it.
	 */
	readonly registry = createRegistry([store]);
	readonly select = this.registry.select(store);
	readonly dispatch = this.registry.dispatch(store);
	readonly root: Node = { id: '', text: '', children: [] };

	constructor(readonly random: Random) {}

	/** Returns the root and every container of the post. */
	containers(): Node[] {
		return [this.root, ...descendants(this.root)].filter(({ children }) => children);
	}

	parentOf(node: Node): Node {
		return this.containers().find(({ children }) => children!.includes(node))!;
	}

	/** Returns random adjacent siblings of a random container, or undefined if the post is empty. */
	run(longest = 3): { container: Node; first: number; nodes: Node[] } | undefined {
		// Containers without children are left out, as a run needs at least one node.
		const container = this.random.pick(this.containers().filter((c) => c.children!.length > 0));
		if (!container) return undefined;
		const first = this.random.below(container.children!.length);
		const length = 1 + this.random.below(longest);
		// `slice` stops at the end of the list, so the run can be shorter than drawn: with 4
		// children, first 3 and length 3 give one node.
		return { container, first, nodes: container.children!.slice(first, first + length) };
	}

	create(): Block[] {
		// Makes 1 to 3 blocks. New groups hold paragraphs at most, so deeper nesting comes from
		// inserting or moving groups into others.
		return Array.from({ length: 1 + this.random.below(3) }, () => {
			const paragraph = () => {
				// Empty paragraphs are made often, since merging and splitting treat them
				// differently.
				const content = this.random.chance(0.3) ? '' : `t${this.random.below(1000)}`;
				return createBlock(PARAGRAPH, { content });
			};
			const inner = Array.from({ length: this.random.below(3) }, paragraph);
			return this.random.chance(0.3) ? createBlock(GROUP, {}, inner) : paragraph();
		});
	}

	/** Copies blocks that the store created itself into the model, as only the store knows their ids. */
	adopt(clientIds: readonly string[]): Node[] {
		return clientIds.map((id) => read(this.select.getBlock(id)!));
	}

	ensureDefaultBlock(): void {
		// After the last block is removed, the store holds a default block. The model can't guess
		// its id and takes the block over from there.
		if (this.root.children!.length === 0) {
			this.root.children = this.adopt(this.select.getBlockOrder());
		}
	}
}

const ids = (nodes: readonly Node[]) => nodes.map(({ id }) => id);
const isRemovable = ({ lock }: Node) => !lock?.remove;

const operations: Record<string, (play: Play) => void> = {
	insert(play) {
		const container = play.random.pick(play.containers());
		// One more than the number of children, so that appending is drawn as well.
		const index = play.random.below(container.children!.length + 1);
		const blocks = play.create();
		play.dispatch.insertBlocks(blocks, index, container.id);
		container.children!.splice(index, 0, ...blocks.map(read));
	},

	replace(play) {
		const run = play.run();
		if (!run) return;
		const blocks = play.create();
		// Puts the selection into a block that is about to go, so that `check` can tell whether
		// the store moves it to one that exists.
		play.dispatch.selectBlock(run.nodes[0]!.id);
		play.dispatch.replaceBlocks(ids(run.nodes), blocks);
		run.container.children!.splice(run.first, run.nodes.length, ...blocks.map(read));
	},

	move(play) {
		const run = play.run();
		if (!run) return;
		const { container, first, nodes } = run;
		const target = play.random.pick(play.containers());
		// The index counts places without the moved nodes. With 2 of 5 children moving inside
		// their own container, it lies between 0 and 3.
		const length = target.children!.length - (target === container ? nodes.length : 0);
		const index = play.random.below(length + 1);
		play.dispatch.moveBlocksToPosition(ids(nodes), container.id, target.id, index);
		// A group can't move into itself or into one of its own descendants.
		const isInside = nodes.some((node) => [node, ...descendants(node)].includes(target));
		// One locked node holds back the whole run. Within the same container just the lock on
		// moving matters, while leaving the container also counts as a removal.
		const isAllowed =
			nodes.every(({ lock }) => !lock?.move) &&
			(target === container || (nodes.every(isRemovable) && !isInside));
		if (isAllowed) {
			// The nodes are taken out first, as the index refers to the list without them.
			container.children!.splice(first, nodes.length);
			target.children!.splice(index, 0, ...nodes);
		}
	},

	moveByOne(play) {
		const run = play.run();
		if (!run) return;
		const { container, first, nodes } = run;
		const step = play.random.pick([1, -1]);
		const move = step === 1 ? play.dispatch.moveBlocksDown : play.dispatch.moveBlocksUp;
		move(ids(nodes), container.id);
		// The run must still fit after the step. Two nodes from index 2 of 4 can't go down, as 2 +
		// 1 + 2 is more than 4.
		const isPossible =
			first + step >= 0 && first + step + nodes.length <= container.children!.length;
		if (isPossible && nodes.every(({ lock }) => !lock?.move)) {
			container.children!.splice(first, nodes.length);
			container.children!.splice(first + step, 0, ...nodes);
		}
	},

	remove(play) {
		const all = descendants(play.root);
		// Picks two blocks on average, from anywhere in the tree, so a group and one of its inner
		// blocks can be removed in the same call.
		const nodes = all.filter(() => play.random.chance(2 / all.length));
		if (nodes.length === 0) return;
		play.dispatch.selectBlock(nodes[0]!.id);
		play.dispatch.removeBlocks(ids(nodes));
		// A single block that is locked against removal keeps all of them in place.
		if (nodes.every(isRemovable)) {
			for (const container of play.containers()) {
				container.children = container.children!.filter((node) => !nodes.includes(node));
			}
			play.ensureDefaultBlock();
		}
	},

	duplicate(play) {
		const run = play.run();
		if (!run) return;
		const copies = play.dispatch.duplicateBlocks(ids(run.nodes))!;
		const nodes = play.adopt(copies);
		// The copies have new ids, so the ids are blanked at all levels before the comparison.
		// Text and locks must be the same.
		const withoutIds = (node: Node): unknown => ({
			...node,
			id: '',
			children: node.children?.map(withoutIds),
		});
		expect(nodes.map(withoutIds)).toEqual(run.nodes.map(withoutIds));
		run.container.children!.splice(run.first + run.nodes.length, 0, ...nodes);
	},

	merge(play) {
		const run = play.run(1);
		const next = run?.container.children![run.first + 1];
		const [node] = run?.nodes ?? [];
		// Merging is tested with two neighbouring paragraphs. The last child has no next one, and
		// groups are skipped.
		if (!run || !node || !next || node.children || next.children) return;
		play.dispatch.selectionChange(next.id, 'content', 0, 0);
		play.dispatch.mergeBlocks(node.id, next.id);
		// The first of the two blocks goes and the second keeps its id, whichever way their
		// contents are joined.
		run.container.children!.splice(run.first, 1);
		// An empty paragraph without a lock is simply removed, so the next block stays as it was.
		if (node.text === '' && !node.lock) return;
		// The caret ends up where the texts meet: "t1" and "t23" become "t1t23" with the caret at
		// 2.
		const offset = node.text.length;
		expect(play.select.getSelectionStart()).toEqual({
			clientId: next.id,
			attributeKey: 'content',
			offset,
		});
		Object.assign(next, node, { id: next.id, text: node.text + next.text });
	},

	split(play) {
		const run = play.run(1);
		const [node] = run?.nodes ?? [];
		if (!run || !node || node.children) return;
		const { text } = node;
		const offset = play.random.below(text.length + 1);
		play.dispatch.selectionChange(node.id, 'content', offset, offset);
		play.dispatch.__unstableSplitSelection();
		const order = play.select.getBlockOrder(run.container.id);
		// Splitting before the first character puts an empty paragraph above, and the block keeps
		// its id along with its text. An empty paragraph takes the other path and gets the new one
		// below.
		if (offset === 0 && text) {
			run.container.children!.splice(run.first, 0, { id: order[run.first]!, text: '' });
			return;
		}
		// Elsewhere the block keeps the text before the caret and a new one below gets the rest:
		// "t12" at offset 1 gives "t" and "12". The lock is copied just if some text moves along,
		// not when splitting at the very end.
		node.text = text.slice(0, offset);
		run.container.children!.splice(run.first + 1, 0, {
			id: order[run.first + 1]!,
			text: text.slice(offset),
			lock: offset < text.length ? node.lock : undefined,
		});
	},

	write(play) {
		const node = play.run(1)?.nodes[0];
		if (!node || node.children) return;
		node.text = `w${play.random.below(1000)}`;
		play.dispatch.updateBlockAttributes(node.id, { content: node.text });
	},

	lock(play) {
		const node = play.run(1)?.nodes[0];
		if (!node) return;
		// Undefined is listed twice, so that half of the draws unlock a block. Otherwise locks
		// would pile up and hold back most moves and removals.
		const choices = [undefined, undefined, { move: true }, { remove: true }];
		node.lock = play.random.pick(choices);
		play.dispatch.updateBlockAttributes(node.id, { lock: node.lock });
	},
};

function check({ root, select }: Play): void {
	expect(select.getBlocks().map(read)).toEqual(root.children);
	const all = descendants(root);
	expect(select.getClientIdsWithDescendants()).toEqual(ids(all));
	// A repeated id could go unnoticed above if both sides had it.
	expect(new Set(ids(all)).size).toBe(all.length);
	for (const container of [root, ...all]) {
		// Parent and index are asked for block by block, as the store could return the right tree
		// and still answer these lookups wrongly.
		container.children?.forEach(({ id }, index) => {
			expect([select.getBlockRootClientId(id), select.getBlockIndex(id)]).toEqual([
				container.id,
				index,
			]);
		});
	}
	// Either edge of the selection may be unset, but it must not point to a block that has left
	// the post.
	for (const edge of [select.getSelectionStart(), select.getSelectionEnd()]) {
		expect(edge.clientId === undefined || ids(all).includes(edge.clientId)).toBe(true);
	}
}

test.each([1, 2, 3, 4, 5, 6])('random operations leave what a plain model has, seed %i', (seed) => {
	const random = createRandom(seed);
	const play = new Play(random);
	for (let step = 0; step < 500; step++) {
		const name = random.pick(Object.keys(operations));
		// Containers accept blocks only once their views have stored which blocks they accept.
		const settings = Object.fromEntries(play.containers().map(({ id }) => [id, {}]));
		// Repeated before each step, because the previous one may have created new groups.
		play.dispatch.updateBlockListSettings(settings);
		try {
			operations[name]!(play);
			check(play);
		} catch (error) {
			// Wraps the error to name the seed, the step and the operation needed to replay the
			// failure. The original error is kept as the cause.
			throw new Error(`seed ${seed}, step ${step}: ${name}`, { cause: error });
		}
	}
	// Ensures that the run didn't end with an empty post on both sides, which would compare as
	// equal.
	expect(descendants(play.root).length).toBeGreaterThan(0);
});
