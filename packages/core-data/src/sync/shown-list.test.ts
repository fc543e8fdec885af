import { type Block, createBlock } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { RichTextData } from '@veltrane/rich-text';
import { expect, test } from 'vitest';
import { Doc, applyUpdate, encodeStateAsUpdate } from 'yjs';
import { partsOf } from './block-parts';
import { SharedList } from './shared-list';
import { ShownList, listParts } from './shown-list';

registerTestBlocks();

const paragraph = (content: string) => createBlock('core/paragraph', { content });

/** Creates a list that begins with one paragraph. */
function begin(document: Doc, name: string, text: string) {
	const parts = listParts({ blocks: [paragraph(text)], words: {} }, name);
	return new SharedList(document, name, parts);
}

/**
 * Adds a block to the list as another editor does that has moved there from the previous list: the block
 * keeps the key that it had in that list.
 */
function bring(list: SharedList, key: string, text: string, parent = '') {
	list.write([{ key, to: partsOf(paragraph(text)) }], false);
	list.putInOrder(parent, [key]);
}

/**
 * Creates an editor that shows a list with the paragraph "Ebb". `next` is another list, which begins with the
 * same paragraph from the site.
 */
function open() {
	const document = new Doc();
	const view = new ShownList(begin(document, 'last', 'Ebb'));
	const shown = view.read({ blocks: [], words: {} });
	const read = () =>
		view.read(shown).blocks.map(({ clientId, attributes }) => [clientId, `${attributes.content}`]);
	const id = shown.blocks[0]!.clientId;
	return { document, view, shown, id, read, next: begin(document, 'next', 'Ebb') };
}

test('a block that somebody brings beside the same one of the site has an id of its own', () => {
	const { view, shown, id, read, next } = open();
	view.enter(next, shown, shown);
	bring(next, id, 'Ebb at six');
	const ids = read().map(([each]) => each);
	expect(ids).toContain(id);
	expect(new Set(ids).size).toBe(2);
});

test('a block that others have brought stays the same one, though the site has its former text elsewhere', () => {
	const { view, shown, id, read, next } = open();
	bring(next, id, 'Gulls');
	view.enter(next, shown, shown);
	expect(read()).toContainEqual([id, 'Gulls']);
});

test('a long text that is brought to a list takes little more room than its letters', () => {
	const { document, next } = open();
	const text = 'Ebb and flood. '.repeat(500);
	bring(next, 'long', text);
	expect(encodeStateAsUpdate(document).length).toBeLessThan(2 * text.length);
});

test('a paragraph that is divided and joined again and again stays small', () => {
	const { document, view, shown } = open();
	const [whole, end] = [shown.blocks[0]!, paragraph('and flood')];
	const write = (...texts: string[]) =>
		[whole, end].slice(0, texts.length).map((block, index) => ({
			...block,
			attributes: { content: texts[index]! },
		}));
	let now = shown;
	const turn = (...texts: string[]) => {
		view.write(now, { blocks: write(...texts), words: {} });
		now = view.read(now);
	};
	turn('Ebb and flood');
	for (let round = 0; round < 12; round++) {
		turn('Ebb ', 'and flood');
		turn('Ebb and flood');
	}
	expect(encodeStateAsUpdate(document).length).toBeLessThan(10_000);
});

test('blocks that two people have put into a group that is gone stand in the same order for both', () => {
	const documents = [new Doc(), new Doc()];
	const lists = documents.map((document) => begin(document, 'last', 'Ebb'));
	for (const [index, list] of lists.entries()) bring(list, `${index}`, `Line ${index}`, 'gone');
	for (const document of documents) {
		documents.forEach((other) => applyUpdate(other, encodeStateAsUpdate(document)));
	}
	const [ann, ben] = lists.map((list) =>
		new ShownList(list).read({ blocks: [], words: {} }).blocks.map(({ clientId }) => clientId),
	);
	expect(ann).toHaveLength(3);
	expect(ann).toEqual(ben);
});

test('the numbers in a table stay as they are when somebody inserts a row', () => {
	const columnOf = (...numbers: string[]) => ({
		...paragraph(''),
		attributes: {
			body: numbers.map((content) => ({ content: RichTextData.fromHTMLString(content) })),
		},
	});
	const shown = Array.from({ length: 10 }, (_, round) => {
		// The order of words that move depends on random ids, so one round could pass by chance.
		const name = `round ${round}`;
		const parts = listParts({ blocks: [columnOf('5', '15')], words: {} }, name);
		const view = new ShownList(new SharedList(new Doc(), name, parts));
		const former = view.read({ blocks: [], words: {} });
		const next = { ...columnOf('', '5', '15'), clientId: former.blocks[0]!.clientId };
		view.write(former, { blocks: [next], words: {} });
		return view.read(former).blocks[0]!.attributes;
	});
	expect(shown).toEqual(shown.map(() => columnOf('', '5', '15').attributes));
});

test('a letter stays in its cell of a table when somebody else deletes the row above it at the same moment', () => {
	const tableOf = (...texts: string[]) => {
		const body = texts.map((text) => ({ content: RichTextData.fromHTMLString(text) }));
		return { ...paragraph(''), clientId: 'table', attributes: { body } };
	};
	const table = tableOf('0', 'Ebb', '0');
	const parts = listParts({ blocks: [table], words: {} }, 'last');
	const documents = [new Doc(), new Doc()];
	const editors = documents.map((document) => {
		const view = new ShownList(new SharedList(document, 'last', parts));
		return { view, shown: view.read({ blocks: [], words: {} }) };
	});
	for (const [index, texts] of [
		['0', 'Ebb!', '0'],
		['Ebb', '0'],
	].entries()) {
		const { view, shown } = editors[index]!;
		const { clientId } = shown.blocks[0]!;
		view.write(shown, { blocks: [{ ...tableOf(...texts), clientId }], words: {} });
	}
	for (const document of documents) {
		documents.forEach((other) => applyUpdate(other, encodeStateAsUpdate(document)));
	}
	for (const { view, shown } of editors) {
		const [{ attributes }] = view.read(shown).blocks as [Block];
		expect(attributes.body).toEqual(tableOf('Ebb!', '0').attributes.body);
	}
});
