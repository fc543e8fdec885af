import { store } from '@veltrane/block-editor/store';
import {
	type Block,
	createBlock,
	pasteHandler,
	registerBlockType,
	unregisterBlockType,
} from '@veltrane/blocks';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { store as noticesStore } from '@veltrane/notices';
import { expect, test } from 'vitest';
import { registerBlockModels } from '../models';

registerBlockModels();

const text = (content = 'here'): Block => createBlock('core/paragraph', { content });

/** Opens a post with a block in a group that has the given rules. */
function open(rules: object, block = text()) {
	const registry = createRegistry([store, noticesStore], defaultRegistry);
	const { dispatch, select } = {
		dispatch: registry.dispatch(store),
		select: registry.select(store),
	};
	const box = createBlock('core/group', {}, [block]);
	dispatch.resetBlocks([createBlock('core/more'), box]);
	dispatch.updateBlockListSettings(box.clientId, rules);
	const write = (blocks: readonly Block[]): string =>
		blocks
			.map(({ name, attributes, innerBlocks }) => {
				const inner = innerBlocks.length > 0 ? `(${write(innerBlocks)})` : '';
				return `${name.replace('core/', '')}:${attributes.content ?? attributes.text ?? ''}${inner}`;
			})
			.join(' ');
	return {
		registry,
		dispatch,
		block,
		result: () => write(select.getBlocks(box.clientId)),
		notices: () =>
			registry
				.select(noticesStore)
				.getNotices()
				.map(({ content }) => content),
	};
}

const only = (...names: string[]) => ({ allowedBlocks: names.map((name) => `core/${name}`) });

test.each<[string, object, string, string, string?]>([
	[
		'a page break among texts',
		{},
		'<p>a</p><!--nextpage--><p>b</p>',
		'paragraph:a paragraph:b',
		'Page Break',
	],
	['a second "More"', {}, '<p>a</p><!--more--><p>b</p>', 'paragraph:a paragraph:b', 'More'],
	['a page break alone', {}, '<!--nextpage-->', 'paragraph:here', 'Page Break'],
	[
		'a heading and a list',
		only('paragraph'),
		'<p>a</p><h2>b</h2><ul><li>c</li><li>d</li></ul>',
		'paragraph:a paragraph:b paragraph:c paragraph:d',
	],
	[
		'a table and a picture',
		only('paragraph'),
		'<table><tr><td>a</td></tr></table><figure><img src="https://a.org/b.png"></figure>',
		'paragraph:a paragraph:<img src="https://a.org/b.png" alt="">',
	],
	[
		'parts of a list and of a row of buttons',
		{},
		`<!-- vt:list-item --><li>a</li><!-- /vt:list-item --><!-- vt:list-item --><li>b</li><!-- /vt:list-item -->
		<!-- vt:button --><div class="vt-block-button"><a class="vt-block-button__link vt-element-button">c</a></div><!-- /vt:button -->`,
		'list:(list-item:a list-item:b) buttons:(button:c)',
	],
	[
		'a block that nobody knows',
		only('paragraph'),
		'<!-- vt:acme/map {"zoom":3} --><p>Here</p><!-- /vt:acme/map -->',
		'paragraph:here',
		'Unsupported',
	],
	[
		'a group',
		only('paragraph', 'image'),
		`<!-- vt:group --><div class="vt-block-group"><!-- vt:paragraph --><p>a</p><!-- /vt:paragraph -->
		<!-- vt:image --><figure class="vt-block-image"><img alt=""/></figure><!-- /vt:image --></div><!-- /vt:group -->`,
		'paragraph:a image:',
	],
	[
		'a damaged group',
		only('paragraph'),
		'<!-- vt:group --><div class="vt-block-group"><!-- vt:paragraph --><p>a</p><!-- /vt:paragraph --></div>b<!-- /vt:group -->',
		'paragraph:a<br>b',
	],
])('of %s, a container takes what may stand in it', (_case, rules, html, expected, refused) => {
	const { dispatch, block, result, notices } = open(rules);
	const pasted = pasteHandler({ HTML: html, mode: 'BLOCKS' }) as Block[];
	dispatch.replaceBlocks(block.clientId, pasted, pasted.length - 1, -1, { pasted: pasted.length });
	expect(result()).toBe(expected);
	expect(notices()).toEqual(refused ? [`Not possible here: ${refused}`] : []);
});

test('what takes the place of its like stands where that stood', () => {
	const heading = (content: string) => createBlock('core/heading', { content });
	for (const rules of [{ templateLock: 'all' }, only('image')]) {
		const { dispatch, block, result, notices } = open(rules, heading('a'));
		dispatch.replaceBlock(block.clientId, heading('b'));
		expect(result()).toBe('heading:b');
		expect(notices()).toEqual([]);
	}
	const locked = open({ templateLock: 'all' }, heading('a'));
	locked.dispatch.replaceBlock(locked.block.clientId, [heading('b'), text()]);
	expect(locked.result()).toBe('heading:a');
	expect(locked.notices()).toEqual(['Not possible here: Paragraph']);
});

test('a kind that is only hidden is not offered, and goes on where it stands', () => {
	const { registry, dispatch, block, result } = open({});
	dispatch.updateSettings({ hiddenBlockTypes: ['core/paragraph'] });
	dispatch.replaceBlocks(block.clientId, [text('a'), text('b')]);
	expect(result()).toBe('paragraph:a paragraph:b');
	const offered = registry
		.select(store)
		.getInserterItems()
		.map(({ name }) => name);
	expect(offered).toContain('core/heading');
	expect(offered).not.toContain('core/paragraph');
});

test('a container is offered to those alone that may stand in it', () => {
	const blocks = [text(), createBlock('core/nextpage')];
	const registry = createRegistry([store], defaultRegistry);
	registry.dispatch(store).resetBlocks(blocks);
	const { getBlockTransformItems, isGroupable } = registry.select(store);
	const canBeWrapped = blocks.map((block) => [
		isGroupable([block.clientId]),
		getBlockTransformItems(block).some(({ name }) => name === 'core/group'),
		getBlockTransformItems(block).some(({ name }) => name === 'core/columns'),
	]);
	expect(canBeWrapped).toEqual([
		[true, true, true],
		[false, false, false],
	]);
});

test('a kind may be put in for as long as it is registered', () => {
	const { canInsertBlockType } = open({}).registry.select(store);
	const answers = [canInsertBlockType('acme/map')];
	registerBlockType('acme/map', { title: 'Map', category: 'media', save: () => null });
	answers.push(canInsertBlockType('acme/map'));
	unregisterBlockType('acme/map');
	answers.push(canInsertBlockType('acme/map'));
	expect(answers).toEqual([false, true, false]);
});
