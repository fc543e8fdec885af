import { type BlockDeprecation, earlierVersion } from '@veltrane/blocks';
import { prismoize, sizedImgProps } from './addresses/sources';
import type { ColumnWidths } from './layout/widths';
import type { Picture } from './picture';
import { CURRENT, type Version, saveGallery } from './save';
import { PICTURE_FIELDS, attributes as fourth, earlySupports, supports } from './schema';

const { columnWidths: _columnWidths, ...second } = fourth;
const { imageFilter: _imageFilter, roundedCorners: _roundedCorners, ...first } = second;

const round = (widths: ColumnWidths, decimals: number) =>
	widths.map((row) =>
		row.map((width) => Math.round(Number(width) * 10 ** decimals) / 10 ** decimals),
	);

type Labelled = Picture & { label?: string };

const FOURTH: Version = { ...CURRENT, mostColumns: 3 };
const SECOND: Version = { getSources: sizedImgProps, mostColumns: 3 };
const THIRD: Version = { ...SECOND, getWidths: (stored) => round(stored, 12) };
const FIRST: Version = {
	getSources: prismoize,
	mostColumns: 3,
	// The label is read from the markup, because it is in the language in which the post was saved.
	getImageProps: ({ label }: Labelled) => ({ 'aria-label': label }),
};

const label = { source: 'attribute', selector: 'img', attribute: 'aria-label' } as const;

/** The earlier versions of the gallery, the newest first. */
export const deprecated: readonly BlockDeprecation[] = [
	earlierVersion({
		attributes: fourth,
		supports,
		// The site's own editor writes no column widths if the post is saved before they have been measured.
		isStillWritten: true,
		save: ({ attributes }) => saveGallery({ ...CURRENT, getWidths: undefined }, attributes),
	}),
	earlierVersion({
		attributes: fourth,
		supports,
		save: ({ attributes }) => saveGallery(FOURTH, attributes),
	}),
	earlierVersion({
		attributes: fourth,
		supports: earlySupports,
		save: ({ attributes }) => saveGallery(THIRD, attributes),
		migrate: (attributes) => ({ ...attributes, columnWidths: round(attributes.columnWidths, 5) }),
	}),
	earlierVersion({
		attributes: second,
		supports: earlySupports,
		save: ({ attributes }) => saveGallery(SECOND, attributes),
	}),
	earlierVersion({
		attributes: { ...first, images: { ...first.images, query: { ...PICTURE_FIELDS, label } } },
		supports: earlySupports,
		save: ({ attributes }) => saveGallery(FIRST, attributes),
	}),
];
