import { store } from '@veltrane/block-editor/store';
import { type Block, cloneBlock, createBlock, parse, serialize } from '@veltrane/blocks';
import { createRandom } from '@veltrane/blocks/testing';
import { type Registry, createRegistry, defaultRegistry } from '@veltrane/data';
import { expect, test } from 'vitest';
import { registerBlockModels } from '../models';
import { convertToListItems } from './convert-to-list-items';
import { indentListItem, leaveLevel, mergeListItem, outdentListItem } from './operations';

registerBlockModels();

/** Creates a list from a text: in "a (b c) d", the items b and c are below a. "_" stands for an empty item. */
function createList(lines: string, attributes = {}): Block {
	const open: Block[] = [createBlock('core/list', attributes)];
	for (const line of lines.match(/[()]|[^()\s]+/g) ?? []) {
		const items = open.at(-1)!.innerBlocks;
		if (line === '(') {
			open.push(createBlock('core/list'));
			items.at(-1)!.innerBlocks.push(open.at(-1)!);
		} else if (line === ')') {
			open.pop();
		} else {
			items.push(createBlock('core/list-item', { content: line === '_' ? '' : line }));
		}
	}
	return open[0]!;
}

const write = (blocks: readonly Block[]): string =>
	blocks
		.map(({ name, attributes, innerBlocks }) => {
			const inner = write(innerBlocks);
			if (name === 'core/list') return innerBlocks.length > 0 ? `(${inner})` : '()';
			const text = String(attributes.content) || '_';
			return `${name === 'core/paragraph' ? '¶' : ''}${text}${inner && ` ${inner}`}`;
		})
		.join(' ');

const findText = (blocks: readonly Block[], text: string): Block | undefined => {
	for (const block of blocks) {
		const found =
			String(block.attributes.content) === text ? block : findText(block.innerBlocks, text);
		if (found) return found;
	}
	return undefined;
};

/** Opens an editor with these blocks, and puts the caret into the item with this text. */
function open(blocks: Block[], text: string, offset = 0) {
	const registry = createRegistry([store], defaultRegistry);
	const select = registry.select(store);
	const { resetBlocks, selectionChange, updateBlockListSettings } = registry.dispatch(store);
	resetBlocks(blocks);
	for (const clientId of select.getClientIdsWithDescendants())
		updateBlockListSettings(clientId, {});
	const { clientId } = findText(blocks, text === '_' ? '' : text)!;
	selectionChange(clientId, 'content', offset, offset);
	const caret = () => {
		const { offset: at, clientId: holder } = select.getSelectionStart();
		const content = String(select.getBlock(holder)?.attributes.content ?? 'nothing') || '_';
		return at === undefined ? content : `${content.slice(0, at)}|${content.slice(at)}`;
	};
	return { registry, clientId, caret, read: () => write(select.getBlocks()) };
}

test.each([
	// Outdent
	['outdent', 'a (b c d) e', 'c', '(a (b) c (d) e)', '|c'],
	['outdent', 'a (b c (x) d)', 'c', '(a (b) c (x d))', '|c'],
	['outdent', 'a (b)', 'b', '(a b)', '|b'],
	['outdent', 'a (b) (c)', 'b', '(a b (c))', '|b'],
	['outdent', 'a b', 'b', '(a b)', '|b'],
	// Indent
	['indent', 'a b (c) d', 'b', '(a (b (c)) d)', '|b'],
	['indent', 'a (b) c', 'c', '(a (b c))', '|c'],
	['indent', 'a b', 'a', '(a b)', '|a'],
	// Enter in an empty item
	['leave', 'a (b _ c) d', '_', '(a (b) _ (c) d)', '|_'],
	['leave', 'a _ (b) c', '_', '(a) ¶_ (b c)', '_'],
	['leave', 'a _', '_', '(a) ¶_', '_'],
	['leave', '_ (a) b', '_', '¶_ (a b)', '_'],
	['leave', '_', '_', '¶_', '_'],
	// Backspace at the start
	['backspace', 'a (b (c)) d (e) f', 'd', '(a (b (cd e)) f)', 'c|d'],
	['backspace', 'a b (c) d', 'b', '(ab c d)', 'a|b'],
	['backspace', 'a (b c)', 'c', '(a (b) c)', '|c'],
	['backspace', 'a b', 'a', '(a b) merged back', '|a'],
	// Delete at the end
	['delete', 'a (b c) d', 'a', '(a b (c) d)', 'a|'],
	['delete', 'a (b) c (d) e', 'b', '(a (bc d) e)', 'b|c'],
	['delete', 'a (b c)', 'b', '(a (b) c)', 'b|'],
	['delete', 'a (b) (c) d', 'b', '(a (b) c d)', 'b|'],
	['delete', 'a () (b) c', 'a', '(a () b c)', 'a|'],
	['delete', 'a', 'a', '(a) merged on', 'a|'],
])('%s: %s at %s', (operation, lines, at, expected, expectedCaret) => {
	const { registry, clientId, caret, read } = open(
		[createList(lines)],
		at,
		operation === 'delete' ? 1 : 0,
	);
	let asked = '';
	const mergeList = (isForward: boolean) =>
		void (asked = isForward ? ' merged on' : ' merged back');
	const operations: Record<string, () => unknown> = {
		outdent: () => outdentListItem(registry, [clientId]),
		indent: () => indentListItem(registry, clientId),
		leave: () => leaveLevel(registry, clientId),
		backspace: () => mergeListItem(registry, clientId, false, mergeList),
		delete: () => mergeListItem(registry, clientId, true, mergeList),
	};
	operations[operation]!();
	expect([read() + asked, caret()]).toEqual([expected, expectedCaret]);
});

test('a line stays where it is while a list below it is locked', () => {
	const { registry, clientId, read } = open([createList('a b (c)')], 'b');
	const [below] = registry.select(store).getBlockOrder(clientId);
	registry.dispatch(store).updateBlockListSettings(below!, { templateLock: 'all' });
	mergeListItem(registry, clientId, false);
	expect(read()).toBe('(a b (c))');
});

test('a list that nobody may remove outlasts its only line', () => {
	const list = createList('_', { lock: { remove: true } });
	const { registry, clientId, read } = open([list], '_');
	leaveLevel(registry, clientId);
	expect(read()).toBe('() ¶_');
});

type Operation = (registry: Registry, clientId: string) => unknown;
test.each<[deed: string, lines: string, at: string, count: number, operation: Operation]>([
	['is joined', 'a1 i1 (b1) c1', 'i1', 3, (...place) => mergeListItem(...place, false)],
	['takes in the next one', 'a1 i1 b1', 'i1', 2, (...place) => mergeListItem(...place, true)],
	['gets a line below it', 'a1 i1 b1', 'b1', 3, indentListItem],
	[
		'gets the lines after it',
		'a1 (i1 b1)',
		'i1',
		3,
		(registry, id) => outdentListItem(registry, [id]),
	],
	['ends the list', 'a1 _ (b1) c1', '_', 3, leaveLevel],
])('a quote and a picture in an item stay when that %s', (_, lines, at, count, operation) => {
	const list = createList(lines);
	const item = findText([list], lines.includes('_') ? '' : 'i1')!;
	const picture = createBlock('core/image', { url: 'a.jpg' });
	item.innerBlocks.push(createBlock('core/quote', {}, [picture]), cloneBlock(picture));
	const { registry, clientId } = open([list], at);
	operation(registry, clientId);
	const written = serialize(registry.select(store).getBlocks());
	expect(written.match(/\w1/g)).toEqual(lines.match(/\w1/g));
	expect(written.match(/<blockquote|<img/g)).toEqual(['<blockquote', '<img', '<img']);
	expect(written.match(/<li>/g)).toHaveLength(count);
});

const line = (text: string, below = '') =>
	`<!-- vt:list-item --><li>${text}${below}</li><!-- /vt:list-item -->`;
const list = (...lines: string[]) =>
	`<!-- vt:list --><ul class="vt-block-list">${lines.join('')}</ul><!-- /vt:list -->`;
const damage = (html: string) => html.replace(/(?=<!-- \/vt:\S+ -->$)/, '<p>Torn</p>');

test.each([
	[
		'a damaged line',
		list(line('a1'), damage(line('b1', list(line('c1')))), line('d1', list(line('e1')))),
	],
	[
		'a damaged line further down',
		list(
			line('a1', list(line('b1'), damage(line('c1')), line('d1')) + list(line('e1'))),
			line('f1'),
		),
	],
	['a damaged list', list(line('a1', damage(list(line('b1')))), line('c1', list(line('d1'))))],
	['no list around it', line('a1', list(line('b1'))) + line('c1', list(line('d1'))) + line('e1')],
])('whatever is done to a line, all others stay: %s', (_, post) => {
	const operations: Operation[] = [
		indentListItem,
		(registry, clientId) => outdentListItem(registry, [clientId]),
		(...place) => mergeListItem(...place, false),
		(...place) => mergeListItem(...place, true),
		(registry, clientId) => {
			registry.dispatch(store).updateBlockAttributes(clientId, { content: '' });
			leaveLevel(registry, clientId);
		},
	];
	const texts = post.match(/\w1/g)!;
	for (const text of texts) {
		for (const operation of operations) {
			const blocks = parse(post);
			const { registry, clientId } = open(blocks, text);
			const select = registry.select(store);
			// A damaged item is shown as a card that contains no text field, so these operations can't happen
			// in it.
			if (![clientId, ...select.getBlockParents(clientId)].every(select.isBlockValid)) continue;
			operation(registry, clientId);
			const kept = texts.filter((each) => operation !== operations.at(-1) || each !== text);
			const written = serialize(select.getBlocks());
			expect(written.match(/\w1/g)?.toSorted(), text).toEqual(kept);
			expect(written.match(/Torn/g)).toEqual(post.match(/Torn/g));
		}
	}
});

test('whatever moves between the levels, the lines stay in their order', () => {
	const random = createRandom(7);
	const texts = Array.from({ length: 12 }, (_, index) => `t${index}`);
	const { registry, read } = open([createList(texts.join(' '))], 't0');
	const select = registry.select(store);
	const { selectBlock, updateBlockListSettings } = registry.dispatch(store);
	const levels = new Set<string>();
	for (let step = 0; step < 400; step++) {
		const lines = select.getBlocksByName('core/list-item');
		const line = random.pick(lines);
		selectBlock(line);
		if (random.chance(0.5)) indentListItem(registry, line);
		else outdentListItem(registry, [line]);
		for (const list of select.getBlocksByName('core/list')) updateBlockListSettings(list, {});
		expect(read().match(/t\d+/g)).toEqual(texts);
		levels.add(read());
	}
	expect(levels.size).toBeGreaterThan(50);
});

test('blocks of any kind become items', () => {
	const blocks = [
		createBlock('core/paragraph', { content: 'a<br>b' }),
		createList('c (d)'),
		createBlock('core/heading', { content: 'e' }),
		createBlock('core/separator'),
		createBlock('core/list-item', { content: 'f' }),
	];
	expect(write(convertToListItems(blocks))).toBe('a b c (d) e f');
});
