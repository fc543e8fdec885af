import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	earlierVersion,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { __, isRTL } from '@veltrane/i18n';
import { paragraph as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';
import { mergeContent } from '../text/content';
import { color, spacing, typography } from '../text/supports';
import { deprecated } from './deprecated';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/paragraph',
	title: 'Paragraph',
	category: 'text',
	description: 'Start with the basic building block of all narrative.',
	keywords: ['text'],
	textdomain: 'default',
	attributes: {
		align: { type: 'string' },
		content: {
			type: 'rich-text',
			source: 'rich-text',
			selector: 'p',
			__experimentalRole: 'content',
		},
		dropCap: { type: 'boolean', default: false },
		placeholder: { type: 'string' },
		direction: { type: 'string', enum: ['ltr', 'rtl'] },
	},
	supports: {
		splitting: true,
		anchor: true,
		className: false,
		color,
		spacing,
		typography: { ...typography, __experimentalWritingMode: true },
		__experimentalSelector: 'p',
		__unstablePasteTextInline: true,
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type ParagraphAttributes = AttributesOf<typeof metadata.attributes>;

function saveParagraph(
	{ align, content, direction, dropCap }: ParagraphAttributes,
	isRightToLeft: boolean,
): ReactNode {
	const className = clsx({
		// A drop cap stands at the start of the first line, so the text must be aligned to that side.
		'has-drop-cap': dropCap && align !== 'center' && align !== (isRightToLeft ? 'left' : 'right'),
		[`has-text-align-${align}`]: align,
	});
	return (
		<p {...getBlockProps({ className, dir: direction })}>
			<RawHTML>{content}</RawHTML>
		</p>
	);
}

/** Reads paragraphs that were saved by an editor whose language is written in the opposite direction. */
const mirrored = earlierVersion({
	attributes: metadata.attributes,
	supports: metadata.supports,
	isStillWritten: true,
	save: ({ attributes }) => saveParagraph(attributes, !isRTL()),
});

export const settings: BlockSettings<ParagraphAttributes> = {
	isBindable: true,
	icon,
	get example() {
		return {
			attributes: {
				content: __(
					'The lighthouse keeper wrote one line a day, and on some days the line was only the weather.',
				),
			},
		};
	},
	__experimentalLabel({ content, metadata: own }, { context }) {
		const customName: string | undefined = own?.name;
		if (context === 'list-view') {
			return customName;
		}
		if (context === 'accessibility') {
			return customName || (content?.length > 0 ? content : __('Empty'));
		}
		return undefined;
	},
	transforms,
	deprecated: [mirrored, ...deprecated],
	merge: mergeContent,
	save: ({ attributes }) => saveParagraph(attributes, isRTL()),
};
