import {
	type Block,
	type BlockDeprecation,
	type BlockSupports,
	createBlock,
	earlierVersion,
} from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import {
	type TitledCover,
	exactPosition,
	getFirstOverlayClasses,
	getUncheckedMinHeight,
	saveCentered,
	saveCoverImage,
	saveSection,
	saveTitled,
	saveWithPaintedRoot,
	saveWithoutImageElement,
	saveWithoutOverlay,
} from './earlier-markup';
import { type Cover, getMinHeight, saveCover } from './markup';
import { attributes as today, supports } from './schema';
import { mediaPosition } from './shared';

const alt = {
	type: 'string',
	source: 'attribute',
	selector: 'img',
	attribute: 'alt',
	default: '',
} as const;

const coverLegacyAttributes = {
	url: today.url,
	id: today.id,
	hasParallax: today.hasParallax,
	dimRatio: { type: 'number', default: 50 },
	overlayColor: today.overlayColor,
	customOverlayColor: today.customOverlayColor,
	backgroundType: today.backgroundType,
	focalPoint: today.focalPoint,
} as const;

const withGradients = {
	...coverLegacyAttributes,
	minHeight: today.minHeight,
	gradient: today.gradient,
	customGradient: today.customGradient,
} as const;

const withPositions = {
	...withGradients,
	isRepeated: today.isRepeated,
	minHeightUnit: today.minHeightUnit,
	contentPosition: today.contentPosition,
} as const;

const coverRecentAttributes = {
	...withPositions,
	alt,
	dimRatio: today.dimRatio,
	isDark: today.isDark,
	allowedBlocks: today.allowedBlocks,
	templateLock: today.templateLock,
} as const;

const coverFeaturedAttributes = { ...today, alt } as const;

const withTitleIn = (selector: string) =>
	({
		...coverLegacyAttributes,
		title: { type: 'string', source: 'html', selector },
		contentAlign: { type: 'string', default: 'center' },
	}) as const;

const coverRecentSupports: BlockSupports = {
	anchor: true,
	align: true,
	html: false,
	spacing: { padding: true, __experimentalDefaultControls: { padding: true } },
	color: {
		__experimentalDuotone: supports.color.__experimentalDuotone,
		text: false,
		background: false,
	},
};

const {
	shadow: _shadow,
	dimensions: _dimensions,
	interactivity: _interactivity,
	...coverFeaturedSupports
} = supports;

/**
 * Saves a cover of the versions in which a picture that was drawn as a CSS background had the role of an
 * image, but no description.
 */
const saveUndescribed = (cover: Cover): ReactNode => saveCover(cover, { role: 'img' });

const lacksColorOrigin = ({ customOverlayColor, isUserOverlayColor, overlayColor }: Cover) =>
	isUserOverlayColor === undefined && (overlayColor ?? customOverlayColor) !== undefined;

/**
 * Marks the overlay's colour as chosen by the user, which it always was before browsers began to derive it
 * from the picture.
 */
const migrateColorOrigin = (cover: Cover): Cover =>
	lacksColorOrigin(cover) ? { ...cover, isUserOverlayColor: true } : cover;

const migrateTag = (cover: Cover): Cover => migrateColorOrigin({ tagName: 'div', ...cover });

/**
 * Migrates a cover of the versions in which the text was always white, and the overlay always opaque if there
 * were no media.
 */
const migrateDim = (cover: Cover): Cover =>
	migrateTag({ ...cover, dimRatio: cover.url ? cover.dimRatio : 100, isDark: true });

const migrateTitle = ({ title, contentAlign, ...cover }: TitledCover): [Cover, Block[]] => [
	migrateDim(cover),
	[
		createBlock('core/paragraph', {
			content: title,
			align: contentAlign,
			fontSize: 'large',
			placeholder: __('Write title…'),
		}),
	],
];

const recent = (save: (cover: Cover) => ReactNode) =>
	earlierVersion({
		attributes: coverRecentAttributes,
		supports: coverRecentSupports,
		save: ({ attributes }) => save(attributes),
		migrate: migrateTag,
	});

const centered = (toPosition: typeof exactPosition) =>
	earlierVersion({
		attributes: withGradients,
		supports: { align: true },
		save: ({ attributes }) => saveCentered(attributes, toPosition),
		migrate: migrateDim,
	});

const coverImage = (titleSelector: string, save: (cover: TitledCover) => ReactNode) =>
	earlierVersion({
		attributes: { ...withTitleIn(titleSelector), align: { type: 'string' } },
		supports: { className: false },
		save: ({ attributes }) => save(attributes),
		migrate: migrateTitle,
	});

/** The earlier versions of the cover, the latest first. */
export const deprecated: readonly BlockDeprecation[] = [
	earlierVersion({
		attributes: coverFeaturedAttributes,
		supports: coverFeaturedSupports,
		save: ({ attributes }) => saveUndescribed(attributes),
		migrate: migrateColorOrigin,
	}),
	// This version also applies to valid covers, so it reads all of today's attributes.
	earlierVersion({
		attributes: today,
		supports: coverFeaturedSupports,
		save: ({ attributes }) => saveUndescribed(attributes),
		isEligible: lacksColorOrigin,
		migrate: migrateColorOrigin,
	}),
	recent(saveUndescribed),
	recent((cover) => saveWithPaintedRoot(cover, getMinHeight(cover))),
	recent((cover) => saveWithPaintedRoot(cover, getUncheckedMinHeight(cover))),
	recent((cover) =>
		saveWithPaintedRoot(cover, getUncheckedMinHeight(cover), getFirstOverlayClasses(cover)),
	),
	earlierVersion({
		attributes: { ...withPositions, alt },
		supports: coverRecentSupports,
		save: ({ attributes }) => saveWithoutOverlay(attributes),
		migrate: migrateDim,
	}),
	earlierVersion({
		attributes: withPositions,
		supports: { align: true },
		save: ({ attributes }) => saveWithoutImageElement(attributes),
		migrate: migrateDim,
	}),
	centered(mediaPosition),
	centered(exactPosition),
	earlierVersion({
		attributes: withTitleIn('p'),
		supports: { align: true },
		save: ({ attributes }) => saveTitled(attributes),
		migrate: migrateTitle,
	}),
	coverImage('p', saveCoverImage),
	coverImage('h2', saveSection),
];
