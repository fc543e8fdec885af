import { type Comparison, compare } from '@veltrane/bench';
import { type Block, createBlock } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { schema } from 'prosemirror-schema-basic';
import { EditorState } from 'prosemirror-state';
import { store } from '../src/store';

const ON_SCREEN = 100;

/**
 * Opens a post with `length` paragraphs. Returns a function that changes the text of one of them, as a typed
 * letter does, and then reads from the store what the views of `onScreen` blocks read.
 */
function typeInto(length: number, onScreen: number = ON_SCREEN): () => void {
	const registry = createRegistry([store], defaultRegistry);
	const { resetBlocks, updateBlockAttributes } = registry.dispatch(store);
	const select = registry.select(store);
	const blocks: Block[] = Array.from({ length }, (_, index) =>
		createBlock('core/paragraph', { content: `Paragraph ${index}` }),
	);
	resetBlocks(blocks);
	const shown = Array.from({ length: onScreen }, (_, index) => {
		return blocks[((length >> 1) + index) % length]!.clientId;
	});
	const edited = blocks[length >> 1]!.clientId;
	let typed = 0;
	return () => {
		updateBlockAttributes(edited, { content: `Typed ${typed++}` });
		for (const clientId of shown) {
			select.getBlockAttributes(clientId);
			select.getBlockName(clientId);
			select.getBlockIndex(clientId);
			select.getBlockRootClientId(clientId);
			select.isBlockSelected(clientId);
			select.hasSelectedInnerBlock(clientId, true);
			select.canRemoveBlock(clientId);
			select.canMoveBlock(clientId);
			select.getBlockEditingMode(clientId);
		}
	};
}

function typeIntoProseMirror(length: number): () => void {
	const { doc, paragraph } = schema.nodes;
	const paragraphs = Array.from({ length }, (_, index) =>
		paragraph!.create(null, schema.text(`Paragraph ${index}`)),
	);
	let state = EditorState.create({ schema, doc: doc!.create(null, paragraphs) });
	const place = state.doc.resolve(state.doc.content.size >> 1).start();
	return () => {
		state = state.apply(state.tr.insertText('x', place));
	};
}

export function benchKeyStroke(): Comparison[] {
	registerTestBlocks();
	return [
		compare({
			label: 'a key stroke with its reads: 5,000 blocks / 50 blocks',
			ours: typeInto(5000),
			yardstick: typeInto(50),
			limit: 2,
		}),
		compare({
			label: 'a typed character in 5,000 blocks / ProseMirror’s',
			ours: typeInto(5000, 0),
			yardstick: typeIntoProseMirror(5000),
			limit: 1,
		}),
	];
}
