import { mediumOf } from '@veltrane/block-editor/uploads';
import type { Block } from '@veltrane/blocks';

/** A picture of a gallery. Numbers that were read from markup are strings. */
export interface Picture {
	url?: string;
	alt?: string;
	id?: string | number;
	/** The address of the picture's attachment page. */
	link?: string;
	/** The width of the picture at full size, in pixels. */
	width?: string | number;
	height?: string | number;
}

export const ALLOWED_MEDIA_TYPES = ['image'];

/** Whether this is a picture, and not an empty placeholder, such as a cancelled upload leaves. */
export const isPicture = ({ id, url }: Picture): boolean => Boolean(id || url);

const keyOf = (picture: Picture) => mediumOf(picture).onSite ?? picture.url;

/**
 * Returns the pictures that a gallery shows: those of its nested blocks, if it has any. Nested blocks have no
 * full size and no attachment page, so these are taken from `images`.
 */
export function picturesOf(
	images: readonly Picture[],
	nested: readonly Block[],
): readonly Picture[] {
	if (nested.length === 0) {
		return images;
	}
	const known = new Map(images.map((image) => [keyOf(image), image]));
	const pictures = nested.map(({ attributes }) => attributes as Picture).filter(isPicture);
	return pictures.map(({ id, url, alt, link }) => {
		const entry = known.get(keyOf({ id, url }));
		return { id, url, alt, link: entry?.link ?? link, width: entry?.width, height: entry?.height };
	});
}
