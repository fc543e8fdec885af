import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { __, sprintf } from '@veltrane/i18n';
import { heading as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';
import { mergeContent } from '../text/content';
import { color, spacing, typography } from '../text/supports';
import { deprecated } from './deprecated';
import { HEADING_ELEMENTS } from './levels';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/heading',
	title: 'Heading',
	category: 'text',
	description:
		'Introduce new sections and organize content to help visitors (and search engines) understand the structure of your content.',
	keywords: ['title', 'subtitle'],
	textdomain: 'default',
	attributes: {
		textAlign: { type: 'string' },
		content: {
			type: 'rich-text',
			source: 'rich-text',
			selector: HEADING_ELEMENTS,
			__experimentalRole: 'content',
		},
		level: { type: 'number', default: 2 },
		placeholder: { type: 'string' },
	},
	supports: {
		align: ['wide', 'full'],
		anchor: true,
		className: true,
		splitting: true,
		color,
		spacing,
		typography: { ...typography, __experimentalWritingMode: true },
		__unstablePasteTextInline: true,
		__experimentalSlashInserter: true,
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type HeadingAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<HeadingAttributes> = {
	isBindable: true,
	icon,
	get example() {
		return { attributes: { content: __('Notes from the lighthouse'), level: 2 } };
	},
	__experimentalLabel({ content, level, metadata: own }, { context }) {
		const customName: string | undefined = own?.name;
		const hasText = String(content ?? '').trim().length > 0;
		if (context === 'list-view' && (customName || hasText)) {
			return customName || content;
		}
		if (context === 'kind') {
			return sprintf(
				/* translators: %d: heading level. */
				__('Heading %d'),
				level,
			);
		}
		if (context === 'accessibility') {
			return hasText
				? /* translators: accessibility text. 1: heading level. 2: heading content. */
					sprintf(__('Level %1$s. %2$s'), level, String(content))
				: /* translators: accessibility text. %s: heading level. */
					sprintf(__('Level %s. Empty.'), level);
		}
		return undefined;
	},
	transforms,
	deprecated,
	merge: mergeContent,
	save({ attributes: { textAlign, content, level } }) {
		const Tag = `h${level as 1}` as const;
		const className = textAlign && `has-text-align-${textAlign}`;
		return (
			<Tag {...getBlockProps({ className })}>
				<RawHTML>{content}</RawHTML>
			</Tag>
		);
	},
};
