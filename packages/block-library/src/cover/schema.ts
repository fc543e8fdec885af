// The attributes and supports of a cover. The earlier versions share many of them.
import { type AttributesOf, arrayOf, objectOf } from '@veltrane/blocks';
import { MEDIA_ID } from '../media/markup';
import { typography } from '../text/supports';
import { type FocalPoint, USUAL_OPACITY, mediaPosition, opacityClass } from './shared';

export const attributes = {
	url: { type: 'string', gap: { sample: '~url~' } },
	useFeaturedImage: { type: 'boolean', default: false },
	id: { ...MEDIA_ID, gap: { sample: 918_273_645 } },
	alt: { type: 'string', default: '', gap: { sample: '~alt~' } },
	hasParallax: { type: 'boolean', default: false },
	isRepeated: { type: 'boolean', default: false },
	// The opacity of the overlay in per cent.
	dimRatio: {
		type: 'number',
		default: 100,
		gap: { sample: 98_760, write: opacityClass, unsaved: USUAL_OPACITY },
	},
	overlayColor: { type: 'string' },
	customOverlayColor: { type: 'string', gap: { sample: '~color~' } },
	// Whether the user has chosen the overlay's colour. Otherwise browsers derive it from the picture.
	isUserOverlayColor: { type: 'boolean' },
	backgroundType: { type: 'string', default: 'image' },
	focalPoint: {
		type: objectOf<FocalPoint>(),
		gap: { sample: { x: 77, y: 88 }, write: mediaPosition },
	},
	minHeight: { type: 'number', gap: { sample: 546_372_819 } },
	minHeightUnit: { type: 'string' },
	gradient: { type: 'string' },
	customGradient: { type: 'string' },
	contentPosition: { type: 'string' },
	isDark: { type: 'boolean', default: true },
	allowedBlocks: { type: arrayOf<string>() },
	templateLock: { type: ['string', 'boolean'], enum: ['all', 'insert', 'contentOnly', false] },
	tagName: { type: 'string', default: 'div' },
} as const;

export type CoverAttributes = AttributesOf<typeof attributes>;

const borderParts = { color: true, radius: true, style: true, width: true };

export const supports = {
	anchor: true,
	align: true,
	html: false,
	shadow: true,
	spacing: {
		padding: true,
		margin: ['top', 'bottom'],
		blockGap: true,
		__experimentalDefaultControls: { padding: true, blockGap: true },
	},
	__experimentalBorder: { ...borderParts, __experimentalDefaultControls: borderParts },
	color: {
		__experimentalDuotone:
			'> .vt-block-cover__image-background, > .vt-block-cover__video-background',
		heading: true,
		text: true,
		// The overlay has the background colour and the gradient instead.
		background: false,
		__experimentalSkipSerialization: ['gradients'],
		enableContrastChecker: false,
	},
	dimensions: { aspectRatio: true },
	typography,
	layout: { allowJustification: false },
	interactivity: { clientNavigation: true },
};
