import { objectOf } from '@veltrane/blocks';
import type { FocalPoint } from '../cover/shared';
import { CONTENT, MEDIA_ID, NUMBER, TEXT, fromMarkup } from '../media/markup';
import { color, typography } from '../text/supports';

export const schema = {
	align: { ...TEXT, default: 'none' },
	mediaAlt: { ...fromMarkup('string', 'figure img', 'alt'), default: '', ...CONTENT },
	mediaPosition: { ...TEXT, default: 'left' },
	mediaId: { ...MEDIA_ID, ...CONTENT },
	mediaUrl: { ...fromMarkup('string', 'figure video,figure img', 'src'), ...CONTENT },
	mediaLink: TEXT,
	linkDestination: TEXT,
	linkTarget: fromMarkup('string', 'figure a', 'target'),
	href: { ...fromMarkup('string', 'figure a', 'href'), ...CONTENT },
	rel: fromMarkup('string', 'figure a', 'rel'),
	linkClass: fromMarkup('string', 'figure a', 'class'),
	mediaType: { ...TEXT, ...CONTENT },
	mediaWidth: { ...NUMBER, default: 50 },
	mediaSizeSlug: TEXT,
	isStackedOnMobile: { type: 'boolean', default: true },
	verticalAlignment: TEXT,
	imageFill: { type: 'boolean' },
	focalPoint: { type: objectOf<FocalPoint>() },
	allowedBlocks: { type: 'array' },
	useFeaturedImage: { type: 'boolean', default: false },
} as const;

/** The supports from before headings in the block could have a colour of their own. */
export const earlierSupports = {
	anchor: true,
	align: ['wide', 'full'],
	html: false,
	color,
	spacing: { margin: true, padding: true },
	typography,
};
