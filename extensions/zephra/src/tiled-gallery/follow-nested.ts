// On a phone, a gallery's pictures are edited as nested blocks. The gallery's attributes are updated from
// them.
import type { Block } from '@veltrane/blocks';
import { getMosaicRows, imagesToRatios } from './layout/rows';
import {
	LAYOUT_DEFAULT,
	LAYOUT_SQUARE,
	LAYOUT_STYLES,
	getActiveStyleName,
	isSquareishLayout,
} from './layout/styles';
import { getFittingWidths } from './layout/widths';
import { type Picture, picturesOf } from './picture';
import { defaultColumnsNumber } from './save';
import type { TiledGalleryAttributes } from './schema';
import { toImageBlock } from './transforms';

/**
 * The picture lists that were made from nested blocks. If a gallery has such a list but no nested blocks, the
 * user has removed its last picture. If it has any other list, its nested blocks are still to be created, as
 * after all changes were undone.
 */
const followed = new WeakSet<readonly Picture[]>();

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/** Whether galleries with these classes show their pictures as squares. */
export function hasSquareTiles(className: string): boolean {
	const style = getActiveStyleName(LAYOUT_STYLES, className);
	return style === LAYOUT_DEFAULT || style === LAYOUT_SQUARE;
}

export interface Following {
	attributes: Partial<TiledGalleryAttributes>;
	innerBlocks?: Block[];
}

/**
 * Returns the changes that make the gallery's attributes and its nested blocks agree, or undefined if they
 * do.
 */
export function followNested(
	attributes: TiledGalleryAttributes,
	nested: readonly Block[],
): Following | undefined {
	const { align, className, columnWidths = [], images } = attributes;
	if (nested.length === 0) {
		if (images.length === 0) {
			return undefined;
		}
		if (followed.has(images)) {
			return { attributes: { images: [], ids: [], columnWidths: [] } };
		}
		const innerBlocks = images.map((image) => toImageBlock(image));
		return { ...followNested(attributes, innerBlocks)!, innerBlocks };
	}
	const pictures = [...picturesOf(images, nested)];
	const layoutStyle = getActiveStyleName(LAYOUT_STYLES, className);
	const columns = attributes.columns ?? defaultColumnsNumber(pictures);
	// The stored widths count only if the shapes of the pictures haven't changed: widths for other shapes
	// could fit these rows by chance.
	const stored = isSame(imagesToRatios(pictures), imagesToRatios(images)) ? columnWidths : [];
	const widths = isSquareishLayout(layoutStyle)
		? stored
		: getFittingWidths(stored, getMosaicRows(pictures, { align, columns, layoutStyle }), pictures);
	if (followed.has(images) && isSame([pictures, widths], [images, columnWidths])) {
		return undefined;
	}
	followed.add(pictures);
	const ids = pictures.map(({ id }) => id as number | undefined);
	return { attributes: { images: pictures, ids, columnWidths: [...widths] } };
}
