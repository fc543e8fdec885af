/*
 * Registers block types with various supports and checks the attributes they gain, the alignments
 * they offer and what blocks keep when they are transformed. Registration is global, so `register`
 * numbers its types unless a test needs a certain name. The helpers for alignments and empty
 * values are called directly, without a block type.
 */
import {
	type Block,
	type BlockAttributeSchemas,
	type BlockSupports,
	createBlock,
	registerBlockType,
	switchToBlockType,
} from '@veltrane/blocks';
import { expect, test } from 'vitest';
import { cleanEmptyObject } from '.';
import { getValidAlignments } from './features/align';

/**
 * Keeps the names apart, as a name that is already registered is refused: `test/any-0`, then
 * `test/any-1`.
 */
let count = 0;

function register(supports: BlockSupports, attributes: BlockAttributeSchemas = {}, name?: string) {
	const type = { title: 'Any', category: 'text', attributes, supports, save: () => null };
	return registerBlockType(name ?? `test/any-${count++}`, type)!;
}

// The order of the keys counts, as they are compared as lists. Gradients alone still bring
// `backgroundColor` and `textColor`, which the colour feature declares together. With `text` and
// `background` off, `style` remains, because its feature accepts any truthy `color`.
test.each<[string, BlockSupports, string[]]>([
	['nothing but a class of its own', {}, ['className']],
	['not even that', { customClassName: false }, []],
	['an alignment and an anchor', { align: true, anchor: true }, ['align', 'anchor', 'className']],
	['colours', { color: true }, ['className', 'style', 'backgroundColor', 'textColor']],
	[
		'gradients alone',
		{ color: { text: false, background: false, gradients: true } },
		['className', 'style', 'backgroundColor', 'textColor', 'gradient'],
	],
	['no colours', { color: { text: false, background: false } }, ['className', 'style']],
	['a font size', { typography: { fontSize: true } }, ['className', 'style', 'fontSize']],
	['a family that no preset has', { typography: { fontFamily: true } }, ['className']],
	['a layout', { __experimentalLayout: true }, ['className', 'layout']],
	['settings of its own', { __experimentalSettings: true }, ['className', 'settings']],
])('a type that supports %s', (_name, supports, keys) => {
	expect(Object.keys(register(supports).attributes)).toEqual([...keys, 'lock', 'metadata']);
});

test('a type keeps what it says of attributes itself, but for the class', () => {
	const own = { type: 'string', default: 'center' };
	const { attributes, apiVersion } = register(
		{ align: true, anchor: true, color: true, lightBlockWrapper: true },
		{ align: own, textColor: own, anchor: { default: 'x' }, className: own },
	);
	// `align` and `textColor` have a `type` and stay as declared. `anchor` has none, so its
	// default is merged over the feature's schema. `className` is replaced as a whole, so its
	// default is gone.
	expect(attributes).toMatchObject({ align: own, textColor: own, className: { type: 'string' } });
	expect(attributes.className).not.toHaveProperty('default');
	expect(attributes.anchor).toMatchObject({ default: 'x', type: 'string', attribute: 'id' });
	expect(apiVersion).toBe(2);
});

// The first version has no supports and doesn't take over `color` from the current type. In the
// second, `fontSize` counts although it is outside `typography`, and `className: false` leaves the
// attribute alone, which depends on `customClassName`.
test('earlier versions of a type gain attributes too, whatever their supports say', () => {
	const save = () => null;
	const { deprecated } = registerBlockType('test/versions', {
		title: 'Any',
		category: 'text',
		supports: { color: true },
		save,
		deprecated: [{ save }, { save, supports: { fontSize: true, className: false } }],
	})!;
	expect(deprecated!.map(({ attributes }) => Object.keys(attributes!))).toEqual([
		['className', 'lock', 'metadata'],
		['className', 'style', 'fontSize', 'lock', 'metadata'],
	]);
});

test.each<[unknown, boolean, string[]]>([
	[true, true, ['left', 'center', 'right', 'wide', 'full']],
	[true, false, ['left', 'center', 'right']],
	[['wide', 'left', 'odd'], false, ['left', 'wide']],
	[undefined, true, []],
])('alignments of %j, with wide ones: %s', (support, hasWide, expected) => {
	// The result follows the fixed order of alignments, not that of the support, and drops unknown
	// names such as "odd". A listed "wide" stays even if `hasWide` is false, which limits only the
	// support `true`.
	expect(getValidAlignments(support, hasWide)).toEqual(expected);
});

test('phones offer no wide headings, also to types that list them', () => {
	// The name matters here: wide alignments are removed only from the types that
	// `WIDE_ALIGNMENTS` excludes.
	const { supports } = register({ align: ['wide', 'left'] }, {}, 'core/heading');
	expect(supports).toMatchObject({ align: ['left'], alignWide: false });
});

const transforms = (to: string) => ({
	transforms: {
		to: [
			{
				type: 'block' as const,
				isMultiBlock: true,
				blocks: [to],
				// Sets nothing but a gradient, so other attributes in the result must have been
				// carried over from the sources.
				transform: (all: object[]) => all.map(() => createBlock(to, { gradient: 'own' })),
			},
			{
				type: 'block' as const,
				isMultiBlock: true,
				blocks: ['test/group'],
				// Wraps all sources in one new block, so no single source matches the result.
				__experimentalConvert: (blocks: Block[]) => createBlock('test/group', {}, blocks),
			},
		],
	},
});

test('a transformation keeps the colours and sizes that the new type supports', () => {
	const type = { title: 'Any', category: 'text', save: () => null };
	const typography = { fontSize: true };
	const supports = { color: { gradients: true }, typography };
	registerBlockType('test/from', { ...type, supports, ...transforms('test/to') });
	registerBlockType('test/to', {
		...type,
		supports: { color: { background: false, gradients: true }, typography },
	});
	// The group supports the same as the sources, so its empty attributes below aren't due to a
	// lack of support.
	registerBlockType('test/group', { ...type, supports });
	const style = { color: { text: '#111111', background: '#eeeeee' }, spacing: { margin: '0' } };
	const sources = [
		createBlock('test/from', { style, fontSize: 'large' }),
		createBlock('test/from', { textColor: 'red', backgroundColor: 'blue', gradient: '' }),
	];
	const attributesAs = (name: string) =>
		switchToBlockType(sources, name)!.map(({ attributes }) => attributes);
	// `test/to` has no background colours, so "#eeeeee" and "blue" are dropped, as is the margin.
	// The second source's empty gradient doesn't replace "own".
	expect(attributesAs('test/to')).toEqual([
		{ gradient: 'own', style: { color: { text: '#111111' } }, fontSize: 'large' },
		{ gradient: 'own', textColor: 'red' },
	]);
	expect(attributesAs('test/group')).toEqual([{}]);
});

test.each<[unknown, unknown]>([
	[{ a: { b: {} }, c: undefined }, undefined],
	[
		{ a: {}, b: null, c: 0, d: '', e: [], f: false },
		{ b: null, c: 0, d: '', e: [], f: false },
	],
	['', ''],
	[[{}], [{}]],
])('%j without what is empty', (value, expected) => {
	expect(cleanEmptyObject(value)).toEqual(expected);
});
