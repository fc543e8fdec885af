import { registerTestBlocks } from '@veltrane/blocks/testing';
import { beforeAll, expect, test } from 'vitest';
import { createEditor, group, outline, paragraph } from '../testing';

beforeAll(() => {
	registerTestBlocks();
});

type Editor = ReturnType<typeof createEditor>;

test.each<[string, boolean, (editor: Editor, id: string) => void]>([
	['the first letter is a step', true, ({ dispatch }, id) => write(dispatch, id, 'a')],
	[
		'the next letters amend it',
		false,
		({ dispatch }, id) => {
			write(dispatch, id, 'a');
			write(dispatch, id, 'ab');
		},
	],
	[
		'a pause closes it',
		true,
		({ dispatch }, id) => {
			write(dispatch, id, 'a');
			write(dispatch, id, 'ab');
			dispatch.__unstableMarkLastChangeAsPersistent();
		},
	],
	[
		'another attribute is another step',
		true,
		({ dispatch }, id) => {
			write(dispatch, id, 'a');
			dispatch.updateBlockAttributes(id, { align: 'right' });
		},
	],
	[
		'a change marked beforehand amends',
		false,
		({ dispatch }, id) => {
			dispatch.__unstableMarkNextChangeAsNotPersistent();
			dispatch.updateBlockAttributes(id, { align: 'right' });
		},
	],
	[
		'the mark is used up by the next action of any kind',
		true,
		({ dispatch }, id) => {
			dispatch.__unstableMarkNextChangeAsNotPersistent();
			dispatch.startTyping();
			dispatch.updateBlockAttributes(id, { align: 'right' });
		},
	],
	[
		'derived updates amend',
		false,
		({ dispatch }, id) =>
			dispatch.syncDerivedUpdates(() => void dispatch.updateBlockAttributes(id, { align: 'left' })),
	],
])('%s', (_name, isStep, change) => {
	const block = paragraph();
	const editor = createEditor([block]);
	change(editor, block.clientId);
	expect(editor.select.isLastBlockChangePersistent()).toBe(isStep);
});

function write(dispatch: Editor['dispatch'], id: string, content: string): void {
	dispatch.updateBlockAttributes(id, { content });
}

test('a preview beside the post swallows none of its steps', () => {
	const [block, shown] = [paragraph(), paragraph()];
	const [post, preview] = [createEditor([block]), createEditor([shown])];
	preview.dispatch.__unstableMarkNextChangeAsNotPersistent();
	write(post.dispatch, block.clientId, 'a');
	expect(post.select.isLastBlockChangePersistent()).toBe(true);
});

test('what a change leaves alone stays the same object', () => {
	const [text, other] = [paragraph('a'), paragraph('b')];
	const [box, sibling] = [group(text, other), group(paragraph('c'))];
	const { select, dispatch } = createEditor([box, sibling]);
	const before = select.getBlocks();
	dispatch.updateBlockAttributes(text.clientId, { content: text.attributes.content });
	expect(select.getBlocks()).toBe(before);
	write(dispatch, text.clientId, 'changed');
	const [newBox, newSibling] = select.getBlocks();
	expect(newSibling).toBe(before[1]);
	expect(newBox).not.toBe(before[0]);
	expect(newBox!.innerBlocks[1]).toBe(before[0]!.innerBlocks[1]);
	expect(before[0]!.innerBlocks[0]!.attributes.content.toString()).toBe('a');
});

test('inner blocks that belong to somebody else stay out of the tree around them', () => {
	const [box, text] = [group(paragraph('old')), paragraph('new')];
	const { select, dispatch } = createEditor([box]);
	dispatch.setHasControlledInnerBlocks(box.clientId, true);
	const around = select.getBlocks();
	dispatch.replaceInnerBlocks(box.clientId, [text]);
	write(dispatch, text.clientId, 'newer');
	expect(select.getBlocks()).toBe(around);
	expect(around[0]!.innerBlocks).toEqual([]);
	expect(select.getBlocks(box.clientId)[0]!.attributes.content.toString()).toBe('newer');
});

test('inner blocks that belong to somebody else go wherever their container goes', () => {
	const box = group();
	const [outer, other] = [group(box), group()];
	const { select, dispatch } = createEditor([outer, other]);
	dispatch.setHasControlledInnerBlocks(box.clientId, true);
	dispatch.replaceInnerBlocks(box.clientId, [paragraph('a')]);
	const read = () => [outline(select.getBlocks()), outline(select.getBlocks(box.clientId))];
	dispatch.replaceInnerBlocks(outer.clientId, [paragraph('b'), box]);
	expect(read()).toEqual(['group[b group[]] group[]', 'a']);
	dispatch.replaceInnerBlocks(other.clientId, [box]);
	expect(read()).toEqual(['group[b] group[group[]]', 'a']);
	dispatch.replaceBlocks(other.clientId, [box]);
	expect(read()).toEqual(['group[b] group[]', 'a']);
});

test('memory holds no block of a post that was replaced', () => {
	const old = group(paragraph('a'));
	const { select, dispatch } = createEditor([old]);
	dispatch.resetBlocks([paragraph('b')]);
	expect(select.getBlock(old.clientId)).toBeNull();
	expect(select.getBlockRootClientId(old.innerBlocks[0]!.clientId)).toBeNull();
});
