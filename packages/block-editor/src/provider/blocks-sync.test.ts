import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { type Block, createBlock, parse, serialize } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { beforeAll, expect, test, vi } from 'vitest';
import { createEditor, group, outline, paragraph } from '../store/testing';
import { BlocksSync, type HandOverOptions } from './blocks-sync';

beforeAll(() => {
	registerTestBlocks();
});

/** Creates an owner that stores every list that it receives and gives it back, as the record of a post does. */
function connect(editor: ReturnType<typeof createEditor>, value: Block[], clientId?: string) {
	const steps: string[] = [];
	const sync = new BlocksSync(editor.registry, clientId);
	const take = (kind: string) => (blocks: Block[], options: HandOverOptions) => {
		steps.push(`${kind} ${outline(blocks)}${options.undoIgnore ? ' (derived)' : ''}`);
		owner.value = blocks;
		owner.selection = options.selection;
		sync.receive({ ...owner });
	};
	const owner = {
		value,
		selection: undefined as HandOverOptions['selection'] | undefined,
		onChange: vi.fn(take('step')),
		onInput: vi.fn(take('input')),
		steps,
		give(next: Block[], selection?: HandOverOptions['selection']) {
			Object.assign(owner, { value: next, selection });
			sync.receive({ ...owner });
		},
	};
	sync.receive({ ...owner });
	return { owner, steps, stop: sync.follow() };
}

test('a change is handed over once and not read back', () => {
	const text = paragraph('a');
	const editor = createEditor([]);
	const { steps } = connect(editor, [text]);
	const { dispatch, select } = editor;
	dispatch.updateBlockAttributes(text.clientId, { content: 'ab' });
	const shown = select.getBlocks();
	dispatch.updateBlockAttributes(text.clientId, { content: 'abc' });
	dispatch.selectBlock(text.clientId);
	dispatch.__unstableMarkLastChangeAsPersistent();
	dispatch.insertBlock(paragraph('d'));
	expect(steps).toEqual(['step ab', 'input abc', 'step abc', 'step abc d']);
	expect(outline(shown)).toBe('ab');
});

test.each([1, 9, undefined])(
	'blocks that are put down where they stood make no step (%s)',
	(index) => {
		const texts = ['a', 'b', 'c'].map((content) => paragraph(content));
		const editor = createEditor([]);
		const { steps } = connect(editor, texts);
		const moved = texts.slice(1).map(({ clientId }) => clientId);
		editor.dispatch.moveBlocksToPosition(moved, '', '', index);
		expect(steps).toEqual([]);
	},
);

test('what the owner changes takes the place of everything, with its selection', () => {
	const [first, second] = [paragraph('a'), paragraph('b')];
	const editor = createEditor([]);
	const { owner, steps } = connect(editor, [first]);
	editor.dispatch.updateBlockAttributes(first.clientId, { content: 'changed' });
	const edge = { clientId: second.clientId, attributeKey: 'content', offset: 1 };
	owner.give([first, second], { selectionStart: edge, selectionEnd: edge });
	expect(outline(editor.select.getBlocks())).toBe('a b');
	expect(editor.select.getSelectionStart()).toEqual(edge);
	expect(steps).toEqual(['step changed']);
});

test.each([
	['before the caret', '12345ab cd', 10],
	['behind it', 'ab cd12345', 5],
	['in front of it, deleting', 'cd', 2],
	['all around it', 'x', 1],
])('a caret goes along when somebody else writes %s', (_where, content, offset) => {
	const text = paragraph('ab cd');
	const editor = createEditor([]);
	const { owner } = connect(editor, [text]);
	editor.dispatch.selectionChange(text.clientId, 'content', 5, 5);
	owner.give([{ ...text, attributes: { ...text.attributes, content } }]);
	expect(editor.select.getSelectionStart()).toMatchObject({ clientId: text.clientId, offset });
	expect(editor.select.getSelectionEnd().offset).toBe(offset);
});

/**
 * Returns a table with this text, in which "/" ends a row and "_" is an empty cell, and the path and the offset
 * of the caret, which is "|". The first row is the header.
 */
function readTable(text: string) {
	const rows = text.split(' / ').map((row) => row.split(' '));
	const rowIndex = rows.findIndex((row) => row.join('').includes('|'));
	const columnIndex = rows[rowIndex]?.findIndex((cell) => cell.includes('|')) ?? -1;
	const [head, ...body] = rows.map((row) => ({
		cells: row.map((cell) => ({ content: cell.replace(/[|_]/g, '') })),
	}));
	const place = rowIndex < 0 ? undefined : `body.${rowIndex - 1}.cells.${columnIndex}.content`;
	const offset = rows[rowIndex]?.[columnIndex]?.replace('_', '').indexOf('|');
	const table = { ...paragraph(''), clientId: 'table', attributes: { head: [head], body } };
	return { table, caret: { clientId: 'table', attributeKey: place, offset } };
}

test.each([
	['writes before it', 'Day Ebb / Mon c|d', 'Day Ebb / Mon ab-c|d'],
	['inserts a row above it', 'Day Ebb / Mon 0 / Tue 0|', 'Day Ebb / _ _ / Mon 0 / Tue 0|'],
	['inserts a row below it', 'Day Ebb / Mon |_ / _ _', 'Day Ebb / Mon |_ / _ _ / _ _'],
	['deletes a row above it', 'Day Ebb / Mon 0 / Tue |0 / Wed 0', 'Day Ebb / Tue |0 / Wed 0'],
	['deletes its row', 'Day Ebb / Mon 0 / Tue |0 / Wed 0', 'Day Ebb / Mon 0 / Wed 0'],
	['deletes one of several empty rows', 'Day Ebb / _ _ / _ |_', 'Day Ebb / _ |_'],
	['inserts a column before it', 'Day Ebb / 0 0|', 'Day _ Ebb / 0 _ 0|'],
	['deletes a column before it', 'Day Ebb Flood / 0 0 0|', 'Day Flood / 0 0|'],
	['deletes its column', 'Day Ebb Flood / 0 0| 0', 'Day Flood / 0 0'],
])('a caret stays with its cell of a table when somebody else %s', (_deed, was, now) => {
	const editor = createEditor([]);
	const { table, caret } = readTable(was);
	const { owner } = connect(editor, [table]);
	editor.dispatch.selectionChange('table', caret.attributeKey, caret.offset, caret.offset);
	const next = readTable(now);
	owner.give([next.table]);
	expect(editor.select.getSelectionStart()).toEqual(next.caret);
});

test('words that are selected in a cell of a table stay so when somebody else inserts a row above it', () => {
	const editor = createEditor([]);
	const { table, caret } = readTable('Day Fish / Mon |Cod');
	const { owner } = connect(editor, [table]);
	editor.dispatch.selectionChange('table', caret.attributeKey, 0, 3);
	const next = readTable('Day Fish / _ _ / Mon |Cod');
	owner.give([next.table]);
	expect(editor.select.getSelectionStart()).toEqual(next.caret);
	expect(editor.select.getSelectionEnd()).toEqual({ ...next.caret, offset: 3 });
});

test.each([
	['splits them', ['one two', ' three'], [0, 4, 7]],
	['splits their text before them', ['one ', 'two three'], [0, 4, 4]],
	['joins their text to another', [undefined, 'zero one two three'], [1, 18, 18]],
	['writes right before them', ['one or two three'], [0, 7, 16]],
	['writes among them', ['one two or three'], [0, 4, 16]],
])(
	'what others have written or moved is not selected with the words when somebody %s',
	(_what, contents, [index, start, end]) => {
		const texts = [paragraph('one two three'), paragraph('zero ')];
		const editor = createEditor([]);
		const { owner } = connect(editor, texts);
		editor.dispatch.selectionChange(texts[0]!.clientId, 'content', 4, 13);
		owner.give(
			texts.flatMap((text, place) =>
				contents[place] === undefined
					? []
					: [{ ...text, attributes: { content: contents[place] } }],
			),
		);
		const edge = { clientId: texts[index!]!.clientId, attributeKey: 'content' };
		expect(editor.select.getSelectionStart()).toEqual({ ...edge, offset: start });
		expect(editor.select.getSelectionEnd()).toEqual({ ...edge, offset: end });
	},
);

test('a caret goes along when somebody else splits its text, and joins it again', () => {
	const [first, text] = [paragraph('ab'), paragraph('cd ef')];
	const editor = createEditor([]);
	const { owner } = connect(editor, [first, text]);
	editor.dispatch.selectionChange(text.clientId, 'content', 4, 4);
	const write = (block: Block, content: string) => ({ ...block, attributes: { content } });
	const split = paragraph(' ef');
	owner.give([first, write(text, 'cd'), split]);
	expect(editor.select.getSelectionStart()).toMatchObject({ clientId: split.clientId, offset: 2 });
	owner.give([first, write(text, 'cd ef')]);
	owner.give([write(first, 'abcd ef')]);
	expect(editor.select.getSelectionStart()).toMatchObject({ clientId: first.clientId, offset: 6 });
});

test.each([
	['a paste into its middle that ends like it', ['a., then.', 'x', 'y cd ef.'], [2, 8]],
	['letters written there at the same time', ['a.', ' cd! ef.'], [1, 8]],
	['a paragraph that begins behind it', ['a. cd ef.', ''], [0, 9]],
	['a new line that takes its last letter, of which there are others', ['a. cd ef', '.'], [1, 1]],
	['the words taken out, and others elsewhere', ['a.', 'gh'], [0, 2]],
])(
	'a caret at the end of a text follows its words through %s',
	(_what, contents, [index, offset]) => {
		const text = paragraph('a. cd ef.');
		const editor = createEditor([]);
		const { owner } = connect(editor, [text]);
		editor.dispatch.selectionChange(text.clientId, 'content', 9, 9);
		const [kept, ...others] = contents;
		const blocks = [
			{ ...text, attributes: { content: kept } },
			...others.map((each) => paragraph(each)),
		];
		owner.give(blocks);
		expect(editor.select.getSelectionStart()).toMatchObject({
			clientId: blocks[index!]!.clientId,
			offset,
		});
	},
);

test('a caret stays in its text when that and one like it are changed at once', () => {
	const [text, other] = [paragraph('Buy milk and bread'), paragraph('Buy milk and bread')];
	const editor = createEditor([]);
	const { owner } = connect(editor, [text, other]);
	editor.dispatch.selectionChange(text.clientId, 'content', 18, 18);
	owner.give([
		{ ...text, attributes: { content: 'Buy rice and bread' } },
		{ ...other, attributes: { content: 'Buy milk and bread too' } },
	]);
	expect(editor.select.getSelectionStart()).toMatchObject({ clientId: text.clientId, offset: 18 });
});

test('undo brings back what was there, with the caret where it was then', () => {
	const text = paragraph('a');
	const editor = createEditor([]);
	const before = [group(text)];
	const { owner } = connect(editor, before);
	const { select, dispatch } = editor;
	const moveCaret = (offset: number) =>
		dispatch.selectionChange(text.clientId, 'content', offset, offset);
	moveCaret(1);
	// When a letter is typed, the text changes first, and then the caret moves.
	dispatch.updateBlockAttributes(text.clientId, { content: 'ab' });
	moveCaret(2);
	const between = owner.value;
	// The selection is cleared, as when the keyboard is hidden.
	dispatch.clearSelectedBlock();
	dispatch.insertBlock(paragraph('c'));
	owner.give(between, owner.selection);
	expect([outline(select.getBlocks()), select.getSelectionStart().offset]).toEqual([
		'group[ab]',
		2,
	]);
	owner.give(before);
	expect([outline(select.getBlocks()), select.getSelectionStart().offset]).toEqual(['group[a]', 1]);
});

test('undo selects the block that it brings back', () => {
	const [first, second] = [paragraph('a'), paragraph('b')];
	const editor = createEditor([]);
	const before = [first, second];
	const { owner } = connect(editor, before);
	const { select, dispatch } = editor;
	dispatch.selectionChange(second.clientId, 'content', 1, 1);
	dispatch.removeBlock(second.clientId);
	expect(select.getSelectedBlockClientId()).toBe(first.clientId);
	owner.give(before);
	expect(select.getSelectionStart()).toMatchObject({ clientId: second.clientId, offset: 1 });
});

test('blocks that were only received are no change, and stay when the next one comes', () => {
	const text = paragraph('a');
	const editor = createEditor([]);
	const { owner, steps } = connect(editor, [text]);
	editor.dispatch({ type: 'RECEIVE_BLOCKS', blocks: [paragraph('r')] });
	expect(steps).toEqual([]);
	owner.give(owner.value);
	editor.dispatch.updateBlockAttributes(text.clientId, { content: 'ab' });
	expect(steps).toEqual(['step ab r']);
});

test('what the editor fills in by itself is no change, goes along with the next one, and outlasts its undo on the screen alone', () => {
	const [text, box] = [paragraph('a'), group()];
	const editor = createEditor([]);
	const opened = [text, box];
	const { owner, steps } = connect(editor, opened);
	const { dispatch, select } = editor;
	const fill = (content: string) =>
		dispatch.syncDerivedUpdates(
			() => void dispatch.replaceInnerBlocks(box.clientId, [paragraph(content)]),
		);
	fill('f');
	owner.give(owner.value);
	expect([outline(select.getBlocks()), steps]).toEqual(['a group[f]', []]);
	dispatch.updateBlockAttributes(text.clientId, { content: 'ab' });
	expect(steps).toEqual(['step ab group[f]']);
	fill('g');
	expect(steps.at(-1)).toBe('input ab group[g] (derived)');
	owner.give(opened);
	expect(outline(select.getBlocks())).toBe('a group[f]');
	expect(owner.value).toBe(opened);
});

test('what it fills in after a redo is handed over at once', () => {
	const [first, box] = [[paragraph('a')], group()];
	const editor = createEditor([]);
	const { owner, steps } = connect(editor, first);
	const { dispatch } = editor;
	dispatch.insertBlock(box);
	const added = owner.value;
	owner.give(first);
	owner.give(added);
	dispatch.syncDerivedUpdates(
		() => void dispatch.replaceInnerBlocks(box.clientId, [paragraph('f')]),
	);
	expect(steps).toEqual(['step a group[]', 'input a group[f] (derived)']);
});

test('several things that the editor writes by itself at once are no step either', () => {
	const texts = [paragraph('a'), paragraph('b')];
	const editor = createEditor([]);
	const { steps } = connect(editor, texts);
	const { dispatch, registry } = editor;
	dispatch.insertBlock(paragraph('c'));
	registry.batch(() => {
		for (const { clientId } of texts) {
			dispatch.syncDerivedUpdates(
				() => void dispatch.updateBlockAttributes(clientId, { content: 'x' }),
			);
		}
	});
	expect(steps).toEqual(['step a b c', 'input x x c (derived)']);
});

test('a record that shows twice is edited in both places', () => {
	const boxes = [group(), group()];
	const editor = createEditor(boxes);
	const record = [paragraph('a')];
	const [first, second] = boxes.map(({ clientId }) => connect(editor, record, clientId));
	const inner = (index: number) => editor.select.getBlocks(boxes[index]!.clientId);
	expect(outline([...inner(0), ...inner(1)])).toBe('a a');
	editor.dispatch.updateBlockAttributes(inner(0)[0]!.clientId, { content: 'ab' });
	expect([first!.steps, second!.steps]).toEqual([['step ab'], []]);
	second!.owner.give(first!.owner.value);
	expect(outline([...inner(0), ...inner(1)])).toBe('ab ab');
	expect([first!.steps, second!.steps]).toEqual([['step ab'], []]);
	expect(outline(editor.select.getBlocks())).toBe('group[] group[]');
});

test('a container lets go of the copies that it showed before', async () => {
	setFlagsFromString('--expose-gc');
	const collectGarbage = runInNewContext('gc') as () => void;
	const box = group();
	const editor = createEditor([box]);
	const shown = () => editor.select.getBlocks(box.clientId);
	const record = parse('<!-- vt:paragraph --><p>a</p><!-- /vt:paragraph -->');
	const { owner } = connect(editor, record, box.clientId);
	const copy = new WeakRef(shown()[0]!);
	const isHeld = () => {
		collectGarbage();
		return copy.deref() !== undefined;
	};
	owner.give([...record, paragraph('b')]);
	// The script engine may keep a reference for a moment.
	await expect.poll(isHeld).toBe(false);
	expect(outline(shown())).toBe('a b');
});

test('what nobody touches in a container is written as its owner read it', () => {
	const text = '<!-- vt:paragraph --><p >a</p><!-- /vt:paragraph -->';
	const read = `<!-- vt:group --><div class="vt-block-group" >${text}</div><!-- /vt:group -->`;
	const box = group();
	const editor = createEditor([box]);
	const { select, dispatch } = editor;
	const { owner } = connect(editor, parse(read + text), box.clientId);
	dispatch.updateBlockAttributes(select.getBlockOrder(box.clientId)[1]!, { content: 'b' });
	expect(serialize(owner.value)).toBe(`${read}\n\n${serialize(paragraph('b'))}`);
});

test('whoever writes in a container goes on at the same words when its owner changes them, or has the container', () => {
	const box = group();
	const editor = createEditor([box]);
	const { select, dispatch } = editor;
	const { owner } = connect(editor, [paragraph('ab cd')], box.clientId);
	dispatch.selectionChange(select.getBlockOrder(box.clientId)[0]!, 'content', 5, 5);
	owner.give([paragraph('x'), paragraph('<b>ab</b>, cd')]);
	const clientId = select.getBlockOrder(box.clientId)[1];
	expect(select.getSelectionStart()).toEqual({ clientId, attributeKey: 'content', offset: 6 });
	owner.give([paragraph('')]);
	expect(select.getSelectedBlockClientId()).toBe(box.clientId);
});

test.each([
	['another one changes', ['Shop', 'Open', 'Open'], ['Our shop', 'Open', 'Open'], 2],
	['a word is taken back', ['We expect you', 'Open late'], ['We expect you', 'Open'], 1],
	['all is taken back', ['We expect you', 'x'], ['We expect you', ''], 1],
])('a caret stays in its text of a container when %s', (_what, before, after, index) => {
	const box = group();
	const { registry, select, dispatch } = createEditor([box]);
	const sync = new BlocksSync(registry, box.clientId);
	const value = before.map((content) => paragraph(content));
	const onChange = () => {};
	sync.receive({ value, onChange });
	sync.follow();
	const end = before[index]!.length;
	dispatch.selectionChange(select.getBlockOrder(box.clientId)[index]!, 'content', end, end);
	const next = value.map((block, at) => ({ ...block, attributes: { content: after[at] } }));
	sync.receive({ value: next, onChange });
	const { clientId } = select.getSelectionStart();
	expect(select.getBlockOrder(box.clientId).indexOf(clientId!)).toBe(index);
});

test('a container keeps its owner’s blocks when the post around it is replaced, and gives none away with itself', () => {
	const box = group();
	const editor = createEditor([box]);
	const { owner, steps } = connect(editor, [paragraph('a')], box.clientId);
	editor.dispatch.resetBlocks([createBlock('core/image'), box]);
	expect(outline(editor.select.getBlocks(box.clientId))).toBe('a');
	editor.registry.batch(() => {
		editor.dispatch.removeBlock(box.clientId);
		editor.dispatch.insertBlock(box);
	});
	expect(outline(editor.select.getBlocks(box.clientId))).toBe('a');
	editor.dispatch.removeBlock(box.clientId);
	expect(owner.value).toHaveLength(1);
	expect(steps).toEqual([]);
});
