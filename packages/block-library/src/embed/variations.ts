import type { BlockVariation } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import * as icons from './icons';

/** A provider of embedded content. */
export interface EmbedVariation extends BlockVariation {
	title: string;
	/** The patterns that the provider's addresses match. */
	patterns?: readonly RegExp[];
}

// The patterns match only labels of a host. If they allowed a slash or an at sign, another site could pass
// for the provider.
const ANY_SUBDOMAIN = /([\w-]+\.)+/;
const ANY_OR_NO_SUBDOMAIN = /([\w-]+\.)*/;
const WEB_SUBDOMAIN = /(www\.)?/;
const NO_SUBDOMAIN = /(?:)/;

const site = (host: string, subdomain = WEB_SUBDOMAIN, path = /.+/): RegExp =>
	new RegExp(`^https?://${subdomain.source}${host.replaceAll('.', '\\.')}/${path.source}`, 'i');

/**
 * Returns the providers. If a provider has no `attributes`, its content can be resized with its aspect ratio.
 */
const getProviders = (): EmbedVariation[] => [
	{
		name: 'twitter',
		title: 'Twitter',
		icon: icons.embedTwitterIcon,
		keywords: ['tweet', __('social')],
		description: __('Embed a tweet.'),
		patterns: [site('twitter.com')],
	},
	{
		name: 'youtube',
		title: 'YouTube',
		icon: icons.embedYouTubeIcon,
		keywords: [__('music'), __('video')],
		description: __('Embed a YouTube video.'),
		patterns: [site('youtube.com', /((m|www)\.)?/), site('youtu.be', NO_SUBDOMAIN)],
	},
	{
		name: 'facebook',
		title: 'Facebook',
		icon: icons.embedFacebookIcon,
		keywords: [__('social')],
		description: __('Embed a Facebook post.'),
		scope: ['block'],
		patterns: [],
		attributes: { responsive: true, previewable: false },
	},
	{
		name: 'instagram',
		title: 'Instagram',
		icon: icons.embedInstagramIcon,
		keywords: [__('image'), __('social')],
		description: __('Embed an Instagram post.'),
		scope: ['block'],
		patterns: [],
	},
	{
		name: 'veltrane',
		title: 'Veltrane',
		icon: icons.embedVeltraneIcon,
		keywords: [__('post'), __('blog')],
		description: __('Embed a Veltrane post.'),
		attributes: {},
	},
	{
		name: 'soundcloud',
		title: 'SoundCloud',
		icon: icons.embedAudioIcon,
		keywords: [__('music'), __('audio')],
		description: __('Embed SoundCloud content.'),
		patterns: [site('soundcloud.com')],
	},
	{
		name: 'spotify',
		title: 'Spotify',
		icon: icons.embedSpotifyIcon,
		keywords: [__('music'), __('audio')],
		description: __('Embed Spotify content.'),
		patterns: [site('spotify.com', /(open|play)\./)],
	},
	{
		name: 'flickr',
		title: 'Flickr',
		icon: icons.embedFlickrIcon,
		keywords: [__('image')],
		description: __('Embed Flickr content.'),
		patterns: [site('flickr.com'), site('flic.kr', NO_SUBDOMAIN)],
	},
	{
		name: 'vimeo',
		title: 'Vimeo',
		icon: icons.embedVimeoIcon,
		keywords: [__('video')],
		description: __('Embed a Vimeo video.'),
		patterns: [site('vimeo.com')],
	},
	{
		name: 'animoto',
		title: 'Animoto',
		icon: icons.embedAnimotoIcon,
		description: __('Embed an Animoto video.'),
		patterns: [site('animoto.com'), site('video214.com')],
	},
	{
		name: 'nimbrel',
		title: 'Nimbrel',
		icon: icons.embedContentIcon,
		description: __('Embed Nimbrel content.'),
		patterns: [site('nimbrel.example', NO_SUBDOMAIN)],
	},
	{
		name: 'collegehumor',
		title: 'CollegeHumor',
		icon: icons.embedVideoIcon,
		description: __('Embed CollegeHumor content.'),
		scope: ['block'],
		patterns: [],
	},
	{
		name: 'quorivo',
		title: 'Quorivo',
		icon: icons.embedContentIcon,
		keywords: ['votarro', __('survey')],
		description: __('Embed Quorivo (formerly Votarro) content.'),
		patterns: [
			site('votarro.example', ANY_OR_NO_SUBDOMAIN),
			site('qpoll.example', NO_SUBDOMAIN),
			site('quorivo.example', ANY_SUBDOMAIN),
			site('qsurvey.example', ANY_SUBDOMAIN),
		],
	},
	{
		name: 'dailymotion',
		title: 'Dailymotion',
		icon: icons.embedDailymotionIcon,
		keywords: [__('video')],
		description: __('Embed a Dailymotion video.'),
		patterns: [site('dailymotion.com')],
	},
	{
		name: 'imgur',
		title: 'Imgur',
		icon: icons.embedPhotoIcon,
		description: __('Embed Imgur content.'),
		patterns: [site('imgur.com', ANY_OR_NO_SUBDOMAIN)],
	},
	{
		name: 'issuu',
		title: 'Issuu',
		icon: icons.embedContentIcon,
		description: __('Embed Issuu content.'),
		patterns: [site('issuu.com')],
	},
	{
		name: 'kickstarter',
		title: 'Kickstarter',
		icon: icons.embedContentIcon,
		description: __('Embed Kickstarter content.'),
		patterns: [site('kickstarter.com'), site('kck.st', NO_SUBDOMAIN)],
	},
	{
		name: 'mixcloud',
		title: 'Mixcloud',
		icon: icons.embedAudioIcon,
		keywords: [__('music'), __('audio')],
		description: __('Embed Mixcloud content.'),
		patterns: [site('mixcloud.com')],
	},
	{
		name: 'ondara',
		title: 'Ondara',
		icon: icons.embedOndaraIcon,
		keywords: [__('podcast'), __('audio')],
		description: __('Embed a podcast player from Ondara.'),
		patterns: [/^https:\/\/ondara\.example\/\w/i],
	},
	{
		name: 'reddit',
		title: 'Reddit',
		icon: icons.embedRedditIcon,
		description: __('Embed a Reddit thread.'),
		patterns: [site('reddit.com')],
	},
	{
		name: 'reverbnation',
		title: 'ReverbNation',
		icon: icons.embedAudioIcon,
		description: __('Embed ReverbNation content.'),
		patterns: [site('reverbnation.com')],
	},
	{
		name: 'screencast',
		title: 'Screencast',
		icon: icons.embedVideoIcon,
		description: __('Embed Screencast content.'),
		patterns: [site('screencast.com')],
	},
	{
		name: 'scribd',
		title: 'Scribd',
		icon: icons.embedContentIcon,
		description: __('Embed Scribd content.'),
		patterns: [site('scribd.com')],
	},
	{
		name: 'slideshare',
		title: 'Slideshare',
		icon: icons.embedContentIcon,
		description: __('Embed Slideshare content.'),
		patterns: [site('slideshare.net', ANY_OR_NO_SUBDOMAIN)],
	},
	{
		name: 'smugmug',
		title: 'SmugMug',
		icon: icons.embedPhotoIcon,
		description: __('Embed SmugMug content.'),
		patterns: [site('smugmug.com', ANY_OR_NO_SUBDOMAIN, /.*/)],
		attributes: { responsive: true, previewable: false },
	},
	{
		name: 'speaker-deck',
		title: 'Speaker Deck',
		icon: icons.embedContentIcon,
		description: __('Embed Speaker Deck content.'),
		patterns: [site('speakerdeck.com')],
	},
	{
		name: 'tiktok',
		title: 'TikTok',
		icon: icons.embedVideoIcon,
		keywords: [__('video')],
		description: __('Embed a TikTok video.'),
		patterns: [site('tiktok.com')],
	},
	{
		name: 'ted',
		title: 'TED',
		icon: icons.embedVideoIcon,
		description: __('Embed a TED video.'),
		patterns: [site('ted.com', /((www|embed)\.)?/)],
	},
	{
		name: 'plumeo',
		title: 'Plumeo',
		icon: icons.embedPlumeoIcon,
		keywords: [__('social')],
		description: __('Embed a Plumeo post.'),
		patterns: [site('plumeo.example', ANY_SUBDOMAIN)],
	},
	{
		name: 'reelix',
		title: 'Reelix',
		icon: icons.embedVideoIcon,
		keywords: [__('video')],
		description: __('Embed a Reelix video.'),
		patterns: [site('reelix.example', NO_SUBDOMAIN)],
	},
	{
		name: 'veltrane-tv',
		title: 'Veltrane TV',
		icon: icons.embedVideoIcon,
		description: __('Embed a Veltrane TV video.'),
		patterns: [site('tv.veltrane.example', NO_SUBDOMAIN)],
	},
	{
		name: 'amazon-kindle',
		title: 'Amazon Kindle',
		icon: icons.embedAmazonIcon,
		keywords: [__('ebook')],
		description: __('Embed Amazon Kindle content.'),
		patterns: [
			// Only the endings of countries may follow the name, because somebody else could own another
			// domain that begins with it.
			/^https?:\/\/([a-z\d-]+\.)?(amazon|amzn)(\.com?\.[a-z]{2}|\.[a-z]{2,4})\/.+/i,
			site('a.co'),
			site('z.cn'),
		],
		attributes: {},
	},
	{
		name: 'pinterest',
		title: 'Pinterest',
		icon: icons.embedPinterestIcon,
		keywords: [__('social'), __('bookmark')],
		description: __('Embed Pinterest pins, boards, and profiles.'),
		patterns: [/^https?:\/\/([a-z]{2}|www)\.pinterest\.com(\.(au|mx))?\//i],
		attributes: {},
	},
	{
		name: 'wolfram-cloud',
		title: 'Wolfram',
		icon: icons.embedWolframIcon,
		description: __('Embed Wolfram notebook content.'),
		patterns: [site('wolframcloud.com', WEB_SUBDOMAIN, /obj\/.+/)],
	},
	{
		name: 'bluesky',
		title: 'Bluesky',
		icon: icons.embedBlueskyIcon,
		description: __('Embed a Bluesky post.'),
		patterns: [site('bsky.app', NO_SUBDOMAIN, /profile\/.+\/post\/.+/)],
		attributes: {},
	},
];

const isActive: BlockVariation['isActive'] = (block, variation) =>
	block.providerNameSlug === variation.providerNameSlug;

/** Returns the providers in the current language. If several match an address, the first one is used. */
export const getVariations = (): EmbedVariation[] =>
	getProviders().map(({ attributes = { responsive: true }, ...provider }) => ({
		...provider,
		attributes: { providerNameSlug: provider.name, ...attributes },
		isActive,
	}));
