import { type Block, createBlock, parse, registerBlockType, serialize } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { expect, test } from 'vitest';
import { createEditor, group, outline, paragraph } from '../../store/testing';
import { mergeAcross } from './merge-across';

registerTestBlocks();
registerBlockType('test/rule', { title: 'Rule', category: 'design', save: () => 'Rule' });

registerBlockType('test/cover', { title: 'Cover', category: 'media', save: () => null });

const list = (...items: Block[]) => createBlock('core/list', {}, items);
const withLook = (block: Block, fontSize: string): Block => ({
	...block,
	attributes: { ...block.attributes, style: { typography: { fontSize } } },
});
const withPicture = (block: Block): Block => ({
	...block,
	attributes: { style: { background: { backgroundImage: { url: 'a.jpg' } } } },
});
const withBorder = (block: Block): Block => ({
	...block,
	attributes: { style: { border: { width: '1px' } } },
});
const item = (content: string, ...inner: Block[]) =>
	createBlock('core/list-item', { content }, inner);

const [backspace, remove] = [false, true];

test.each<[string, Block[], boolean, string]>([
	[
		'a group after a text gives it its first block',
		[paragraph('|a'), group(paragraph('b'), paragraph('c'))],
		remove,
		'a b group[c]',
	],
	[
		'what stands deeper stays whole',
		[paragraph('|a'), group(group(group(paragraph('b'))))],
		remove,
		'a group[group[b]]',
	],
	[
		'what says something from the start is no blank line',
		[paragraph('|a'), group(createBlock('test/rule'))],
		remove,
		'a test/rule[]',
	],
	[
		'nor in front of a picture',
		[paragraph('|a'), withPicture(group(createBlock('test/rule'), paragraph('b')))],
		remove,
		'a test/rule[] group[b]',
	],
	['a group with nothing in it goes', [paragraph('|a'), group(paragraph())], remove, 'a'],
	[
		'the first text of a group leaves it',
		[paragraph('a'), group(paragraph('|b'), paragraph('c'))],
		backspace,
		'a b group[c]',
	],
	['a group that is emptied goes', [paragraph('a'), group(paragraph('|b'))], backspace, 'a b'],
	[
		'groups that are alike become one',
		[group(paragraph('a')), group(paragraph('|b'), paragraph('c'))],
		backspace,
		'group[a b c]',
	],
	[
		'from the other side too',
		[group(paragraph('|a')), group(paragraph('b'), paragraph('c'))],
		remove,
		'group[a b c]',
	],
	[
		'a text within a group is joined with the next one there',
		[group(paragraph('|a'), paragraph('b')), group(paragraph('c'))],
		remove,
		'group[ab] group[c]',
	],
	[
		'also those with the same look',
		[withLook(group(paragraph('a')), '1em'), withLook(group(paragraph('|b')), '1em')],
		backspace,
		'group[a b]',
	],
	[
		'a group with a look of its own stays one',
		[group(paragraph('|a')), withLook(group(paragraph('b'), paragraph('c')), '1em')],
		remove,
		'group[a] group[b c]',
	],
	[
		'a container that shows a picture outlasts its text',
		[paragraph('a'), withPicture(group(paragraph('|', { align: 'center' })))],
		backspace,
		'a group[]',
	],
	[
		'from the other side too',
		[paragraph('|a'), withPicture(group(paragraph()))],
		remove,
		'a group[]',
	],
	[
		'and so does one with a ground, a border or an anchor',
		[paragraph('a'), withBorder(group(paragraph('|')))],
		backspace,
		'a group[]',
	],
	[
		'whose empty line leaves it as long as others stay',
		[paragraph('a'), withBorder(group(paragraph('|'), paragraph('b')))],
		backspace,
		'a  group[b]',
	],
	[
		'a picture gives away an empty line, but no other',
		[paragraph('a'), withPicture(group(paragraph('|'), paragraph('b')))],
		backspace,
		'a group[b]',
	],
	[
		'nor does it become one with its copy',
		[withPicture(group(paragraph('a'))), withPicture(group(paragraph('|')))],
		backspace,
		'group[a] group[]',
	],
	[
		'an empty line keeps those below it',
		[list(item('|', list(item('a'), item('b'))))],
		backspace,
		'list[list-item[list[list-itema[] list-itemb[]]]]',
	],
])('%s', (_name, blocks, isForward, expected) => {
	const { registry, select, dispatch } = createEditor(blocks);
	const clientId = select
		.getClientIdsWithDescendants()
		.find((id) => String(select.getBlockAttributes(id)!.content ?? '').includes('|'))!;
	const content = String(select.getBlockAttributes(clientId)!.content).replace('|', '');
	dispatch.updateBlockAttributes(clientId, { content });
	dispatch.selectionChange(clientId, 'content', 0, 0);
	mergeAcross(registry, clientId, isForward);
	expect(outline(select.getBlocks())).toBe(expected);
});

test.each([
	['paragraph', '<div>Torn</div>'],
	['heading', '<div>Torn</div>'],
	['list', '<ol>Torn<!-- vt:list-item --><li>item</li><!-- /vt:list-item --></ol>'],
])('a damaged %s stays as it is, and so do the texts around it', (name, html) => {
	const line = '<!-- vt:paragraph --><p>line</p><!-- /vt:paragraph -->';
	const post = [line, `<!-- vt:${name} -->${html}<!-- /vt:${name} -->`, line].join('\n\n');
	for (const [index, isForward] of [
		[0, remove],
		[2, backspace],
	] as const) {
		const { registry, select, dispatch } = createEditor(parse(post));
		const clientId = select.getBlockOrder()[index]!;
		dispatch.selectionChange(clientId, 'content', 0, 0);
		mergeAcross(registry, clientId, isForward);
		expect(serialize(select.getBlocks())).toBe(post);
	}
});

test.each([
	['a list', list(item('a'))],
	['a cover', createBlock('test/cover', {}, [paragraph('a')])],
])('Delete at the end of %s in front of a rule keeps the caret there', (_name, container) => {
	const { registry, select, dispatch } = createEditor([container, createBlock('test/rule')]);
	const { clientId } = container.innerBlocks[0]!;
	dispatch.selectionChange(clientId, 'content', 1, 1);
	mergeAcross(registry, clientId, remove);
	expect(select.getSelectedBlockClientId()).toBe(clientId);
});

test('what belongs to somebody else than the post stays with them', () => {
	const [text, pattern] = [paragraph('a'), group()];
	const { registry, select, dispatch } = createEditor([text, pattern]);
	dispatch.setHasControlledInnerBlocks(pattern.clientId, true);
	dispatch.replaceInnerBlocks(pattern.clientId, [paragraph('b')]);
	mergeAcross(registry, text.clientId, true);
	expect(outline(select.getBlocks())).toBe('a group[]');
	expect(outline(select.getBlocks(pattern.clientId))).toBe('b');
});

test('a block of an unknown type keeps what is in it, as it is saved as it was read', () => {
	const html = serialize(group(paragraph('b'))).replaceAll('group', 'unknown');
	const [text, unknown] = [paragraph('a'), parse(html)[0]!];
	const { registry, select } = createEditor([text, unknown]);
	expect(select.getBlockCount(unknown.clientId)).toBe(1);
	mergeAcross(registry, text.clientId, true);
	expect(select.getBlockCount()).toBe(2);
});
