/*
 * Defines the gallery block: `metadata` holds its name, icon, styles and attributes, and
 * `settings` holds how it is saved, converted, read from earlier versions and previewed. The
 * example's pictures are drawn as SVG in their own addresses.
 */
import type { BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { iconMarkup } from '../registration/block-icon';
import { deprecated } from './deprecated';
import { LAYOUT_STYLES } from './layout/styles';
import { TiledGallerySave } from './save';
import { type TiledGalleryAttributes, attributes, supports } from './schema';
import { transforms } from './transforms';

/**
 * Returns a frame 8 units wide and 1.5 thick. The inner outline runs in the opposite direction to
 * the outer one, which leaves a hole under SVG's default fill rule. A height of 10 gives a hole 5
 * wide and 7 high.
 */
const tile = (x: number, y: number, height: number) =>
	`M${x} ${y}h8v${height}h-8zm1.5 1.5v${height - 3}h5v${3 - height}z`;

/**
 * `as const` keeps the literal types, while `satisfies` still checks the shape.
 */
export const metadata = {
	apiVersion: 1,
	name: 'zephra/tiled-gallery',
	title: 'Tiled Gallery',
	description: 'Display multiple images in an elegantly organized tiled layout.',
	keywords: ['columns', 'images', 'photos', 'pictures', 'square', 'circle', 'mosaic'],
	version: '12.5.0',
	textdomain: 'zephra',
	category: 'media',
	icon: iconMarkup(tile(3, 3, 10) + tile(3, 15, 6) + tile(13, 3, 6) + tile(13, 11, 10)),
	supports,
	providesContext: { imageCrop: 'imageCrop' },
	styles: LAYOUT_STYLES,
	attributes,
} as const satisfies BlockMetadata;

/**
 * Returns a picture of hills under a sky of this hue. Its address contains the whole drawing, so that the
 * picture needs no network.
 */
const examplePicture = (width: number, height: number, hue: number) => ({
	alt: '',
	link: '',
	url: `data:image/svg+xml,${encodeURIComponent(
		`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 6 4" preserveAspectRatio="none"><path fill="hsl(${hue},70%,80%)" d="M0 0h6v4H0z"/><path fill="hsl(${hue},35%,35%)" d="M0 4l2-2 1 1 1.5-1.5L6 4z"/></svg>`,
	)}`,
	width,
	height,
});

export const settings: BlockSettings<TiledGalleryAttributes> = {
	save: TiledGallerySave,
	transforms,
	deprecated,
	// A getter, so that the six drawings are encoded only when a preview asks for them.
	get example() {
		const images = [
			examplePicture(160, 95, 20),
			examplePicture(160, 107, 200),
			examplePicture(304, 203, 45),
			examplePicture(312, 207, 150),
			examplePicture(152, 101, 260),
			examplePicture(152, 105, 340),
		];
		return {
			attributes: { align: 'center', className: 'is-style-rectangular', linkTo: 'none', images },
		};
	},
};
