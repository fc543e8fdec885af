/*
 * Tests the actions menu and the grouping options against an editor store, without rendering a
 * view. A helper creates the editor and returns functions that list the labels, choose an action
 * by its label, and read the resulting blocks and notices. Some tests instead keep one list of
 * actions while the store changes, as a menu that stays open does.
 */
import {
	type Block,
	createBlock,
	registerBlockType,
	serialize,
	setGroupingBlockName,
} from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { getClipboard, setClipboard } from '@veltrane/components';
import { store as noticesStore } from '@veltrane/notices';
import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { store } from '../../store';
import { createEditor, group, outline, paragraph } from '../../store/testing';
import { getGroupingOptions } from '../block-grouping';
import { type BlockActionsOptions, hasBlockActions, listBlockActions } from './block-actions';

registerTestBlocks();
// Because it may be there only once, its menu lacks the options for copying, cutting and
// duplicating.
registerBlockType('test/single', { title: 'Single', supports: { multiple: false } });
// The clipboard outlives a single editor, and its content decides whether there is an option to
// paste. Without the reset, the expected labels would depend on the test that ran before.
beforeEach(() => setClipboard(undefined));

/** Returns the labels of a block's actions menu. Disabled options are in brackets. */
function open(blocks: readonly Block[], block: Block, options: Partial<BlockActionsOptions> = {}) {
	const { registry, select, dispatch } = createEditor(blocks);
	// Leaves only the notices of the actions under test for notices() to return.
	registry.dispatch(noticesStore).removeAllNotices();
	// Makes a new list at each call, so labels() and choose() see the store as it is then. A paste
	// can thus be chosen right after a copy.
	const list = () =>
		listBlockActions(registry, block.clientId, {
			onDelete: () => dispatch.removeBlock(block.clientId),
			onTransform: () => {},
			...options,
		});
	return {
		registry,
		dispatch,
		labels: () => list().map(({ label, disabled }) => (disabled ? `(${label})` : label)),
		choose: (label: string) =>
			list()
				.find((action) => action.label === label)!
				.onSelect(),
		post: () => outline(select.getBlocks()),
		notices: () =>
			registry
				.select(noticesStore)
				.getNotices()
				.map(({ content }) => content),
	};
}

const duplicating = ['Copy', 'Cut block', 'Duplicate block'];

test.each<[string, Block[], Partial<BlockActionsOptions>, string[]]>([
	['a text', [paragraph('a')], {}, [...duplicating, 'Group', 'Remove block']],
	['a group', [group(paragraph())], {}, [...duplicating, 'Group', 'Ungroup', 'Remove block']],
	['a block that is there once', [createBlock('test/single')], {}, ['Group', 'Remove block']],
	[
		'a block without other tools',
		[createBlock('test/single'), paragraph()],
		{ wrapBlockMover: true, wrapBlockSettings: true },
		['(Move up)', 'Move down', 'Block settings', 'Group', 'Remove block'],
	],
])('the menu of %s', (_name, blocks, options, expected) => {
	expect(open(blocks, blocks[0]!, options).labels()).toEqual(expected);
});

test('a block in a locked container has no menu', () => {
	const text = paragraph('a');
	const box = group(text);
	const { registry, dispatch, labels } = open([box], text);
	// Shows that the lock set next, and nothing else, takes the actions away.
	expect(hasBlockActions(registry.select, text.clientId)).toBe(true);
	dispatch.updateBlockListSettings(box.clientId, { templateLock: 'all' });
	expect(labels()).toEqual([]);
	expect(hasBlockActions(registry.select, text.clientId)).toBe(false);
});

test('a copied block takes the place of an empty text, and stands after any other', () => {
	const blocks = [paragraph('a'), createBlock('core/paragraph')];
	const first = open(blocks, blocks[0]!);
	first.choose('Copy');
	first.choose('Paste block after');
	// The space at the end stands for the empty paragraph, which stays because the copy went in
	// behind the first block.
	expect(first.post()).toBe('a a ');
	// The same two blocks in a new editor, while the clipboard still holds the copy of "a". Now
	// the empty paragraph is the target and is replaced, so no space follows.
	const second = open(blocks, blocks[1]!);
	second.choose('Paste block after');
	expect(second.post()).toBe('a a');
});

test('what is cut or copied is the block as it is then', () => {
	const text = paragraph('a');
	const { registry, dispatch } = open([text, paragraph('b')], text);
	const options = { onDelete: () => {}, onTransform: () => {} };
	// The list is made once, while the content is still "a". Copying must give "c" and cutting
	// "d", so the handlers have to read the block when they run.
	const actions = listBlockActions(registry, text.clientId, options);
	for (const [content, value] of [
		['c', 'copyButtonOption'],
		['d', 'cutButtonOption'],
	]) {
		dispatch.updateBlockAttributes(text.clientId, { content });
		actions.find((action) => action.value === value)!.onSelect();
		expect(getClipboard()).toContain(`<p>${content}</p>`);
	}
});

test('all that was copied is pasted', () => {
	const text = paragraph('c');
	const { choose, post } = open([text], text);
	setClipboard(serialize([paragraph('a'), paragraph('b')]));
	choose('Paste block after');
	// Both blocks go directly behind "c" and keep their order.
	expect(post()).toBe('c a b');
	setClipboard('<p>d</p><p>e</p>');
	choose('Paste block after');
	// HTML without block comments becomes a single freeform block. It too goes directly behind
	// "c", before the earlier "a" and "b".
	expect(post()).toBe('c freeform<p>d</p>\n<p>e</p>[] a b');
});

test('only what was done is told', () => {
	// The lock prevents the removal, so choosing it must leave the block and show no notice. Only
	// the duplicate adds a block and a message.
	const text = paragraph('a', { lock: { remove: true } });
	const { choose, post, notices } = open([text, paragraph('b')], text);
	choose('Remove block');
	choose('Duplicate block');
	expect(post()).toBe('a a b');
	expect(notices()).toEqual(['Block duplicated']);
});

test('an open menu does nothing once its block is gone', () => {
	const text = paragraph('a');
	const { registry, dispatch, post } = open([text, paragraph('b')], text);
	// Fills the clipboard before the list is made, so that pasting is among the actions tried
	// below.
	setClipboard(serialize([text]));
	const options = { onDelete: () => {}, onTransform: () => {} };
	const actions = listBlockActions(registry, text.clientId, options);
	dispatch.removeBlock(text.clientId);
	// Runs every handler for the missing block. A paste or a duplicate that still worked would add
	// a block beside "b".
	actions.forEach(({ onSelect }) => onSelect());
	expect(post()).toBe('b');
});

test('blocks that are selected together go into one group, and out of it again', () => {
	const gather = (blocks: Block[]) => createBlock('test/gather', {}, blocks);
	registerBlockType('test/gather', {
		title: 'Gather',
		transforms: {
			from: [{ type: 'block', isMultiBlock: true, blocks: ['*'], __experimentalConvert: gather }],
		},
	});
	setGroupingBlockName('test/gather');
	// The name of the grouping block is global, so it is put back even if the test fails.
	onTestFinished(() => setGroupingBlockName('core/group'));
	const blocks = [paragraph('a'), paragraph('b'), paragraph('c')];
	const { registry, post } = open(blocks, blocks[0]!);
	const { getBlockOrder } = registry.select(store);
	getGroupingOptions(registry, getBlockOrder().slice(0, 2)).group.onSelect();
	expect(post()).toBe('test/gather[a b] c');
	// The order is read again, since it now consists of the new group and "c". The group is
	// dissolved, and "c" stays as it is.
	getGroupingOptions(registry, getBlockOrder()).ungroup.onSelect();
	expect(post()).toBe('a b c');
});
