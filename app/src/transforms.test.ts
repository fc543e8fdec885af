import { store as blockEditorStore } from '@veltrane/block-editor/store';
import {
	type Block,
	type BlockAttributeValues,
	createBlock,
	getBlockSupport,
	getBlockType,
	getBlockTypes,
	parse,
	serialize,
	switchToBlockType,
} from '@veltrane/blocks';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { extendVideoBlock } from '@veltrane/reelix/models';
import { expect, it } from 'vitest';
import { createFullBlock } from './testing/full-block';
import { registerEveryBlock } from './testing';

registerEveryBlock();
extendVideoBlock();

/** The attributes of each style, how it appears in a saved post, and the block support that it requires. */
const LOOKS: readonly [attributes: BlockAttributeValues, mark: string, support?: string][] = [
	[{ textColor: 'red' }, 'has-red-color', 'color.text'],
	[{ style: { color: { text: '#112233' } } }, 'color:#112233', 'color.text'],
	[{ backgroundColor: 'blue' }, 'has-blue-background-color', 'color.background'],
	[{ gradient: 'dusk' }, 'has-dusk-gradient-background', 'color.gradients'],
	[{ fontSize: 'large' }, 'has-large-font-size'],
	[{ fontFamily: 'serif' }, 'has-serif-font-family'],
	[{ style: { typography: { lineHeight: '2' } } }, 'line-height:2', 'typography.lineHeight'],
	[{ align: 'wide' }, 'alignwide'],
	[{ align: 'right' }, 'alignright'],
	[{ align: 'right', textAlign: 'right' }, 'has-text-align-right'],
	[{ anchor: 'here' }, 'id="here"'],
	[{ metadata: { name: 'Intro' } }, '"name":"Intro"'],
	[{ alt: 'Boat', mediaAlt: 'Boat' }, 'alt="Boat"'],
];

let count = 0;
const word = () => `w${++count}w`;
const create = (name: string, look?: BlockAttributeValues) => createFullBlock(name, word, look);

const wordsIn = (html: string): string[] => html.match(/w\d+w/g) ?? [];

const { getBlockTransformItems } = createRegistry([blockEditorStore], defaultRegistry).select(
	blockEditorStore,
);

const supports = (name: string, support: string): boolean => {
	const [group = '', feature = ''] = support.split('.');
	const features = getBlockSupport(name, group) as Record<string, boolean> | undefined;
	return features !== undefined && features[feature] !== false;
};

/** Lists what a block loses when it is transformed into another type that could have kept it. */
function findLosses(block: Block, target: string): string[] {
	const become = (source: Block): string => serialize(switchToBlockType(source, target) ?? []);
	const after = become(block);
	const lostWords = wordsIn(serialize([block])).filter((each) => !after.includes(each));
	const lostLooks = LOOKS.filter(([look, mark, feature]) => {
		const looking = { ...block, attributes: { ...block.attributes, ...look } };
		const canHold = [looking, create(target, look)].every(
			(each) => serialize([each]).includes(mark) && (!feature || supports(each.name, feature)),
		);
		return canHold && !become(looking).includes(mark);
	});
	const isSound = parse(after).every(({ isValid }) => isValid || !block.isValid);
	return [...lostWords, ...lostLooks.map(([, mark]) => mark), ...(isSound ? [] : [after])];
}

const samples: [string, Block][] = getBlockTypes()
	// Leaves out the variants of the social link, which are one block type under the names of many services.
	.filter(({ name }) => !name.startsWith('core/social-link-'))
	.map(({ name }) => [name, create(name)]);
samples.push(
	['a hosted film', createBlock<string>('core/video', { guid: word(), caption: word() })],
	['a quoted heading', createBlock('core/quote', {}, [create('core/heading')])],
);

const torn = (name: string, html: string) =>
	parse(`<!-- vt:${name} -->${html}<!-- /vt:${name} -->`)[0]!;
samples.push(
	['a damaged heading', torn('heading', `<div>${word()}</div>`)],
	[
		'a list with a damaged item',
		torn(
			'list',
			`<ul class="vt-block-list"><!-- vt:list-item --><div>${word()}</div><!-- /vt:list-item --></ul>`,
		),
	],
);

it.each(samples)('%s loses nothing that its new type can hold', (_name, block) => {
	const targets = getBlockTransformItems(block).map(({ id }) => id);
	const losses = targets.map((target) => [target, findLosses(block, target)]);
	expect(losses.filter(([, lost]) => lost!.length > 0)).toEqual([]);
});

it('gives no type a style that only another has', () => {
	const stray = samples.flatMap(([name, block]) =>
		(getBlockType(block.name)?.styles ?? []).flatMap((style) => {
			const className = `mine is-style-${style.name}`;
			const styled = { ...block, attributes: { ...block.attributes, className } };
			return getBlockTransformItems(styled)
				.filter(({ id }) => !getBlockType(id)!.styles.some((other) => other.name === style.name))
				.filter(({ id }) =>
					switchToBlockType(styled, id)?.some(
						(made) =>
							made.name === id && made.attributes.className?.includes(`is-style-${style.name}`),
					),
				)
				.map(({ id }) => `${name} to ${id}: ${style.name}`);
		}),
	);
	expect(stray).toEqual([]);
});
