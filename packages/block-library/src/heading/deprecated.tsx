import { getColorClassName } from '@veltrane/block-editor/supports';
import {
	type AttributesOf,
	earlierVersion,
	type BlockAttributeValues,
	type BlockDeprecation,
	type BlockSave,
	type BlockSaveProps,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { clsx } from 'clsx';
import { isTextAligned, migrateTextAlign } from '../text/align';

const attributes = {
	content: { type: 'string', source: 'html', selector: 'h1,h2,h3,h4,h5,h6', default: '' },
	level: { type: 'number', default: 2 },
	placeholder: { type: 'string' },
} as const;
const aligned = { ...attributes, align: { type: 'string' } } as const;
const colored = {
	...aligned,
	customTextColor: { type: 'string' },
	textColor: { type: 'string' },
} as const;

type Earlier = AttributesOf<typeof colored>;

function migrateColor({ customTextColor, ...others }: Earlier): BlockAttributeValues {
	return customTextColor ? { ...others, style: { color: { text: customTextColor } } } : others;
}

interface ElementProps {
	level: number;
	content: string;
	[property: string]: unknown;
}

function HeadingElement({ level, content, ...props }: ElementProps) {
	const Tag = `h${level as 1}` as const;
	return (
		<Tag {...props}>
			<RawHTML>{content}</RawHTML>
		</Tag>
	);
}

const saveColored = (marks: { color?: boolean; alignment?: boolean }): BlockSave<Earlier> =>
	function save({ attributes: values }: BlockSaveProps<Earlier>) {
		const { align, content, customTextColor, level, textColor } = values;
		const colorClass = getColorClassName('color', textColor);
		const className = clsx(colorClass, {
			'has-text-color': marks.color && (textColor || customTextColor),
			[`has-text-align-${align}`]: marks.alignment && align,
		});
		const style = {
			color: colorClass ? undefined : customTextColor,
			textAlign: marks.alignment ? undefined : align,
		};
		return HeadingElement({ level, content, className: className || undefined, style });
	};

const anchored = { className: false, anchor: true };
const migrateColored = (values: Earlier) => migrateColor(migrateTextAlign(values));

/** The earlier versions of the heading, the latest first. */
export const deprecated: readonly BlockDeprecation[] = [
	earlierVersion({
		supports: {
			align: ['wide', 'full'],
			anchor: true,
			className: false,
			color: {
				gradients: true,
				link: true,
				__experimentalDefaultControls: { background: true, text: true },
			},
			spacing: { margin: true, padding: true },
			typography: {
				fontSize: true,
				lineHeight: true,
				__experimentalFontFamily: true,
				__experimentalFontStyle: true,
				__experimentalFontWeight: true,
				__experimentalLetterSpacing: true,
				__experimentalTextTransform: true,
				__experimentalTextDecoration: true,
				__experimentalDefaultControls: {
					fontSize: true,
					fontAppearance: true,
					textTransform: true,
				},
			},
			__experimentalSelector: 'h1,h2,h3,h4,h5,h6',
			__unstablePasteTextInline: true,
			__experimentalSlashInserter: true,
		},
		attributes: { ...attributes, textAlign: { type: 'string' } },
		save({ attributes: { textAlign, content, level } }) {
			const className = textAlign && `has-text-align-${textAlign}`;
			return HeadingElement({ level, content, ...getBlockProps({ className }) });
		},
	}),
	earlierVersion({
		supports: {
			align: ['wide', 'full'],
			anchor: true,
			className: false,
			color: { link: true },
			fontSize: true,
			lineHeight: true,
			__experimentalSelector: Object.fromEntries(
				[1, 2, 3, 4, 5, 6].map((level) => [`core/heading/h${level}`, `h${level}`]),
			),
			__unstablePasteTextInline: true,
		},
		attributes: aligned,
		isEligible: isTextAligned,
		migrate: migrateTextAlign,
		save({ attributes: { align, content, level } }) {
			const className = align && `has-text-align-${align}`;
			return HeadingElement({ level, content, ...getBlockProps({ className }) });
		},
	}),
	earlierVersion({
		supports: anchored,
		attributes: colored,
		migrate: migrateColored,
		save: saveColored({ color: true, alignment: true }),
	}),
	earlierVersion({
		supports: anchored,
		attributes: colored,
		migrate: migrateColored,
		save: saveColored({ alignment: true }),
	}),
	earlierVersion({
		supports: anchored,
		attributes: colored,
		migrate: migrateColored,
		save: saveColored({}),
	}),
];
