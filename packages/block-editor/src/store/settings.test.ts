import { createBlock, registerBlockType } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { addFilter, removeFilter } from '@veltrane/hooks';
import { setLocaleData } from '@veltrane/i18n';
import { beforeAll, expect, test, vi } from 'vitest';
import { createEditor, group, paragraph } from './testing';

beforeAll(() => {
	registerTestBlocks();
	registerBlockType('test/holder', {
		title: 'Holder',
		category: 'design',
		attributes: { settings: { type: 'object' } },
		supports: { __experimentalSettings: true },
		save: () => null,
	});
});

const colorOf = (slug: string) => ({ name: slug, slug, color: '#0b5c8a' });

const features = {
	color: { text: false, palette: { default: [colorOf('pink')], theme: [colorOf('sea')] } },
	typography: { lineHeight: true, fontSizes: { custom: [], theme: [{ slug: 'big', size: 40 }] } },
	blocks: { 'core/paragraph': { color: { text: true }, spacing: { units: ['px'] } } },
};

test.each<[string, string, unknown]>([
	['the theme’s entry for the block', 'color.text', true],
	['the theme’s own', 'typography.lineHeight', true],
	['an older name', 'typography.customLineHeight', true],
	['the theme’s part of a list by origin', 'color.palette', [colorOf('sea')]],
	[
		'the theme’s part where the site’s is empty',
		'typography.fontSizes',
		[{ slug: 'big', size: 40 }],
	],
	['a flat setting where no tree answers', 'color.custom', false],
	['nothing where nobody answers', 'color.duotone', undefined],
	['drop caps unless somebody objects', 'typography.dropCap', true],
	['no whole sections', 'color', undefined],
])('a setting for a block: %s', (_name, path, expected) => {
	const block = paragraph();
	const { select, dispatch } = createEditor([block]);
	dispatch.updateSettings({ __experimentalFeatures: features, disableCustomColors: true });
	expect(select.getBlockSettings(block.clientId, path)).toEqual([expected]);
});

test('containers and filters outweigh the theme', () => {
	const block = paragraph();
	const settings = { blocks: { 'core/paragraph': { color: { text: 'near' } } } };
	const holder = createBlock('test/holder', { settings }, [group(block)]);
	const { select, dispatch } = createEditor([holder]);
	dispatch.updateSettings({ __experimentalFeatures: features });
	const read = () => select.getBlockSettings(block.clientId, 'color.text', 'typography.lineHeight');
	expect(read()).toEqual(['near', true]);
	addFilter('blockEditor.useSetting.before', 'test', (value, path) =>
		path === 'color.text' ? 'filtered' : value,
	);
	expect(read()).toEqual(['filtered', true]);
	removeFilter('blockEditor.useSetting.before', 'test');
});

test('a list of presets has no holes, whoever gives it', () => {
	vi.spyOn(console, 'warn').mockImplementation(() => {});
	const block = paragraph();
	const lists = { custom: [null, colorOf('own'), { slug: 'none' }], theme: 'odd' };
	const settings = { blocks: { 'core/paragraph': { color: { palette: lists } } } };
	const { select } = createEditor([createBlock('test/holder', { settings }, [block])]);
	const read = () =>
		select.getBlockSettings(block.clientId, 'color.palette', 'color.palette.theme');
	expect(read()).toEqual([[colorOf('own')], []]);
	expect(read()[0]).toBe(read()[0]);
	expect(console.warn).toHaveBeenCalledOnce();
	vi.restoreAllMocks();
});

test('settings are laid over one another, and over the defaults after a reset', () => {
	const { select, dispatch } = createEditor([]);
	dispatch.updateSettings({ focusMode: true });
	dispatch.updateSettings({ maxWidth: 400 });
	expect(select.getSettings()).toMatchObject({ focusMode: true, maxWidth: 400 });
	dispatch.__experimentalUpdateSettings({ alignWide: false }, { reset: true });
	expect(select.getSettings()).toMatchObject({ alignWide: false, maxWidth: 580 });
	expect(select.getSettings().focusMode).toBeUndefined();
});

test('default names follow the language', () => {
	const { select } = createEditor([]);
	expect(select.getSettings().colors![0]!.name).toBe('Black');
	setLocaleData({ Black: ['Schwarz'] });
	expect(select.getSettings().colors![0]!.name).toBe('Schwarz');
	setLocaleData({ Black: ['Black'] });
});

test('the inserter offers first what was taken lately and often', () => {
	vi.useFakeTimers({ now: 1_000_000_000 });
	const { select, dispatch } = createEditor([]);
	const rank = (name: string) =>
		select.getInserterItems().find((item) => item.id === name)?.frecency;
	dispatch.insertBlocks([paragraph('a'), paragraph('b')]);
	expect(rank('core/paragraph')).toBe(8);
	vi.setSystemTime(Date.now() + 3_600_000);
	dispatch.insertBlock(createBlock('core/image'));
	expect([rank('core/paragraph'), rank('core/image'), rank('core/group')]).toEqual([4, 4, 0]);
	vi.useRealTimers();
});

test('an automatic change can be taken back until something else happens', () => {
	const block = paragraph('a');
	const { select, dispatch } = createEditor([block]);
	vi.useFakeTimers();
	dispatch.__unstableMarkAutomaticChange();
	dispatch.selectionChange(block.clientId, 'content', 1, 1);
	expect(select.didAutomaticChange()).toBe(true);
	vi.runAllTimers();
	expect(select.didAutomaticChange()).toBe(true);
	dispatch.selectionChange(block.clientId, 'content', 0, 0);
	expect(select.didAutomaticChange()).toBe(false);
	vi.useRealTimers();
});

test('a container locked to its content opens for a while and closes as it was', () => {
	const box = group(paragraph('a'));
	const { select, dispatch } = createEditor([box]);
	const lock = () => select.getBlockListSettings(box.clientId)?.templateLock;
	dispatch.updateBlockListSettings(box.clientId, { templateLock: 'contentOnly' });
	dispatch.modifyContentLockBlock(box.clientId);
	expect([lock(), select.getTemporarilyEditingAsBlocks()]).toEqual([false, box.clientId]);
	expect(select.isLastBlockChangePersistent()).toBe(false);
	dispatch.stopEditingAsBlocks(box.clientId);
	expect([lock(), select.getTemporarilyEditingAsBlocks()]).toEqual(['contentOnly', undefined]);
	expect(select.getSettings().focusMode).toBeUndefined();
});
