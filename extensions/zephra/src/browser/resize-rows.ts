import { measureRow } from '../tiled-gallery/layout/widths';

const IMAGES = '.tiled-gallery__item > img, .tiled-gallery__item > a > img';

const getGalleryRows = (gallery: Element): Element[] => [
	...gallery.querySelectorAll('.tiled-gallery__row'),
];

/** Sets the sizes of the tiles in a row of this width, and returns the widths of its columns in per cent. */
function handleRowResize(row: Element, width: number): string[] {
	const columns = [...row.querySelectorAll('.tiled-gallery__col')];
	const pictures = columns.map((column) =>
		Array.from(column.querySelectorAll<HTMLElement>(IMAGES), ({ dataset }) => ({
			width: parseInt(dataset.width ?? '', 10),
			height: parseInt(dataset.height ?? '', 10),
		})),
	);
	return measureRow(pictures, width).map((size, index) => {
		[...columns[index]!.children].forEach((tile, place) =>
			tile.setAttribute('style', `height:${size.heights[place]}px;width:${size.width}px;`),
		);
		return size.share;
	});
}

/**
 * Sizes the tiles of a mosaic so that all columns of a row end at the same height. This is repeated when the
 * gallery's width changes, at most once per frame, until the returned function is called.
 */
export function keepRowsLevel(
	gallery: Element,
	onResize: (widths: string[][]) => void,
): () => void {
	let frame = 0;
	const resize = (width: number) => {
		cancelAnimationFrame(frame);
		// A hidden gallery has no width, so the widths of its columns can't be calculated.
		if (width > 0) {
			frame = requestAnimationFrame(() =>
				onResize(getGalleryRows(gallery).map((row) => handleRowResize(row, width))),
			);
		}
	};
	const observer = new ResizeObserver((entries) => resize(entries.at(-1)!.contentRect.width));
	resize(gallery.clientWidth);
	observer.observe(gallery);
	return () => {
		observer.disconnect();
		cancelAnimationFrame(frame);
	};
}
