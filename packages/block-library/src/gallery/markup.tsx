import {
	type RichTextContent,
	__unstableGetBlockProps as getBlockProps,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
} from '@veltrane/blocks';
import { clsx } from 'clsx';
import type { ReactElement, ReactNode } from 'react';
import { linkPicture } from '../image/markup';
import { SavedCaption } from '../media/markup';
import { LISTED_LINKS, type LinkNames } from './pictures';
import { CAPTION, type GalleryAttributes, ITEM_CAPTION, type ListedImage } from './schema';

export type Saved = Partial<Omit<GalleryAttributes, 'caption' | 'ids'>> & {
	caption?: RichTextContent;
	ids?: readonly unknown[];
};

export function saveNested(
	{ caption, columns, imageCrop }: Saved,
	hasPlainCaption = false,
): ReactElement {
	const className = clsx(
		'has-nested-images',
		`columns-${columns ?? 'default'}`,
		imageCrop && 'is-cropped',
	);
	const { children, ...props } = getInnerBlocksProps(getBlockProps({ className }));
	return (
		<figure {...props}>
			{children as ReactNode}
			<SavedCaption className={CAPTION} isPlain={hasPlainCaption}>
				{caption}
			</SavedCaption>
		</figure>
	);
}

export const getListClass = (
	{ columns, imageCrop, images = [] }: Saved,
	other?: string | false,
): string =>
	clsx(`columns-${columns ?? Math.min(3, images.length)}`, other, imageCrop && 'is-cropped');

/** Returns a listed picture, within a link if the gallery links its pictures. */
export function linkListed(
	{ fullUrl, link, url }: ListedImage,
	{ linkTo }: Saved,
	names: LinkNames,
	picture: ReactElement,
): ReactElement {
	const href = linkTo === names.file ? fullUrl || url : linkTo === names.page ? link : undefined;
	return linkPicture({ href }, picture);
}

interface ListHabits {
	links: LinkNames;
	/**
	 * The form of the captions in earlier versions: "plain" captions lack the theme's class, and "bare" ones
	 * have no class at all.
	 */
	captions?: 'plain' | 'bare';
}

export const itemsOf = (attributes: Saved, { links, captions }: ListHabits): ReactNode =>
	attributes.images?.map((image, index) => (
		<li key={index} className="blocks-gallery-item">
			<figure>
				{linkListed(
					image,
					attributes,
					links,
					<img
						src={image.url}
						alt={image.alt}
						data-id={image.id}
						data-full-url={image.fullUrl}
						data-link={image.link}
						className={image.id ? `vt-image-${image.id}` : undefined}
					/>,
				)}
				<SavedCaption
					className={captions === 'bare' ? undefined : ITEM_CAPTION}
					isPlain={Boolean(captions)}
				>
					{image.caption}
				</SavedCaption>
			</figure>
		</li>
	));

export const saveListed = (
	attributes: Saved,
	habits: ListHabits = { links: LISTED_LINKS },
): ReactElement => (
	<figure {...getBlockProps({ className: getListClass(attributes) })}>
		<ul className="blocks-gallery-grid">{itemsOf(attributes, habits)}</ul>
		<SavedCaption className={CAPTION} isPlain={Boolean(habits.captions)}>
			{attributes.caption}
		</SavedCaption>
	</figure>
);
