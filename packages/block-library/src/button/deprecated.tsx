import {
	getBorderClassesAndStyles,
	getColorClassesAndStyles,
	getGradientClass,
	getSpacingClassesAndStyles,
} from '@veltrane/block-editor/supports';
import {
	type AttributesOf,
	type BlockAttributeValues,
	type BlockDeprecation,
	__unstableGetBlockProps as getBlockProps,
	earlierVersion,
} from '@veltrane/blocks';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';
import {
	earlierColors,
	getEarlierColorProps,
	moveCustomColorsToStyle,
} from '../containers/earlier-colors';
import { migrateFontFamilyToAttribute } from '../text/migrate-font-family';
import {
	LINK_CLASS,
	type Look,
	getSquareClass,
	getWidthClasses,
	getWrapperClasses,
	saveLink,
} from './markup';
import {
	convertLegacyColors,
	dropSquaredStyle,
	moveAlignToClassName,
	moveBorderRadiusToStyle,
} from './migrations';

const string = { type: 'string' } as const;
const number = { type: 'number' } as const;
const ofLink = <Name extends string>(attribute: Name) =>
	({ type: 'string', source: 'attribute', selector: 'a', attribute }) as const;

const label = {
	url: ofLink('href'),
	title: ofLink('title'),
	text: { type: 'string', source: 'html', selector: 'a' },
} as const;
const link = { ...label, linkTarget: ofLink('target'), rel: ofLink('rel'), placeholder: string };
const presets = { backgroundColor: string, textColor: string, gradient: string };
const sized = { ...link, ...presets, width: number };
const rounded = { borderRadius: number, style: { type: 'object' } } as const;
const align = { type: 'string', default: 'none' } as const;
const first = { ...label, color: string, textColor: string, align };

const aligned = { align: true, alignWide: false };
const __experimentalSkipSerialization = true;
const wrapped = {
	...aligned,
	anchor: true,
	color: { __experimentalSkipSerialization },
	reusable: false,
	__experimentalSelector: '.vt-block-button__link',
};
const withFonts = {
	...wrapped,
	color: { __experimentalSkipSerialization, gradients: true },
	typography: { fontSize: true, __experimentalFontFamily: true },
};
const withSpacing = {
	...withFonts,
	spacing: { __experimentalSkipSerialization, padding: ['horizontal', 'vertical'] },
	__experimentalBorder: { __experimentalSkipSerialization, radius: true },
};

type Sized = AttributesOf<typeof sized>;

/** Adds a border radius to the classes and styles of the link. */
const withRadius = (radius: number | undefined, { className, style }: Look = {}): Look => ({
	className: clsx(LINK_CLASS, className, getSquareClass(radius)),
	style: { borderRadius: radius || undefined, ...style },
});

const saveUnlessEmpty = (attributes: Sized, look: Look): ReactNode =>
	attributes.text ? (
		<div {...getBlockProps({ className: getWrapperClasses(attributes) })}>
			{saveLink(attributes, look)}
		</div>
	) : null;

function saveWithSpacing({ attributes }: { attributes: Sized }): ReactNode {
	const colors = getColorClassesAndStyles(attributes);
	const lines = getBorderClassesAndStyles(attributes);
	return saveUnlessEmpty(attributes, {
		className: clsx(
			LINK_CLASS,
			colors.className,
			lines.className,
			getSquareClass(attributes.style?.border?.radius),
		),
		style: { ...lines.style, ...colors.style, ...getSpacingClassesAndStyles(attributes).style },
	});
}

function saveWithOwnColors({
	attributes,
}: {
	attributes: AttributesOf<typeof label & typeof earlierColors>;
}): ReactNode {
	const { className, style } = getEarlierColorProps(attributes);
	return <div>{saveLink(attributes, { className: clsx(LINK_CLASS, className), style })}</div>;
}

const moveRadiusAndFont = (attributes: BlockAttributeValues) =>
	migrateFontFamilyToAttribute(moveBorderRadiusToStyle(attributes));

const versions: readonly BlockDeprecation[] = [
	earlierVersion({ attributes: sized, supports: withSpacing, save: saveWithSpacing }),
	earlierVersion({
		attributes: sized,
		supports: withSpacing,
		save: saveWithSpacing,
		isEligible: ({ style }) => Boolean(style?.typography?.fontFamily),
		migrate: migrateFontFamilyToAttribute,
	}),
	earlierVersion({
		attributes: sized,
		supports: withFonts,
		isEligible: ({ style }) => typeof style?.border?.radius === 'number',
		migrate: moveRadiusAndFont,
		save: ({ attributes }) =>
			saveUnlessEmpty(
				attributes,
				withRadius(attributes.style?.border?.radius, getColorClassesAndStyles(attributes)),
			),
	}),
	// Two earlier versions had this markup, so this entry stands for both.
	earlierVersion({
		attributes: { ...sized, ...rounded },
		supports: wrapped,
		migrate: moveRadiusAndFont,
		save: ({ attributes }) => (
			<div {...getBlockProps({ className: getWidthClasses(attributes.width) })}>
				{saveLink(
					attributes,
					withRadius(attributes.borderRadius, getColorClassesAndStyles(attributes)),
				)}
			</div>
		),
	}),
	earlierVersion({
		attributes: { ...link, ...presets, ...rounded },
		supports: { ...aligned, color: { gradients: true } },
		migrate: moveBorderRadiusToStyle,
		save: ({ attributes }) => saveLink(attributes, withRadius(attributes.borderRadius)),
	}),
	earlierVersion({
		attributes: {
			...link,
			...earlierColors,
			borderRadius: number,
			customGradient: string,
			gradient: string,
		},
		supports: aligned,
		isEligible: (comment) =>
			Boolean(
				comment.customTextColor ||
				comment.customBackgroundColor ||
				comment.customGradient ||
				comment.align,
			),
		migrate: (attributes) => moveBorderRadiusToStyle(moveCustomColorsToStyle(attributes)),
		save({ attributes }) {
			const { borderRadius, customGradient, gradient } = attributes;
			const hasGradient = Boolean(customGradient || gradient);
			// A custom background colour isn't saved if there is a gradient. A colour of the theme isn't
			// saved if the gradient is a custom one.
			const { className, style } = getEarlierColorProps({
				...attributes,
				...(hasGradient && { customBackgroundColor: undefined }),
				...(customGradient && { backgroundColor: undefined }),
			});
			const look = withRadius(borderRadius, {
				className: clsx(className, hasGradient && 'has-background', getGradientClass(gradient)),
				style: { background: customGradient, ...style },
			});
			return <div>{saveLink(attributes, look)}</div>;
		},
	}),
	earlierVersion({
		attributes: { ...link, ...earlierColors, align },
		isEligible: ({ className }) => Boolean(className?.includes('is-style-squared')),
		migrate: dropSquaredStyle,
		save: saveWithOwnColors,
	}),
	earlierVersion({
		attributes: { ...label, ...earlierColors, align },
		migrate: moveCustomColorsToStyle,
		save: saveWithOwnColors,
	}),
	earlierVersion({
		attributes: first,
		migrate: convertLegacyColors,
		save: ({ attributes }) => (
			<div className={`align${attributes.align}`}>
				{saveLink(attributes, {
					className: LINK_CLASS,
					style: { backgroundColor: attributes.color, color: attributes.textColor },
				})}
			</div>
		),
	}),
	earlierVersion({
		attributes: first,
		migrate: convertLegacyColors,
		save: ({ attributes }) => (
			<div className={`align${attributes.align}`} style={{ backgroundColor: attributes.color }}>
				{saveLink(attributes, { style: { color: attributes.textColor } })}
			</div>
		),
	}),
];

/** The earlier versions of the button, the latest first. */
export const deprecated: readonly BlockDeprecation[] = versions.map((version) => ({
	...version,
	migrate: (attributes, innerBlocks) =>
		moveAlignToClassName(version.migrate?.(attributes, innerBlocks) ?? attributes),
}));
