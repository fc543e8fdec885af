import { getColorClassName, getFontSizeClass } from '@veltrane/block-editor/supports';
import {
	type AttributesOf,
	earlierVersion,
	type BlockAttributeValues,
	type BlockDeprecation,
	type BlockSave,
	type BlockSaveProps,
} from '@veltrane/blocks';
import { type HtmlNode, createBody, isElement, isPhrasingContent } from '@veltrane/html';
import { isRTL } from '@veltrane/i18n';
import { RawHTML } from '@veltrane/markup';
import { clsx } from 'clsx';
import { asTextAlign } from '../text/align';

const supports = { className: false };

const shared = {
	align: { type: 'string' },
	dropCap: { type: 'boolean', default: false },
	placeholder: { type: 'string' },
	textColor: { type: 'string' },
	backgroundColor: { type: 'string' },
	fontSize: { type: 'string' },
	direction: { type: 'string', enum: ['ltr', 'rtl'] },
	style: { type: 'object' },
} as const;

const { style: _style, ...named } = shared;

const withCustomValues = {
	...named,
	content: { type: 'string', source: 'html', selector: 'p', default: '' },
	customTextColor: { type: 'string' },
	customBackgroundColor: { type: 'string' },
	customFontSize: { type: 'number' },
} as const;

type Earlier = AttributesOf<typeof withCustomValues>;

/** Moves custom colours and font sizes to `style`, where all blocks have them now. */
function migrateCustomValues({
	customTextColor,
	customBackgroundColor,
	customFontSize,
	...attributes
}: Earlier): BlockAttributeValues {
	const style: BlockAttributeValues = {};
	if (customTextColor || customBackgroundColor) {
		style.color = {
			...(customTextColor && { text: customTextColor }),
			...(customBackgroundColor && { background: customBackgroundColor }),
		};
	}
	if (customFontSize) {
		style.typography = { fontSize: customFontSize };
	}
	return Object.keys(style).length > 0 ? { ...attributes, style } : attributes;
}

const getClasses = ({ textColor, backgroundColor, fontSize }: Earlier) => ({
	color: getColorClassName('color', textColor),
	background: getColorClassName('background-color', backgroundColor),
	size: getFontSizeClass(fontSize),
});

const Text = ({ children }: { children: string }) => <RawHTML>{children}</RawHTML>;

/**
 * Whether the markup can be the content of a paragraph. The first version saved only the content, without a
 * `p` element, so without this check any markup would match that version.
 */
function isInline(html: string): boolean {
	const check = (node: HtmlNode): boolean =>
		!isElement(node) || (isPhrasingContent(node) && node.childNodes.every(check));
	return createBody(html).childNodes.every(check);
}

const startsWithHash = (color: unknown): string | undefined =>
	typeof color === 'string' && color.startsWith('#') ? color : undefined;

/** Returns a `save` that writes colours and sizes of the theme as classes, and custom ones as styles. */
const saveWithCustomValues = (isAlignedByClass: boolean): BlockSave<Earlier> =>
	function save({ attributes }: BlockSaveProps<Earlier>) {
		const { align, content, dropCap, direction } = attributes;
		const { customTextColor, customBackgroundColor, customFontSize } = attributes;
		const { color, background, size } = getClasses(attributes);
		const className = clsx(
			{
				'has-text-color': attributes.textColor || customTextColor,
				'has-background': attributes.backgroundColor || customBackgroundColor,
				'has-drop-cap': dropCap,
				[`has-text-align-${align}`]: isAlignedByClass && align,
			},
			size,
			color,
			background,
		);
		const style = {
			backgroundColor: background ? undefined : customBackgroundColor,
			color: color ? undefined : customTextColor,
			fontSize: size ? undefined : customFontSize,
			textAlign: isAlignedByClass ? undefined : asTextAlign(align),
		};
		return (
			<p className={className || undefined} style={style} dir={direction}>
				<Text>{content}</Text>
			</p>
		);
	};

/** The earlier versions of the paragraph, the latest first. */
export const deprecated: readonly BlockDeprecation[] = [
	earlierVersion({
		supports,
		attributes: withCustomValues,
		migrate: migrateCustomValues,
		save: saveWithCustomValues(true),
	}),
	earlierVersion({
		supports,
		attributes: withCustomValues,
		migrate: migrateCustomValues,
		save: saveWithCustomValues(false),
	}),
	earlierVersion({
		supports,
		attributes: { ...withCustomValues, width: { type: 'string' } },
		// Paragraphs have no width any more, so the width is kept as a class only.
		migrate: ({ width, className, ...attributes }) => ({
			...migrateCustomValues(attributes),
			className: clsx(className, width && `align${width}`) || undefined,
		}),
		save({ attributes }) {
			const { width, align, content, dropCap, fontSize, customFontSize } = attributes;
			const { color, background } = getClasses(attributes);
			const className = clsx(
				{
					[`align${width}`]: width,
					'has-background': attributes.backgroundColor || attributes.customBackgroundColor,
					'has-drop-cap': dropCap,
					[`is-${fontSize}-text`]: fontSize,
				},
				color,
				background,
			);
			const style = {
				backgroundColor: background ? undefined : attributes.customBackgroundColor,
				color: color ? undefined : attributes.customTextColor,
				fontSize: fontSize ? undefined : customFontSize,
				textAlign: asTextAlign(align),
			};
			return (
				<p className={className || undefined} style={style}>
					<Text>{content}</Text>
				</p>
			);
		},
	}),
	// This is the latest of the earlier versions, but it must come after those with more classes. Otherwise
	// it would read their classes as the user's own.
	earlierVersion({
		supports,
		attributes: withCustomValues,
		save({ attributes: { align, content, dropCap, direction } }) {
			const className = clsx({
				'has-drop-cap': dropCap && align !== 'center' && align !== (isRTL() ? 'left' : 'right'),
				[`has-text-align-${align}`]: align,
			});
			return (
				<p className={className || undefined} dir={direction}>
					<Text>{content}</Text>
				</p>
			);
		},
	}),
	earlierVersion({
		supports,
		attributes: {
			...named,
			content: withCustomValues.content,
			fontSize: { type: 'number' },
		},
		migrate({ fontSize, ...attributes }) {
			return migrateCustomValues({
				...attributes,
				customFontSize: Number.isFinite(fontSize) ? fontSize : undefined,
				customTextColor: startsWithHash(attributes.textColor),
				customBackgroundColor: startsWithHash(attributes.backgroundColor),
			});
		},
		save({ attributes }) {
			const { align, content, dropCap, backgroundColor, textColor, fontSize } = attributes;
			const className = clsx({ 'has-background': backgroundColor, 'has-drop-cap': dropCap });
			return (
				<p
					className={className || undefined}
					style={{ backgroundColor, color: textColor, fontSize, textAlign: asTextAlign(align) }}
				>
					<Text>{content}</Text>
				</p>
			);
		},
	}),
	earlierVersion({
		supports,
		attributes: { ...shared, content: { type: 'string', source: 'html', default: '' } },
		save: ({ attributes: { content } }) => (isInline(content) ? <Text>{content}</Text> : null),
		migrate: (attributes) => attributes,
	}),
];
