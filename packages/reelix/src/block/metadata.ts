import { type AttributesOf, type BlockMetadata, arrayOf, objectOf } from '@veltrane/blocks';
import { ReelixIcon } from '../icons';

export const TEXT = { type: 'string' } as const;
export const FLAG = { type: 'boolean' } as const;
export const NUMBER = { type: 'number' } as const;
/** The id is a string if the host gave it to a file that isn't on the site yet. */
export const MEDIA_ID = { type: ['number', 'string'] } as const;
export const ON = { type: 'boolean', default: true } as const;
export const OFF = { type: 'boolean', default: false } as const;
export const EMPTY_TEXT = { type: 'string', default: '' } as const;
export const TRACKS = { type: arrayOf<object>(), items: { type: 'object' }, default: [] } as const;
export const SAVED_CAPTION = { type: 'string', source: 'html', selector: 'figcaption' } as const;

export const metadata = {
	apiVersion: 2,
	name: 'reelix/video',
	version: '0.1.0',
	title: 'Reelix',
	category: 'media',
	icon: ReelixIcon,
	description: 'Embed a video from your media library or upload a new one with Reelix.',
	textdomain: 'zephra-reelix',
	supports: { html: false, align: true, anchor: true, spacing: { margin: true, padding: true } },
	attributes: {
		autoplay: FLAG,
		anchor: TEXT,
		title: TEXT,
		description: TEXT,
		caption: TEXT,
		controls: ON,
		loop: FLAG,
		maxWidth: { type: 'string', default: '100%' },
		muted: FLAG,
		playsinline: FLAG,
		preload: { type: 'string', default: 'metadata' },
		seekbarPlayedColor: EMPTY_TEXT,
		seekbarLoadingColor: EMPTY_TEXT,
		seekbarColor: EMPTY_TEXT,
		useAverageColor: ON,
		id: MEDIA_ID,
		guid: TEXT,
		src: TEXT,
		cacheHtml: EMPTY_TEXT,
		poster: TEXT,
		posterData: { type: objectOf<{ previewOnHover?: boolean }>(), default: {} },
		videoRatio: NUMBER,
		tracks: TRACKS,
		privacySetting: { type: 'number', default: 1 },
		allowDownload: ON,
		displayEmbed: ON,
		rating: TEXT,
		isPrivate: FLAG,
		isExample: OFF,
		duration: NUMBER,
		// Declared here because the phone has no controls for these two, and registers the block without
		// supports.
		align: TEXT,
		style: { type: 'object' },
	},
	editorScript: 'file:./index.js',
	editorStyle: 'file:./index.css',
	style: 'file:./view.css',
	viewScript: 'file:./view.js',
} as const satisfies BlockMetadata;

export type ReelixAttributes = AttributesOf<typeof metadata.attributes>;
