import type { BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { classic as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';

export const metadata: BlockMetadata = {
	apiVersion: 3,
	name: 'core/freeform',
	title: 'Classic',
	category: 'text',
	description: 'Use the classic Veltrane editor.',
	textdomain: 'default',
	attributes: { content: { type: 'string', source: 'raw' } },
	supports: { className: false, customClassName: false, reusable: false },
};

export const settings: BlockSettings = {
	icon,
	save: ({ attributes: { content } }) => <RawHTML>{content}</RawHTML>,
};
