import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { __, isRTL } from '@veltrane/i18n';
import { paragraph as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';
import clsx from 'clsx';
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

/** A large first letter needs the text to start beside it. */
const hasDropCap = ({ align, dropCap }: ParagraphAttributes): boolean =>
	dropCap && align !== 'center' && align !== (isRTL() ? 'left' : 'right');

export const settings: BlockSettings<ParagraphAttributes> = {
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
	deprecated,
	merge: mergeContent,
	save({ attributes }) {
		const { align, content, direction } = attributes;
		const className = clsx({
			'has-drop-cap': hasDropCap(attributes),
			[`has-text-align-${align}`]: align,
		});
		return (
			<p {...getBlockProps({ className, dir: direction })}>
				<RawHTML>{content}</RawHTML>
			</p>
		);
	},
};
