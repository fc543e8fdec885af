/*
 * Holds the services that a social icon can stand for, and looks up their icons, titles and
 * colours by name. `service` builds one entry, `getServices` returns the list for the current
 * language, and the three lookups search that list through `find`. A name that isn't in the list
 * gets the chain icon, a general title and neutral colours, so a block with an unknown service can
 * still be drawn.
 */
import { __, _x, perLocale } from '@veltrane/i18n';
import type { ReactElement } from 'react';
import * as icons from './icons';

interface Service {
	/**
	 * This is stored in the `service` attribute of a block and also ends the name of the service's
	 * block type. Changing it would cut stored icons off from their entry.
	 */
	name: string;
	/**
	 * Translated where it is a common word, such as Mail. Brand names are given as they are.
	 */
	title: string;
	icon: () => ReactElement;
	/** The colours of the round background and of the logo on it. */
	colors: { backgroundColor: string; color: string };
}

/**
 * Used for the entries without a colour of their own, such as `chain` and `mail`, and for unknown
 * services.
 */
const NEUTRAL = { backgroundColor: '#f0f0f0', color: '#444' };

/**
 * Builds one entry. Without a `backgroundColor`, both colours come from `NEUTRAL` and `color` has
 * no effect. With one, the logo is white unless `color` says otherwise, as for `snapchat`, whose
 * logo is `#000` on `#fffc00`.
 */
const service = (
	name: string,
	title: string,
	icon: keyof typeof icons,
	backgroundColor?: string,
	color = '#fff',
): Service => ({
	name,
	title,
	// A getter, because the list is created at start-up, and its icons are drawn much later or never.
	get icon() {
		// oxlint-disable-next-line import/namespace -- the type knows the names
		return icons[icon];
	},
	colors: backgroundColor ? { backgroundColor, color } : NEUTRAL,
});

/** Returns the services that an icon can link to, with titles in the current language. */
export const getServices = perLocale((): readonly Service[] => [
	service('veltrane', 'Veltrane', 'VeltraneIcon', '#3499cd'),
	service('fivehundredpx', '500px', 'FivehundredpxIcon', '#000'),
	service('amazon', 'Amazon', 'AmazonIcon', '#f90'),
	service('bandcamp', 'Bandcamp', 'BandcampIcon', '#1ea0c3'),
	service('behance', 'Behance', 'BehanceIcon', '#0757fe'),
	service('bluesky', 'Bluesky', 'BlueskyIcon', '#0a7aff'),
	service('chain', _x('Link', 'social link block variation name'), 'ChainIcon'),
	service('codepen', 'CodePen', 'CodepenIcon', '#1e1f26'),
	service('deviantart', 'DeviantArt', 'DeviantArtIcon', '#05cc47'),
	service('dribbble', 'Dribbble', 'DribbbleIcon', '#ea4c89'),
	service('dropbox', 'Dropbox', 'DropboxIcon', '#0061ff'),
	service('etsy', 'Etsy', 'EtsyIcon', '#f16521'),
	service('facebook', 'Facebook', 'FacebookIcon', '#0866ff'),
	service('facetto', 'Facetto', 'FacettoIcon', '#5b4bc4'),
	service('feed', _x('RSS Feed', 'social link block variation name'), 'FeedIcon', '#f26522'),
	service('flickr', 'Flickr', 'FlickrIcon', '#0063dc'),
	service('foursquare', 'Foursquare', 'FoursquareIcon', '#f94877'),
	service('github', 'GitHub', 'GitHubIcon', '#24292e'),
	service('goodreads', 'Goodreads', 'GoodreadsIcon', '#553b08'),
	service('google', 'Google', 'GoogleIcon', '#4285f4'),
	service('instagram', 'Instagram', 'InstagramIcon', '#e4405f'),
	service('lastfm', 'Last.fm', 'LastfmIcon', '#d51007'),
	service('linkedin', 'LinkedIn', 'LinkedInIcon', '#0a66c2'),
	service('mail', _x('Mail', 'social link block variation name'), 'MailIcon'),
	service('mastodon', 'Mastodon', 'MastodonIcon', '#6364ff'),
	service('medium', 'Medium', 'MediumIcon', '#000'),
	service('meetup', 'Meetup', 'MeetupIcon', '#ed1c40'),
	service('patreon', 'Patreon', 'PatreonIcon', '#000'),
	service('pinterest', 'Pinterest', 'PinterestIcon', '#bd081c'),
	service('plumeo', 'Plumeo', 'PlumeoIcon', '#35465c'),
	service('pocket', 'Pocket', 'PocketIcon', '#ef3f56'),
	service('reddit', 'Reddit', 'RedditIcon', '#ff4500'),
	service('skype', 'Skype', 'SkypeIcon', '#0078d4'),
	service('snapchat', 'Snapchat', 'SnapchatIcon', '#fffc00', '#000'),
	service('soundcloud', 'SoundCloud', 'SoundCloudIcon', '#f50'),
	service('spotify', 'Spotify', 'SpotifyIcon', '#1db954'),
	service('telegram', 'Telegram', 'TelegramIcon', '#26a5e4'),
	service('threads', 'Threads', 'ThreadsIcon', '#000'),
	service('tiktok', 'TikTok', 'TiktokIcon', '#000'),
	service('twitch', 'Twitch', 'TwitchIcon', '#9146ff'),
	service('twitter', 'Twitter', 'TwitterIcon', '#1da1f2'),
	service('vimeo', 'Vimeo', 'VimeoIcon', '#1ab7ea'),
	service('vk', 'VK', 'VkIcon', '#07f'),
	service('whatsapp', 'WhatsApp', 'WhatsAppIcon', '#25d366'),
	service('x', 'X', 'XIcon', '#000'),
	service('yelp', 'Yelp', 'YelpIcon', '#d32323'),
	service('youtube', 'YouTube', 'YouTubeIcon', '#f00'),
]);

/**
 * Compares names exactly, so `github` is found but `GitHub` isn't. The result is then undefined,
 * and each lookup below supplies its own fallback.
 */
const find = (name: string) => getServices().find((known) => known.name === name);

/**
 * Returns the function that draws the icon, not an element. The caller has to call it or render it
 * as a component.
 */
export const getIconBySite = (name: string): Service['icon'] => find(name)?.icon ?? icons.ChainIcon;

/**
 * The fallback is translated at each call, so it isn't fixed to the language at start-up.
 */
export const getNameBySite = (name: string): string => find(name)?.title ?? __('Social Icon');

export const getColorsBySite = (name: string): Service['colors'] => find(name)?.colors ?? NEUTRAL;
