import { createBlock, registerBlockType } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { addFilter, removeFilter } from '@veltrane/hooks';
import { beforeAll, describe, expect, test, vi } from 'vitest';
import type { BlockListSettings } from '../state/types';
import { createEditor, group, outline, paragraph } from '../testing';

beforeAll(() => {
	registerTestBlocks();
	const simple = { title: 'x', category: 'text', save: () => null };
	registerBlockType('test/in-post', { ...simple, parent: ['core/post-content'] });
	registerBlockType('test/in-list', { ...simple, parent: ['core/list'] });
	registerBlockType('test/below-group', { ...simple, ancestor: ['core/group'] });
	registerBlockType('test/closed', { ...simple, allowedBlocks: [] });
	registerBlockType('test/once', { ...simple, supports: { multiple: false } });
	registerBlockType('core/block', simple);
});

describe('what may be inserted where', () => {
	test.each<[string, string, BlockListSettings | null, boolean]>([
		['core/paragraph', 'core/group', {}, true],
		['core/paragraph', 'core/group', null, false],
		['core/paragraph', 'core/group', { templateLock: 'insert' }, false],
		['core/paragraph', 'core/group', { allowedBlocks: ['core/image'] }, false],
		['core/paragraph', 'core/list', {}, false],
		['core/paragraph', 'test/closed', { allowedBlocks: ['core/paragraph'] }, false],
		['test/in-list', 'core/group', {}, false],
		['test/in-list', 'core/group', { allowedBlocks: ['test/in-list'] }, true],
		['test/below-group', 'core/group', {}, true],
		['test/below-group', 'core/list-item', {}, false],
		['test/nobody', 'core/group', {}, false],
	])('%s in %s with %j: %s', (name, containerName, settings, expected) => {
		const container = createBlock(containerName);
		const { select, dispatch } = createEditor([container]);
		dispatch.updateBlockListSettings(container.clientId, settings);
		expect(select.canInsertBlockType(name, container.clientId)).toBe(expected);
	});

	test('the post itself', () => {
		const { select, dispatch } = createEditor([]);
		expect(select.canInsertBlockType('test/in-post')).toBe(true);
		expect(select.canInsertBlockType('test/below-group')).toBe(false);
		dispatch.updateSettings({ allowedBlockTypes: ['core/image'] });
		expect(select.canInsertBlockType('core/paragraph')).toBe(false);
		expect(select.canInsertBlockType('core/image')).toBe(true);
		addFilter('blockEditor.__unstableCanInsertBlockType', 'test', () => false);
		dispatch.updateSettings({ allowedBlockTypes: true });
		expect(select.canInsertBlockType('core/image')).toBe(false);
		removeFilter('blockEditor.__unstableCanInsertBlockType', 'test');
	});
});

test.each<[string, BlockListSettings['templateLock'], object | undefined, boolean, boolean]>([
	['open', undefined, undefined, true, true],
	['no insertion', 'insert', undefined, false, true],
	['closed', 'all', undefined, false, false],
	['its own lock opens a closed container', 'all', { remove: false, move: false }, true, true],
	['its own lock closes an open one', undefined, { remove: true, move: true }, false, false],
])('removing and moving: %s', (_name, templateLock, lock, canRemove, canMove) => {
	const block = paragraph('a', { lock });
	const container = group(block);
	const { select, dispatch } = createEditor([container]);
	dispatch.updateBlockListSettings(container.clientId, { templateLock });
	expect(select.canRemoveBlock(block.clientId, container.clientId)).toBe(canRemove);
	expect(select.canMoveBlock(block.clientId, container.clientId)).toBe(canMove);
	dispatch.removeBlock(block.clientId);
	expect(select.getBlockCount(container.clientId)).toBe(canRemove ? 0 : 1);
});

test('how much of a block may be edited follows the containers around it', () => {
	const [text, picture] = [paragraph('a'), createBlock('core/image')];
	const inner = group(text, picture);
	const outer = group(inner);
	const { select, dispatch } = createEditor([outer]);
	const modes = () =>
		[outer, inner, text, picture].map(({ clientId }) => select.getBlockEditingMode(clientId));
	expect(modes()).toEqual(['default', 'default', 'default', 'default']);
	dispatch.setBlockEditingMode(outer.clientId, 'disabled');
	expect(modes()).toEqual(['disabled', 'disabled', 'disabled', 'disabled']);
	dispatch.setBlockEditingMode(inner.clientId, 'contentOnly');
	expect(modes()).toEqual(['disabled', 'contentOnly', 'default', 'default']);
	expect(select.getEnabledClientIdsTree()).toMatchObject([{ clientId: inner.clientId }]);
	dispatch.resetBlocks([outer]);
	dispatch.updateBlockListSettings(inner.clientId, { templateLock: 'contentOnly' });
	expect(modes()).toEqual(['default', 'default', 'contentOnly', 'disabled']);
	expect(select.getContentLockingParent(text.clientId)).toBe(inner.clientId);
});

test('an insertion drops what is refused, a replacement does nothing at all', () => {
	const first = paragraph('a');
	const { select, dispatch } = createEditor([first]);
	const offered = () => [paragraph('b'), createBlock('test/below-group'), paragraph('c')];
	dispatch.replaceBlocks(first.clientId, offered());
	expect(outline(select.getBlocks())).toBe('a');
	dispatch.insertBlocks(offered(), 0);
	expect(outline(select.getBlocks())).toBe('b c a');
});

test('a removal that a rule objects to asks first', () => {
	const box = group(group(createBlock('core/image')));
	const { select, dispatch } = createEditor([box, paragraph()]);
	dispatch.setBlockRemovalRules([
		{ callback: (blocks) => blocks.some(({ name }) => name === 'core/image') && 'A picture!' },
	]);
	dispatch.removeBlock(box.clientId);
	const prompt = { clientIds: [box.clientId], selectPrevious: true, message: 'A picture!' };
	expect(select.getRemovalPromptData()).toEqual(prompt);
	expect(select.getBlockCount()).toBe(2);
	dispatch.privateRemoveBlocks(prompt.clientIds, prompt.selectPrevious, true);
	expect(select.getBlockCount()).toBe(1);
});

test('a block that may stand in a post once is not duplicated', () => {
	const once = createBlock('test/once');
	const { select, dispatch } = createEditor([once]);
	expect(dispatch.duplicateBlocks([once.clientId])).toBeUndefined();
	expect(select.getInserterItems().find(({ name }) => name === 'test/once')?.isDisabled).toBe(true);
});

test('copies that a container refuses are not selected either', () => {
	const texts = [paragraph('a'), paragraph('b')];
	const box = group(...texts);
	const { select, dispatch } = createEditor([box]);
	dispatch.updateBlockListSettings(box.clientId, { templateLock: 'insert' });
	dispatch.selectBlock(box.clientId);
	expect(dispatch.duplicateBlocks(texts.map(({ clientId }) => clientId))).toBeUndefined();
	expect(select.getSelectedBlockClientId()).toBe(box.clientId);
});

test('a container that inserts one kind of block copies what its neighbour says', () => {
	const neighbour = paragraph('a', { align: 'right', anchor: 'x' });
	const box = group(neighbour);
	const { select, dispatch } = createEditor([box]);
	dispatch.updateBlockListSettings(box.clientId, {
		directInsert: true,
		defaultBlock: { name: 'core/paragraph', attributesToCopy: ['align', 'className'] },
	});
	dispatch.insertAfterBlock(neighbour.clientId);
	const { align, anchor } = select.getSelectedBlock()!.attributes;
	expect({ align, anchor }).toEqual({ align: 'right', anchor: undefined });
});

test('media categories are taken whole or not at all', () => {
	const { select, dispatch } = createEditor([]);
	const category = {
		name: 'free',
		labels: { name: 'Free pictures' },
		mediaType: 'image' as const,
		fetch: vi.fn(),
	};
	const wrong: unknown[] = [
		null,
		{ ...category, labels: undefined },
		{ ...category, mediaType: 'file' },
		{ ...category, fetch: 'url' },
	];
	for (const candidate of [...wrong, category, { ...category, name: 'other' }]) {
		dispatch.registerInserterMediaCategory(candidate as typeof category);
	}
	expect(select.getRegisteredInserterMediaCategories()).toEqual([
		{ ...category, isExternalResource: true },
	]);
	expect(select.getInserterMediaCategories()).toBeUndefined();
	dispatch.updateSettings({ allowedMimeTypes: { jpg: 'image/jpeg' } });
	expect(select.getInserterMediaCategories()).toHaveLength(1);
});

test('patterns are offered by the names that their authors gave them', () => {
	const { select, dispatch } = createEditor([]);
	const patterns = ['Salt &amp; pepper', ''].map((raw, id) => ({ id, title: { raw } }));
	dispatch.updateSettings({ __experimentalReusableBlocks: patterns });
	const titles = (offers: readonly { title?: string }[]) => offers.map(({ title }) => title);
	expect(titles(select.getInserterItems().slice(-2))).toEqual(['Salt & pepper', '(no title)']);
	expect(titles(select.__experimentalGetAllowedPatterns())).toEqual(['Salt & pepper', '']);
});
