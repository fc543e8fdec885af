import {
	type AttributesByName,
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
	createBlock,
	getBlockAttributes,
} from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import { __, sprintf } from '@veltrane/i18n';
import { heading as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';
import { getTextAlign, mergeContent } from '../text/content';
import { getTransformedMetadata, keepContentBinding } from '../text/transformed-metadata';
import { color, spacing, typography } from '../text/supports';
import { deprecated } from './deprecated';
import type { ParagraphAttributes } from '../paragraph';

export const LEVELS = [1, 2, 3, 4, 5, 6] as const;
export const HEADING_ELEMENTS = 'h1,h2,h3,h4,h5,h6';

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

const transformTo = <Name extends 'core/heading' | 'core/paragraph'>(
	name: Name,
	attributes: Partial<AttributesByName[Name]>,
) =>
	createBlock<string>(name, {
		...attributes,
		metadata: getTransformedMetadata(attributes.metadata, name, keepContentBinding),
	});

export const settings: BlockSettings<HeadingAttributes> = {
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
		if (context === 'accessibility') {
			return hasText
				? /* translators: accessibility text. 1: heading level. 2: heading content. */
					sprintf(__('Level %1$s. %2$s'), level, String(content))
				: /* translators: accessibility text. %s: heading level. */
					sprintf(__('Level %s. Empty.'), level);
		}
		return undefined;
	},
	transforms: {
		from: [
			{
				type: 'block',
				isMultiBlock: true,
				blocks: ['core/paragraph'],
				transform: (paragraphs: readonly ParagraphAttributes[]) =>
					paragraphs.map(({ content, anchor, align, metadata: own }) =>
						transformTo('core/heading', { content, anchor, textAlign: align, metadata: own }),
					),
			},
			{
				type: 'raw',
				selector: HEADING_ELEMENTS,
				schema: ({
					phrasingContentSchema,
					isPaste,
				}: {
					phrasingContentSchema: object;
					isPaste: boolean;
				}) => {
					const element = {
						children: phrasingContentSchema,
						attributes: isPaste ? [] : ['style', 'id'],
					};
					return Object.fromEntries(LEVELS.map((level) => [`h${level}`, element]));
				},
				transform(node: HtmlElement) {
					const textAlign = getTextAlign(node);
					return createBlock('core/heading', {
						...getBlockAttributes('core/heading', node.outerHTML),
						level: Number(node.localName.slice(1)),
						...(textAlign && { textAlign }),
					});
				},
			},
			...LEVELS.map((level) => ({
				type: 'prefix' as const,
				prefix: '#'.repeat(level),
				transform: (content: string) => createBlock('core/heading', { level, content }),
			})),
			...LEVELS.map((level) => ({
				type: 'enter' as const,
				regExp: new RegExp(`^/(h|H)${level}$`),
				transform: () => createBlock('core/heading', { level }),
			})),
		],
		to: [
			{
				type: 'block',
				isMultiBlock: true,
				blocks: ['core/paragraph'],
				transform: (headings: readonly HeadingAttributes[]) =>
					headings.map(({ content, textAlign, metadata: own }) =>
						transformTo('core/paragraph', { content, align: textAlign, metadata: own }),
					),
			},
		],
	},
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
