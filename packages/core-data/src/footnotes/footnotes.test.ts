import { type Block, createBlock, parse, serialize } from '@veltrane/blocks';
import { processorTime, registerTestBlocks } from '@veltrane/blocks/testing';
import { RichTextData } from '@veltrane/rich-text';
import { expect, test } from 'vitest';
import { updateFootnotesFromMeta } from './footnotes';

registerTestBlocks();

const anchor = (id: string, number: number) =>
	`<sup data-fn="${id}" class="fn"><a href="#${id}" id="${id}-link">${number}</a></sup>`;

const paragraph = (content: string | RichTextData, attributes = {}) =>
	createBlock('core/paragraph', { content, ...attributes });

const footnotes = (...ids: string[]) => ({
	footnotes: JSON.stringify(ids.map((id) => ({ id, content: `About ${id}` }))),
});

/** Returns the anchors as the post shows them, such as "a1 b2", and the footnotes as they are listed. */
function read({ blocks, meta }: ReturnType<typeof updateFootnotesFromMeta>) {
	const shown = serialize(blocks).matchAll(/data-fn="(\w+)".*?>(\d+)<\/a>/g);
	const listed = meta && (JSON.parse(meta.footnotes) as { id: string; content: string }[]);
	return [
		Array.from(shown, ([, id, number]) => `${id}${number}`).join(' '),
		listed?.map(({ id, content }) => `${id}: ${content}`),
	];
}

test('footnotes follow the order of the text, and a deleted one comes back with its anchor', () => {
	const [a, b] = [paragraph(`A ${anchor('a', 1)} &amp; more`), paragraph(anchor('b', 1))];
	const first = updateFootnotesFromMeta([a, b], { footnotes: '', other: 1 });
	expect(read(first)).toEqual(['a1 b2', ['a: ', 'b: ']]);
	expect(first.meta!.other).toBe(1);

	const both = footnotes('a', 'b');
	const group = createBlock('core/group', {}, [a]);
	expect(read(updateFootnotesFromMeta([b, group], both))).toEqual([
		'b1 a2',
		['b: About b', 'a: About a'],
	]);
	expect(read(updateFootnotesFromMeta([b], both))).toEqual(['b1', ['b: About b']]);
	expect(read(updateFootnotesFromMeta([b, a], footnotes('b')))).toEqual([
		'b1 a2',
		['b: About b', 'a: About a'],
	]);
	expect(read(updateFootnotesFromMeta([a, paragraph(anchor('a', 7))], both))).toEqual([
		'a1 a1',
		['a: About a', 'a: About a'],
	]);
});

test.each<[string, object | undefined, Block[]]>([
	['no meta', undefined, [paragraph(anchor('a', 1))]],
	['the phone’s empty meta', [], [paragraph(anchor('a', 1))]],
	['footnotes that can’t be read', { footnotes: '{"a":' }, [paragraph(anchor('a', 1))]],
	['something else than a list', { footnotes: 'null' }, [paragraph(anchor('a', 1))]],
	['the right order already', footnotes('a'), [paragraph(anchor('a', 5))]],
])('with %s the blocks pass through', (_what, meta, blocks) => {
	const edits = updateFootnotesFromMeta(blocks, meta);
	expect(edits).toEqual({ blocks });
	expect(edits.blocks).toBe(blocks);
});

test('ids are compared one by one, not as one text', () => {
	const blocks = [paragraph(anchor('a', 1)), paragraph(anchor('bc', 2))];
	expect(updateFootnotesFromMeta(blocks, footnotes('ab', 'c')).meta).toBeDefined();
});

test('renumbering touches anchors alone, wherever they stand', () => {
	const link = createBlock('core/image', { url: '?x=1&y=2', caption: 'A & B' });
	const text = `<!-- vt:acme/rating {"stars":4} -->\n<p>?x=1&y=2 ${anchor('a', 1)}</p>\n<!-- /vt:acme/rating -->`;
	const verse = RichTextData.fromHTMLString(`line one\n  ${anchor('b', 7)}`, {
		preserveWhiteSpace: true,
	});
	const [unknown] = parse(text) as [Block];
	const blocks = [paragraph(verse), unknown, link];
	const before = serialize(blocks);
	const { blocks: renumbered } = updateFootnotesFromMeta(blocks, footnotes());
	expect(renumbered[2]).toBe(link);
	expect(serialize(renumbered)).toBe(
		before.replace(anchor('a', 1), anchor('a', 2)).replace(anchor('b', 7), anchor('b', 1)),
	);
	expect(renumbered[0]!.attributes.content.text).toBe('line one\n  1');
	expect(serialize(blocks)).toBe(before);
});

test('thousands of anchors that never end take no time', () => {
	const marks = '<sup data-fn="a">'.repeat(50_000);
	const blocks = parse(`<!-- vt:acme/rating -->${marks}<!-- /vt:acme/rating -->`);
	expect(processorTime(() => updateFootnotesFromMeta(blocks, footnotes()))).toBeLessThan(1000);
});
