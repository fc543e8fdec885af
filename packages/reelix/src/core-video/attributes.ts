import type { AttributesOf } from '@veltrane/blocks';
import {
	EMPTY_TEXT,
	FLAG,
	MEDIA_ID,
	OFF,
	ON,
	SAVED_CAPTION,
	TEXT,
	TRACKS,
} from '../block/metadata';

/**
 * The attributes of a hosted video. They are saved in the block's comment, since a hosted video has no
 * `<video>` element to hold them.
 */
export const hostedAttributes = {
	autoplay: FLAG,
	caption: SAVED_CAPTION,
	controls: ON,
	maxWidth: { type: 'string', default: '100%' },
	guid: TEXT,
	id: MEDIA_ID,
	loop: FLAG,
	isReelixExample: OFF,
	muted: FLAG,
	original: TEXT,
	playsinline: FLAG,
	poster: TEXT,
	preload: { type: 'string', default: 'metadata' },
	seekbarPlayedColor: EMPTY_TEXT,
	seekbarLoadingColor: EMPTY_TEXT,
	seekbarColor: EMPTY_TEXT,
	src: { type: 'string', source: 'attribute', selector: 'video', attribute: 'src' },
	useAverageColor: ON,
	reelixTracks: TRACKS,
	reelixClassNames: TEXT,
	fileForImmediateUpload: { type: 'object', default: null },
} as const;

export type CoreVideoAttributes = AttributesOf<typeof hostedAttributes> & {
	/**
	 * The core's own attribute for `playsinline`, which is read from the `<video>` element of an ordinary
	 * video.
	 */
	playsInline?: boolean;
	/** The subtitles of an ordinary video. */
	tracks?: readonly object[];
};

export const playsInline = (video: CoreVideoAttributes): boolean | undefined =>
	video.playsinline ?? video.playsInline;
