import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	earlierVersion,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { audio as icon } from '@veltrane/icons';
import type { ReactNode } from 'react';
import {
	CONTENT,
	MEDIA_ID,
	NUMBER,
	SavedCaption,
	fromMarkup,
	innerHTML,
	richText,
} from '../media/markup';
import { firstNamed, fromOneFile, supports } from '../media/playable';

const playback = {
	autoplay: fromMarkup('boolean', 'audio', 'autoplay'),
	loop: fromMarkup('boolean', 'audio', 'loop'),
	preload: fromMarkup('string', 'audio', 'preload'),
};
const source = fromMarkup('string', 'audio', 'src');

export const metadata = {
	apiVersion: 3,
	name: 'core/audio',
	title: 'Audio',
	category: 'media',
	description: 'Embed a simple audio player.',
	keywords: ['music', 'sound', 'podcast', 'recording'],
	textdomain: 'default',
	attributes: {
		src: { ...source, ...CONTENT },
		caption: { ...richText('figcaption'), ...CONTENT },
		id: { ...MEDIA_ID, ...CONTENT },
		...playback,
	},
	supports,
	editorStyle: 'vt-block-audio-editor',
	style: 'vt-block-audio',
} as const satisfies BlockMetadata;

export type AudioAttributes = AttributesOf<typeof metadata.attributes>;

const playerOf = ({
	autoplay,
	loop,
	preload,
	src,
}: Omit<AudioAttributes, 'caption'>): ReactNode => (
	<audio controls src={src} autoPlay={autoplay} loop={loop} preload={preload} />
);

export const settings: BlockSettings<AudioAttributes> = {
	outline: 'compact',
	icon,
	example: { attributes: { src: 'https://example.org/bell.mp3' }, viewportWidth: 350 },
	transforms: {
		from: [
			fromOneFile('audio'),
			{
				type: 'shortcode',
				tag: 'audio',
				attributes: {
					src: firstNamed('src', 'mp3', 'm4a', 'ogg', 'wav', 'wma'),
					loop: firstNamed('loop'),
					autoplay: firstNamed('autoplay'),
					preload: firstNamed('preload'),
				},
			},
		],
	},
	deprecated: [
		earlierVersion({
			attributes: { src: source, caption: innerHTML('figcaption'), id: NUMBER, ...playback },
			supports: { align: true },
			save: ({ attributes }) => (
				<figure>
					{playerOf(attributes)}
					<SavedCaption isPlain>{attributes.caption}</SavedCaption>
				</figure>
			),
		}),
	],
	save: ({ attributes }) =>
		attributes.src ? (
			<figure {...getBlockProps()}>
				{playerOf(attributes)}
				<SavedCaption>{attributes.caption}</SavedCaption>
			</figure>
		) : null,
};
