import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { classic as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';

export const metadata = {
	apiVersion: 3,
	name: 'core/freeform',
	title: 'Classic',
	category: 'text',
	description: 'Use the classic Veltrane editor.',
	textdomain: 'default',
	attributes: { content: { type: 'string', source: 'raw' } },
	supports: {
		className: false,
		customClassName: false,
		reusable: false,
		// Classic content comes from older posts and is never inserted.
		inserter: false,
	},
} as const satisfies BlockMetadata;

export type FreeformAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<FreeformAttributes> = {
	outline: 'compact',
	icon,
	save: ({ attributes: { content } }) => <RawHTML>{content}</RawHTML>,
};
