import { type Block, createBlock, registerBlockType } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { beforeAll, describe, expect, test } from 'vitest';
import { createEditor, group, outline, paragraph } from '../testing';

beforeAll(() => {
	registerTestBlocks();
	registerBlockType('test/quote', {
		title: 'Quote',
		category: 'text',
		attributes: { style: { type: 'string' } },
		supports: { __experimentalOnMerge: true },
		save: () => null,
		transforms: {
			from: [
				{
					type: 'block',
					blocks: ['core/paragraph'],
					transform: (attributes) =>
						createBlock('test/quote', {}, [createBlock('core/paragraph', attributes)]),
				},
			],
			to: [
				{
					type: 'block',
					blocks: ['core/paragraph'],
					transform: (_attributes, innerBlocks) => innerBlocks,
				},
			],
		},
	});
	registerBlockType('test/nowhere', {
		title: 'Nowhere',
		category: 'text',
		parent: ['core/list-item'],
		save: () => null,
	});
	registerBlockType('test/box', {
		title: 'Box',
		category: 'text',
		attributes: { content: { type: 'string' } },
		save: () => null,
		merge: (first, second) => ({ content: first.content + second.content }),
		transforms: {
			to: [
				{
					type: 'block',
					blocks: ['core/paragraph'],
					transform: ({ content }) => [
						createBlock('core/image'),
						createBlock('core/paragraph', { content }),
					],
				},
			],
		},
	});
});

/** Creates an editor with one paragraph for each text. "|" marks the ends of the selection. */
function select(...texts: string[]) {
	const blocks = texts.map((text) => paragraph(text.replaceAll('|', '')));
	const editor = createEditor(blocks);
	const edges = texts.flatMap((text, index) =>
		[...text.matchAll(/\|/g)].map((match, nth) => ({
			clientId: blocks[index]!.clientId,
			attributeKey: 'content',
			offset: match.index - nth,
		})),
	);
	editor.dispatch.selectionChange({ start: edges[0], end: edges.at(-1) });
	return { ...editor, blocks };
}

/** Returns the texts of the post, with "|" at the caret. */
function read({ select: selectors }: ReturnType<typeof createEditor>): string {
	const { clientId, offset = 0 } = selectors.getSelectionStart();
	const texts = selectors.getBlocks().map((block) => {
		const text = outline([block]);
		return block.clientId === clientId ? `${text.slice(0, offset)}|${text.slice(offset)}` : text;
	});
	return texts.join(' ');
}

describe('joining two blocks', () => {
	test.each([
		['Backspace at the start of the second', ['ab', '|cd'], 'ab|cd'],
		['Delete at the end of the first', ['ab|', 'cd'], 'ab|cd'],
		['an empty first block goes', ['', '|cd'], '|cd'],
		['an empty second block goes', ['ab', '|'], 'ab|'],
		['an empty first block hands on the caret', ['|', 'cd'], '|cd'],
	])('%s', (_name, texts, expected) => {
		const editor = select(...texts);
		const [first, second] = editor.blocks;
		editor.dispatch.mergeBlocks(first!.clientId, second!.clientId);
		expect(read(editor)).toBe(expected);
	});

	test('blocks of kinds that nothing turns into each other stay', () => {
		const [text, picture] = [paragraph('ab'), createBlock('core/image')];
		const { select: selectors, dispatch } = createEditor([text, picture]);
		dispatch.mergeBlocks(text.clientId, picture.clientId);
		expect(selectors.getBlocks()).toEqual([text, picture]);
	});

	test('what stands inside the second goes along', () => {
		const [first, second] = ['a', 'b'].map((content) =>
			createBlock('test/box', { content }, [paragraph(`in ${content}`)]),
		);
		const editor = createEditor([first!, second!]);
		editor.dispatch.selectionChange(second!.clientId, 'content', 0, 0);
		editor.dispatch.mergeBlocks(first!.clientId, second!.clientId);
		expect(outline(editor.select.getBlocks())).toBe('test/boxab[in a in b]');
	});

	test('a text takes in the first line of a quote, and the others follow', () => {
		const [text, quote] = [
			paragraph('a'),
			createBlock(
				'test/quote',
				{},
				[...'bcd'].map((one) => paragraph(one)),
			),
		];
		const editor = createEditor([text, quote]);
		editor.dispatch.selectionChange(text.clientId, 'content', 1, 1);
		editor.dispatch.mergeBlocks(text.clientId, quote.clientId);
		expect(read(editor)).toBe('a|b c d');
	});

	test('a block that turns into something before its text stays', () => {
		const [text, box] = [paragraph('ab'), createBlock('test/box', { content: 'cd' })];
		const editor = createEditor([text, box]);
		editor.dispatch.selectionChange(text.clientId, 'content', 2, 2);
		editor.dispatch.mergeBlocks(text.clientId, box.clientId);
		expect(editor.select.getBlocks()).toEqual([text, box]);
	});

	test('a container takes in the text after it, and the like container that then follows', () => {
		const quotes = [paragraph('a'), paragraph('c')].map((inner) =>
			createBlock('test/quote', {}, [inner]),
		);
		const text = paragraph('b');
		const editor = createEditor([quotes[0]!, text, quotes[1]!]);
		editor.dispatch.mergeBlocks(quotes[0]!.clientId, text.clientId);
		expect(outline(editor.select.getBlocks())).toBe('test/quote[a b c]');
		expect(editor.select.getSelectedBlock()?.attributes.content.toString()).toBe('b');
	});

	test('a container takes in the text after it, and the caret at its end stays', () => {
		const [inner, text] = [paragraph('a'), paragraph('b')];
		const quote = createBlock('test/quote', {}, [inner]);
		const editor = createEditor([quote, text]);
		editor.dispatch.selectionChange(inner.clientId, 'content', 1, 1);
		editor.dispatch.mergeBlocks(quote.clientId, text.clientId);
		expect(outline(editor.select.getBlocks())).toBe('test/quote[a b]');
		expect(editor.select.getSelectionStart()).toMatchObject({
			clientId: inner.clientId,
			offset: 1,
		});
	});

	test('the caret stays before a block that is damaged, as the next Delete would remove all of it', () => {
		const [inner, damaged] = [paragraph('a'), { ...paragraph('b'), isValid: false }];
		for (const first of [inner, createBlock('test/quote', {}, [inner])]) {
			const editor = createEditor([first, damaged]);
			editor.dispatch.selectionChange(inner.clientId, 'content', 1, 1);
			editor.dispatch.mergeBlocks(first.clientId, damaged.clientId);
			expect(editor.select.getSelectionStart()).toMatchObject({
				clientId: inner.clientId,
				offset: 1,
			});
		}
	});

	test('a container goes only when all that it held could leave it', () => {
		const quotes = ['a', 'b'].map((text) => createBlock('test/quote', {}, [paragraph(text)]));
		const editor = createEditor(quotes);
		const [first, second] = quotes.map(({ clientId }) => clientId);
		editor.dispatch.updateBlockListSettings(second!, { templateLock: 'all' });
		editor.dispatch.joinContainers(first!, second!);
		expect(outline(editor.select.getBlocks())).toBe('test/quote[a] test/quote[b]');
	});

	test('nothing is lost when the container refuses the text', () => {
		const quote = createBlock('test/quote', {}, [paragraph('a')]);
		const text = paragraph('b');
		const editor = createEditor([quote, text]);
		editor.dispatch.updateBlockListSettings(quote.clientId, { templateLock: 'all' });
		editor.dispatch.mergeBlocks(quote.clientId, text.clientId);
		expect(outline(editor.select.getBlocks())).toBe('test/quote[a] b');
		editor.dispatch.updateBlockListSettings(quote.clientId, {});
		editor.dispatch.updateBlockAttributes(text.clientId, { lock: { remove: true } });
		editor.dispatch.mergeBlocks(quote.clientId, text.clientId);
		expect(outline(editor.select.getBlocks())).toBe('test/quote[a] b');
	});
});

describe('splitting and pasting at the selection', () => {
	test.each<[string, string[], string[], string]>([
		['in the middle', ['ab|cd'], [], 'ab |cd'],
		['at the end', ['abcd|'], [], 'abcd |'],
		['at the start', ['|abcd'], [], ' |abcd'],
		['in an empty text', ['|'], [], ' |'],
		['over several blocks', ['ab|c', 'xyz', 'de|f'], [], 'ab |f'],
		['drawn backwards or not, a part of one text', ['a|bc|d'], [], 'a |d'],
		['one pasted block runs on in the text', ['ab|cd'], ['X'], 'abX| cd'],
		['the outer ones of two run on on both sides', ['ab|cd'], ['X', 'Y'], 'abX Y|cd'],
		['an empty block gives way to what is pasted', ['|'], ['X', 'Y'], 'X |Y'],
	])('%s', (_name, texts, pasted, expected) => {
		const editor = select(...texts);
		editor.dispatch.__unstableSplitSelection(pasted.map((text) => paragraph(text)));
		expect(read(editor)).toBe(expected);
		expect(editor.select.getSelectionEnd()).toEqual(editor.select.getSelectionStart());
	});

	test('what pasted blocks hold beside their text goes in with it', () => {
		const box = (content: string) => createBlock('test/box', { content }, [paragraph('in')]);
		const item = createBlock('test/box', { content: 'abcd' });
		const editor = createEditor([item]);
		editor.dispatch.selectionChange(item.clientId, 'content', 2, 2);
		editor.dispatch.__unstableSplitSelection([box('X'), box('Y')]);
		expect(outline(editor.select.getBlocks())).toBe('test/boxabX[in] test/boxYcd[in]');

		const texts = select('ab|cd');
		texts.dispatch.__unstableSplitSelection([createBlock('test/box', { content: 'X' })]);
		expect(outline(texts.select.getBlocks())).toBe('ab test/boxX[] cd');
	});

	test('all lines of a pasted quote go in, the first of them into the text', () => {
		const editor = select('ab|cd');
		const quote = createBlock(
			'test/quote',
			{},
			[...'XYZ'].map((text) => paragraph(text)),
		);
		editor.dispatch.__unstableSplitSelection([quote, paragraph('!')]);
		expect(read(editor)).toBe('abX Y Z !|cd');
	});

	test.each([
		['is split', [], 'test/boxa[in ab] test/boxd[in cd]'],
		['is pasted over', ['X'], 'test/boxaX[in ab] test/boxd[in cd]'],
	])(
		'what stands inside the first block stays when a selection over several %s',
		(_how, pasted, expected) => {
			const boxes = ['ab', 'cd'].map((content) =>
				createBlock('test/box', { content }, [paragraph(`in ${content}`)]),
			);
			const editor = createEditor(boxes);
			const [start, end] = boxes.map(({ clientId }) => ({
				clientId,
				attributeKey: 'content',
				offset: 1,
			}));
			editor.dispatch.selectionChange({ start, end });
			editor.dispatch.__unstableSplitSelection(
				pasted.map((content) => createBlock('test/box', { content })),
			);
			expect(outline(editor.select.getBlocks())).toBe(expected);
		},
	);

	test('what may not stand there stays out, and the rest goes in', () => {
		const editor = select('ab|cd');
		const nowhere = createBlock('test/nowhere');
		editor.dispatch.__unstableSplitSelection([paragraph('X'), nowhere, paragraph('Y')]);
		expect(outline(editor.select.getBlocks())).toBe('abX Ycd');
	});

	test('what stands inside a block goes with its second half', () => {
		const inner = createBlock('core/list');
		const item = createBlock('core/list-item', { content: 'abcd' }, [inner]);
		const editor = createEditor([createBlock('core/list', {}, [item])]);
		editor.dispatch.selectionChange(item.clientId, 'content', 2, 2);
		editor.dispatch.__unstableSplitSelection();
		expect(outline(editor.select.getBlocks())).toBe('list[list-itemab[] list-itemcd[list[]]]');
		expect(editor.select.getBlockParents(inner.clientId)).not.toContain(item.clientId);
	});
});

describe('deleting over several blocks', () => {
	const texts = ['ab|c', 'xyz', 'de|f'];
	test.each<[boolean, number]>([
		[false, 0],
		[true, 2],
	])('forward %s keeps block %i', (isForward, kept) => {
		const editor = select(...texts);
		editor.dispatch.__unstableDeleteSelection(isForward);
		expect(read(editor)).toBe('ab|f');
		expect(editor.select.getBlockOrder()).toEqual([editor.blocks[kept]!.clientId]);
	});

	test('without a place in the text there is nothing to cut', () => {
		const editor = select(...texts);
		editor.dispatch.__unstableExpandSelection();
		expect(editor.select.__unstableIsFullySelected()).toBe(true);
		expect(editor.dispatch.__unstableDeleteSelection()).toBe(false);
		expect(outline(editor.select.getBlocks())).toBe('abc xyz def');
	});

	test('the selected parts of the outer blocks', () => {
		const editor = select(...texts);
		const parts: readonly Block[] = editor.select.__unstableGetSelectedBlocksWithPartialSelection();
		expect(outline(parts)).toBe('c de');
		expect(editor.select.__unstableIsSelectionMergeable()).toBe(true);
	});
});

test('a group is no text', () => {
	const [box, text] = [group(paragraph('a')), paragraph('b')];
	const { select: selectors, dispatch } = createEditor([box, text]);
	dispatch.mergeBlocks(box.clientId, text.clientId);
	expect(selectors.getSelectedBlockClientId()).toBe(box.clientId);
});
