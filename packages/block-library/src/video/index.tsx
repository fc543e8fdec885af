import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	arrayOf,
	earlierVersion,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { video as icon } from '@veltrane/icons';
import type { ReactElement, ReactNode } from 'react';
import { CONTENT, MEDIA_ID, SavedCaption, fromMarkup, richText } from '../media/markup';
import { supports } from '../media/playable';
import { transforms } from './transforms';

type Track = Readonly<Record<string, unknown>>;

export const metadata = {
	apiVersion: 3,
	name: 'core/video',
	title: 'Video',
	category: 'media',
	description: 'Embed a video from your media library or upload a new one.',
	keywords: ['movie'],
	textdomain: 'default',
	attributes: {
		autoplay: fromMarkup('boolean', 'video', 'autoplay'),
		caption: { ...richText('figcaption'), ...CONTENT },
		controls: { ...fromMarkup('boolean', 'video', 'controls'), default: true },
		id: { ...MEDIA_ID, ...CONTENT },
		loop: fromMarkup('boolean', 'video', 'loop'),
		muted: fromMarkup('boolean', 'video', 'muted'),
		poster: fromMarkup('string', 'video', 'poster'),
		preload: { ...fromMarkup('string', 'video', 'preload'), default: 'metadata' },
		src: { ...fromMarkup('string', 'video', 'src'), ...CONTENT },
		playsInline: fromMarkup('boolean', 'video', 'playsinline'),
		tracks: { type: arrayOf<Track>(), items: { type: 'object' }, default: [], ...CONTENT },
	},
	supports,
	editorStyle: 'vt-block-video-editor',
	style: 'vt-block-video',
} as const satisfies BlockMetadata;

export type VideoAttributes = AttributesOf<typeof metadata.attributes>;

/**
 * Whether a track's attribute may be saved. Tracks come from the block's comment, which no site filters, so
 * nothing in them may run as a script.
 */
const isPlain = ([name, value]: [string, unknown]): boolean =>
	/^(?!on|children$|key$|ref$)[a-z][a-z-]*$/i.test(name) && typeof value !== 'object';

const VideoTrackList = ({ tracks = [] }: { tracks?: readonly Track[] }): ReactNode =>
	tracks.map((track, index) => (
		<track key={index} {...Object.fromEntries(Object.entries(track ?? {}).filter(isPlain))} />
	));

function saveVideo(attributes: VideoAttributes, hasPlainCaption = false): ReactElement {
	const { autoplay, caption, controls, loop, muted, playsInline, poster, preload, src, tracks } =
		attributes;
	return (
		<figure {...getBlockProps()}>
			{src && (
				<video
					autoPlay={autoplay}
					controls={controls}
					loop={loop}
					muted={muted}
					poster={poster}
					preload={preload === 'metadata' ? undefined : preload}
					src={src}
					playsInline={playsInline}
				>
					<VideoTrackList tracks={tracks} />
				</video>
			)}
			<SavedCaption isPlain={hasPlainCaption}>{caption}</SavedCaption>
		</figure>
	);
}

export const settings: BlockSettings<VideoAttributes> = {
	icon,
	get example() {
		return {
			attributes: { src: 'https://example.org/waves.webm', caption: __('The tide comes in.') },
		};
	},
	transforms,
	deprecated: [
		earlierVersion({
			attributes: metadata.attributes,
			supports,
			save: ({ attributes }) => saveVideo(attributes, true),
		}),
	],
	save: ({ attributes }) => saveVideo(attributes),
};
