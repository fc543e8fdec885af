import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSave,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
} from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { list as icon } from '@veltrane/icons';
import { color, spacing, typography } from '../text/supports';
import { getDeprecated } from './deprecated';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/list',
	title: 'List',
	category: 'text',
	allowedBlocks: ['core/list-item'],
	description: 'Create a bulleted or numbered list.',
	keywords: ['bullet list', 'ordered list', 'numbered list'],
	textdomain: 'default',
	attributes: {
		ordered: { type: 'boolean', default: false, __experimentalRole: 'content' },
		// The items as markup, in lists from before items were blocks.
		values: {
			type: 'string',
			source: 'html',
			selector: 'ol,ul',
			multiline: 'li',
			__unstableMultilineWrapperTags: ['ol', 'ul'],
			default: '',
			__experimentalRole: 'content',
		},
		type: { type: 'string' },
		start: { type: 'number' },
		reversed: { type: 'boolean' },
		placeholder: { type: 'string' },
	},
	supports: {
		anchor: true,
		html: false,
		typography,
		color,
		spacing,
		__unstablePasteTextInline: true,
		__experimentalOnMerge: true,
		__experimentalSlashInserter: true,
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type ListAttributes = AttributesOf<typeof metadata.attributes>;

const save: BlockSave<ListAttributes> = ({ attributes: { ordered, type, reversed, start } }) => {
	const Tag = ordered ? 'ol' : 'ul';
	const listStyleType = ordered && type !== 'decimal' ? type : undefined;
	return (
		<Tag {...getInnerBlocksProps(getBlockProps({ reversed, start, style: { listStyleType } }))} />
	);
};

export const settings: BlockSettings<ListAttributes> = {
	splitsInto: ['core/paragraph', 'core/heading'],
	icon,
	get example() {
		const names = [__('Bell'), __('Compass'), __('Lantern'), __('Logbook'), __('Spyglass')];
		return {
			innerBlocks: names.map((content) => ({ name: 'core/list-item', attributes: { content } })),
		};
	},
	transforms,
	deprecated: getDeprecated(metadata.attributes, save),
	save,
};
