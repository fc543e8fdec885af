import {
	type Block,
	type BlockMetadata,
	type BlockSettings,
	cloneBlock,
	createBlock,
} from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { group as icon } from '@veltrane/icons';
import { deprecated } from './deprecated';
import { type GroupAttributes, attributes, save, supports } from './format';
import { getVariations } from './variations';

export const metadata = {
	apiVersion: 3,
	name: 'core/group',
	title: 'Group',
	category: 'design',
	description: 'Gather blocks in a layout container.',
	keywords: ['container', 'wrapper', 'row', 'section'],
	textdomain: 'default',
	attributes,
	supports,
} as const satisfies BlockMetadata;

/** Puts blocks into a new group, which gets the widest alignment that one of the blocks has. */
const gather = (blocks: readonly Block[]): Block =>
	createBlock(
		'core/group',
		{
			align: ['full', 'wide'].find((align) =>
				blocks.some((block) => block.attributes.align === align),
			),
			layout: { type: 'constrained' },
		},
		blocks.map((block) => cloneBlock(block, {}, block.innerBlocks)),
	);

export const settings: BlockSettings<GroupAttributes> = {
	icon,
	get example() {
		const lines = [
			[__('One.'), '#cf2e2e'],
			[__('Two.'), '#ff6900'],
			[__('Three.'), '#fcb900'],
			[__('Four.'), '#00d084'],
			[__('Five.'), '#0693e3'],
			[__('Six.'), '#9b51e0'],
		];
		return {
			innerBlocks: lines.map(([content, customTextColor]) => ({
				name: 'core/paragraph',
				attributes: { content, customTextColor, fontSize: 'large' },
			})),
		};
	},
	get variations() {
		return getVariations();
	},
	transforms: {
		from: [{ type: 'block', isMultiBlock: true, blocks: ['*'], __experimentalConvert: gather }],
	},
	deprecated,
	save,
};
