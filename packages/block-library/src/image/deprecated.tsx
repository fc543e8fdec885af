import {
	arrayOf,
	objectOf,
	type AttributesOf,
	earlierVersion,
	type BlockDeprecation,
	__unstableGetBlockProps as getBlockProps,
	children,
} from '@veltrane/blocks';
import { clsx } from 'clsx';
import type { CSSProperties } from 'react';
import { captionOf, idClass, linkPicture, saveFigure, sizeClasses } from './markup';
import { borderSupport } from './schema';

const ofImage = (attribute: string) =>
	({ type: 'string', source: 'attribute', selector: 'img', attribute }) as const;
const ofLink = (attribute: string, selector = 'figure > a') =>
	({ type: 'string', source: 'attribute', selector, attribute }) as const;

const TEXT = { type: 'string' } as const;
const NUMBER = { type: 'number' } as const;

const picture = {
	align: TEXT,
	url: ofImage('src'),
	alt: { ...ofImage('alt'), default: '' },
	id: NUMBER,
	width: NUMBER,
	height: NUMBER,
} as const;
const linked = {
	...picture,
	caption: { type: 'string', source: 'html', selector: 'figcaption' },
	title: ofImage('title'),
	href: ofLink('href'),
	rel: ofLink('rel'),
	linkClass: ofLink('class'),
	sizeSlug: TEXT,
	linkDestination: TEXT,
	linkTarget: ofLink('target'),
} as const;
const shaped = { ...linked, aspectRatio: TEXT, scale: TEXT } as const;
const withNodes = (href: ReturnType<typeof ofLink>) =>
	({
		...picture,
		caption: {
			type: arrayOf<Parameters<typeof children.toHTML>[0][number]>(),
			source: 'children',
			selector: 'figcaption',
		},
		href,
	}) as const;

/** The width and the height were numbers at first, and texts later. */
type Earlier = Omit<AttributesOf<typeof shaped>, 'width' | 'height' | 'caption'> & {
	width?: number | string;
	height?: number | string;
};
type Captioned = Earlier & { caption?: string };

const bordered = {
	anchor: true,
	color: { text: false, background: false },
	filter: { duotone: true },
	__experimentalBorder: borderSupport,
};

const alignmentClass = ({ align }: Earlier) => align && `align${align}`;

const rootClasses = (attributes: Earlier): string =>
	clsx(alignmentClass(attributes), sizeClasses(attributes));

/** Saves a picture with a border. The versions differ in where they save its width and height. */
const saveBordered = (
	attributes: Captioned,
	{ style, sides }: { style?: CSSProperties; sides?: { width?: number; height?: number } },
) =>
	saveFigure(attributes, {
		className: rootClasses(attributes),
		style: {
			aspectRatio: attributes.aspectRatio,
			objectFit: attributes.scale as CSSProperties['objectFit'],
			...style,
		},
		sides,
	});

function linkedPictureWithCaption(attributes: Captioned) {
	const { alt, height, title, url, width } = attributes;
	const image = (
		<img
			src={url}
			alt={alt}
			className={idClass(attributes)}
			width={width}
			height={height}
			title={title}
		/>
	);
	return (
		<>
			{linkPicture(attributes, image)}
			{captionOf(attributes)}
		</>
	);
}

/** Saves a picture of the versions that had no attribute `sizeSlug` yet. */
function saveEarly(
	attributes: AttributesOf<ReturnType<typeof withNodes>>,
	figure: { className?: string; style?: CSSProperties },
	imageClass?: string,
) {
	const { alt, caption, height, href, url, width } = attributes;
	const image = <img src={url} alt={alt} className={imageClass} width={width} height={height} />;
	return (
		<figure className={figure.className || undefined} style={figure.style}>
			{linkPicture({ href }, image)}
			{captionOf({ caption: caption && children.toHTML(caption) })}
		</figure>
	);
}

const toPixels = (side: unknown) => (typeof side === 'number' ? `${side}px` : side);

/** Adds the unit to widths and heights that are numbers, since today's version reads only texts. */
const migrateSides = ({ width, height, ...others }: Earlier) => ({
	...others,
	...(width !== undefined && { width: toPixels(width) }),
	...(height !== undefined && { height: toPixels(height) }),
});

/** The earlier versions of the image block, the latest first. */
export const deprecated: readonly BlockDeprecation[] = [
	earlierVersion({
		attributes: {
			...shaped,
			width: TEXT,
			height: TEXT,
			behaviors: { type: objectOf<{ lightbox?: { enabled?: boolean } }>() },
		},
		supports: bordered,
		isEligible: ({ behaviors }) => behaviors !== undefined,
		migrate(attributes) {
			const { behaviors, ...others } = attributes;
			return behaviors?.lightbox
				? { ...others, lightbox: { enabled: behaviors.lightbox.enabled } }
				: attributes;
		},
		save: ({ attributes }) =>
			saveBordered(attributes, { style: { width: attributes.width, height: attributes.height } }),
	}),
	earlierVersion({
		attributes: shaped,
		supports: bordered,
		migrate: migrateSides,
		save({ attributes }) {
			const sides = { width: attributes.width, height: attributes.height };
			return saveBordered(attributes, { style: sides, sides });
		},
	}),
	earlierVersion({
		attributes: shaped,
		supports: bordered,
		migrate: migrateSides,
		save: ({ attributes }) =>
			saveBordered(attributes, { sides: { width: attributes.width, height: attributes.height } }),
	}),
	earlierVersion({
		attributes: linked,
		supports: {
			anchor: true,
			color: { __experimentalDuotone: 'img', text: false, background: false },
			__experimentalBorder: {
				radius: true,
				__experimentalDefaultControls: { radius: true },
			},
			__experimentalStyle: { spacing: { margin: '0 0 1em 0' } },
		},
		migrate: migrateSides,
		save: ({ attributes }) => (
			<figure {...getBlockProps({ className: rootClasses(attributes) })}>
				{linkedPictureWithCaption(attributes)}
			</figure>
		),
	}),
	earlierVersion({
		attributes: linked,
		supports: { anchor: true },
		migrate: migrateSides,
		save({ attributes }) {
			const className = rootClasses(attributes);
			const content = linkedPictureWithCaption(attributes);
			return ['left', 'right', 'center'].includes(attributes.align ?? '') ? (
				<div {...getBlockProps()}>
					<figure className={className}>{content}</figure>
				</div>
			) : (
				<figure {...getBlockProps({ className })}>{content}</figure>
			);
		},
	}),
	earlierVersion({
		attributes: {
			...withNodes(ofLink('href')),
			linkDestination: { type: 'string', default: 'none' },
		},
		migrate: migrateSides,
		save: ({ attributes }) =>
			saveEarly(attributes, { className: rootClasses(attributes) }, idClass(attributes)),
	}),
	earlierVersion({
		attributes: withNodes(ofLink('href', 'a')),
		migrate: migrateSides,
		save: ({ attributes }) =>
			saveEarly(attributes, { className: alignmentClass(attributes) }, idClass(attributes)),
	}),
	earlierVersion({
		attributes: withNodes(ofLink('href', 'a')),
		migrate: migrateSides,
		save({ attributes }) {
			const { align, width } = attributes;
			const isAside = align === 'left' || align === 'right';
			const style = width ? { width } : isAside ? { maxWidth: '50%' } : undefined;
			return saveEarly(attributes, { className: alignmentClass(attributes), style });
		},
	}),
];
