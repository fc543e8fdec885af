import { Circle, Path, SVG } from '@veltrane/drawing';
import * as marks from '@veltrane/icons/marks';

const plain = (outline: string, side = 24, fill?: string) => (
	<SVG viewBox={`0 0 ${side} ${side}`}>
		<Path d={outline} {...(fill && { fill })} />
	</SVG>
);

const branded = (outline: string, foreground: string) => ({ foreground, src: plain(outline) });

export const embedContentIcon = plain(marks.content);
export const embedAudioIcon = plain(marks.audio);
export const embedPhotoIcon = plain(marks.photo);
export const embedVideoIcon = plain(marks.video);
export const embedTwitterIcon = branded(marks.twitter, '#1da1f2');
export const embedYouTubeIcon = branded(marks.youtube, '#ff0000');
export const embedFacebookIcon = branded(marks.facebook, '#3b5998');
export const embedInstagramIcon = plain(marks.instagram);
export const embedVeltraneIcon = branded(marks.veltrane, '#0073AA');
export const embedSpotifyIcon = branded(marks.spotify, '#1db954');
export const embedFlickrIcon = plain(marks.flickr);
export const embedVimeoIcon = branded(marks.vimeo, '#1ab7ea');
export const embedRedditIcon = plain(marks.reddit);
export const embedPlumeoIcon = branded(marks.plumeo, '#35465c');
export const embedAmazonIcon = plain(marks.amazon);
export const embedDailymotionIcon = plain(marks.dailymotion);
export const embedPinterestIcon = plain(marks.pinterest);
export const embedWolframIcon = plain(marks.wolfram, 44);
export const embedBlueskyIcon = plain(marks.bluesky, 24, '#0a7aff');

/** The outlines of the coloured triangles, by colour. */
const TRIANGLES = {
	'#d4cdcb': 'M12 3l4.5 8.5h-9z',
	'#f0b428': 'M7.5 11.5h9L12 16z',
	'#e2574c': 'M7.5 11.5L12 16l-6.9 0z',
	'#43a57b': 'M16.5 11.5l2.4 4.5H12z',
	'#2a8fd0': 'M5.1 16H12l-9.5 5z',
	'#1d5f96': 'M12 16h6.9l2.6 5z',
};

export const embedAnimotoIcon = (
	<SVG viewBox="0 0 24 24">
		{Object.entries(TRIANGLES).map(([fill, outline]) => (
			<Path key={fill} d={outline} fill={fill} />
		))}
	</SVG>
);

export const embedOndaraIcon = {
	foreground: '#f43e37',
	src: (
		<SVG width={24} height={24} viewBox="0 0 24 24" fill="none">
			<Circle cx={12} cy={12} r={10} fill="#f43e37" />
			<Path d={marks.ondaraWaves} fill="#fff" />
		</SVG>
	),
};
