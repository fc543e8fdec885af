import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { more as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/more',
	title: 'More',
	category: 'design',
	description: 'Content before this block will be shown in the excerpt on your archives page.',
	keywords: ['read more'],
	textdomain: 'default',
	attributes: {
		customText: { type: 'string', default: '' },
		noTeaser: { type: 'boolean', default: false },
	},
	supports: {
		customClassName: false,
		className: false,
		html: false,
		multiple: false,
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type MoreAttributes = AttributesOf<typeof metadata.attributes>;

/** Escapes the characters of a text that would end the comment around it, or begin the comment of a block. */
const toCommentText = (text: string): string =>
	text.replace(/(--!?)>/g, '$1&gt;').replace(/<!--/g, '&lt;!--');

export const settings: BlockSettings<MoreAttributes> = {
	icon,
	example: {},
	__experimentalLabel({ customText, metadata: own }, { context }) {
		return context === 'list-view'
			? own?.name
			: context === 'accessibility'
				? customText
				: undefined;
	},
	transforms,
	save: ({ attributes: { customText, noTeaser } }) => (
		<RawHTML>
			{`<!--more${customText && ` ${toCommentText(customText)}`}-->${noTeaser ? '\n<!--noteaser-->' : ''}`}
		</RawHTML>
	),
};
