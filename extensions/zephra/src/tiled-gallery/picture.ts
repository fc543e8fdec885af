import { mediumOf } from '@veltrane/block-editor/uploads';
import type { Block } from '@veltrane/blocks';

/** One picture of a gallery. What was read from markup is all text. */
export interface Picture {
	url?: string;
	alt?: string;
	id?: string | number;
	/** The address of its attachment page. */
	link?: string;
	/** In pixels, at full size. */
	width?: string | number;
	height?: string | number;
}

export const ALLOWED_MEDIA_TYPES = ['image'];

/** Unlike a place that waits for one, as after a cancelled upload. */
export const isPicture = ({ id, url }: Picture): boolean => Boolean(id || url);

const keyOf = (picture: Picture) => mediumOf(picture).onSite ?? picture.url;

/**
 * The pictures that a gallery shows: its nested blocks once it has any. These know no full size and no
 * attachment page, which stay those that were read.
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
