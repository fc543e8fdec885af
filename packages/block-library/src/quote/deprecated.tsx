import {
	type AttributesOf,
	earlierVersion,
	type Block,
	type BlockAttributeValues,
	type BlockDeprecation,
	type BlockSupports,
	__unstableGetBlockProps as getBlockProps,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
} from '@veltrane/blocks';
import type { ReactNode } from 'react';
import { Citation, Paragraphs, quotedParagraphs } from '../text/quotation';
import { asTextAlign, isTextAligned, migrateTextAlign } from '../text/align';
import { color, typography } from '../text/supports';
import { migrateToQuoteV2 } from './migrate';

const attributes = {
	value: { ...quotedParagraphs, default: '' },
	// Only the quote's own citation is selected, since the quoted text may contain another one.
	citation: { type: 'string', source: 'html', selector: 'blockquote > cite', default: '' },
	align: { type: 'string' },
} as const;

/** The first versions saved the style of a quote as a number. */
const withStyle = { ...attributes, style: { type: 'number', default: 1 } } as const;

type Earlier = Omit<AttributesOf<typeof attributes>, 'style'> & { style?: unknown };

const hasNumber = ({ style }: Earlier): boolean => typeof style === 'number';

const __experimentalDefaultControls = { fontSize: true, fontAppearance: true };

const supportsOfBlocks: BlockSupports = {
	anchor: true,
	html: false,
	__experimentalOnEnter: true,
	__experimentalOnMerge: true,
	typography: { ...typography, __experimentalDefaultControls },
	color: { ...color, heading: true },
};

function migrate(values: Earlier): [BlockAttributeValues, Block[]] {
	const [migrated, innerBlocks] = migrateToQuoteV2(values);
	return [migrateTextAlign(migrated), innerBlocks];
}

const getAlignmentClass = ({ align }: Earlier) => align && `has-text-align-${align}`;

const saveAligned =
	(getClassName: (values: Earlier) => string | undefined, tagName?: 'footer') =>
	({ attributes: values }: { attributes: Earlier }): ReactNode => (
		<blockquote className={getClassName(values)} style={{ textAlign: asTextAlign(values.align) }}>
			<Paragraphs>{values.value}</Paragraphs>
			<Citation tagName={tagName}>{values.citation}</Citation>
		</blockquote>
	);

/** The earlier versions of the quote, the latest first. */
export const deprecated: readonly BlockDeprecation[] = [
	earlierVersion({
		attributes,
		supports: supportsOfBlocks,
		isEligible: isTextAligned,
		migrate: migrateTextAlign,
		save({ attributes: values }) {
			const { children, ...props } = getInnerBlocksProps(
				getBlockProps({ className: getAlignmentClass(values) }),
			);
			return (
				<blockquote {...props}>
					{children as ReactNode}
					<Citation>{values.citation}</Citation>
				</blockquote>
			);
		},
	}),
	earlierVersion({
		attributes: { ...attributes, style: { type: ['object', 'number'] } },
		supports: {
			anchor: true,
			__experimentalSlashInserter: true,
			typography: {
				fontSize: true,
				lineHeight: true,
				__experimentalFontStyle: true,
				__experimentalFontWeight: true,
				__experimentalLetterSpacing: true,
				__experimentalTextTransform: true,
				__experimentalDefaultControls,
			},
		},
		migrate,
		save: ({ attributes: values }) =>
			// A quote with a number for its style was saved by one of the versions below.
			hasNumber(values) ? null : (
				<blockquote {...getBlockProps({ className: getAlignmentClass(values) })}>
					<Paragraphs>{values.value}</Paragraphs>
					<Citation>{values.citation}</Citation>
				</blockquote>
			),
	}),
	earlierVersion({
		attributes: { ...attributes, style: { type: 'number' } },
		migrate,
		save: (block) => (hasNumber(block.attributes) ? null : saveAligned(() => undefined)(block)),
	}),
	earlierVersion({
		attributes: withStyle,
		migrate({ style, className, ...values }) {
			const names = [className, style === 2 && 'is-style-large'].filter(Boolean).join(' ');
			return migrate({ ...values, ...(names && { className: names }) });
		},
		save: saveAligned(({ style }) => (style === 2 ? 'is-large' : '')),
	}),
	earlierVersion({
		attributes: {
			...withStyle,
			citation: { ...attributes.citation, selector: 'footer' },
		},
		migrate: ({ style: _style, ...values }) => migrate(values),
		save: saveAligned(({ style }) => `blocks-quote-style-${style}`, 'footer'),
	}),
];
