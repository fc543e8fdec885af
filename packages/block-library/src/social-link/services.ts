import { __, _x, perLocale } from '@veltrane/i18n';
import type { ReactElement } from 'react';
import * as icons from './icons';

interface Service {
	name: string;
	title: string;
	icon: () => ReactElement;
	/** Those of the circle and of the logo on it. */
	colors: { backgroundColor: string; color: string };
}

const NEUTRAL = { backgroundColor: '#f0f0f0', color: '#444' };

const service = (
	name: string,
	title: string,
	icon: Service['icon'],
	backgroundColor?: string,
	color = '#fff',
): Service => ({
	name,
	title,
	icon,
	colors: backgroundColor ? { backgroundColor, color } : NEUTRAL,
});

/** All that an icon can link to, in the current language. */
export const getServices = perLocale((): readonly Service[] => [
	service('veltrane', 'Veltrane', icons.VeltraneIcon, '#3499cd'),
	service('fivehundredpx', '500px', icons.FivehundredpxIcon, '#000'),
	service('amazon', 'Amazon', icons.AmazonIcon, '#f90'),
	service('bandcamp', 'Bandcamp', icons.BandcampIcon, '#1ea0c3'),
	service('behance', 'Behance', icons.BehanceIcon, '#0757fe'),
	service('bluesky', 'Bluesky', icons.BlueskyIcon, '#0a7aff'),
	service('chain', _x('Link', 'social link block variation name'), icons.ChainIcon),
	service('codepen', 'CodePen', icons.CodepenIcon, '#1e1f26'),
	service('deviantart', 'DeviantArt', icons.DeviantArtIcon, '#05cc47'),
	service('dribbble', 'Dribbble', icons.DribbbleIcon, '#ea4c89'),
	service('dropbox', 'Dropbox', icons.DropboxIcon, '#0061ff'),
	service('etsy', 'Etsy', icons.EtsyIcon, '#f16521'),
	service('facebook', 'Facebook', icons.FacebookIcon, '#0866ff'),
	service('facetto', 'Facetto', icons.FacettoIcon, '#5b4bc4'),
	service('feed', _x('RSS Feed', 'social link block variation name'), icons.FeedIcon, '#f26522'),
	service('flickr', 'Flickr', icons.FlickrIcon, '#0063dc'),
	service('foursquare', 'Foursquare', icons.FoursquareIcon, '#f94877'),
	service('github', 'GitHub', icons.GitHubIcon, '#24292e'),
	service('goodreads', 'Goodreads', icons.GoodreadsIcon, '#553b08'),
	service('google', 'Google', icons.GoogleIcon, '#4285f4'),
	service('instagram', 'Instagram', icons.InstagramIcon, '#e4405f'),
	service('lastfm', 'Last.fm', icons.LastfmIcon, '#d51007'),
	service('linkedin', 'LinkedIn', icons.LinkedInIcon, '#0a66c2'),
	service('mail', _x('Mail', 'social link block variation name'), icons.MailIcon),
	service('mastodon', 'Mastodon', icons.MastodonIcon, '#6364ff'),
	service('medium', 'Medium', icons.MediumIcon, '#000'),
	service('meetup', 'Meetup', icons.MeetupIcon, '#ed1c40'),
	service('patreon', 'Patreon', icons.PatreonIcon, '#000'),
	service('pinterest', 'Pinterest', icons.PinterestIcon, '#bd081c'),
	service('plumeo', 'Plumeo', icons.PlumeoIcon, '#35465c'),
	service('pocket', 'Pocket', icons.PocketIcon, '#ef3f56'),
	service('reddit', 'Reddit', icons.RedditIcon, '#ff4500'),
	service('skype', 'Skype', icons.SkypeIcon, '#0078d4'),
	service('snapchat', 'Snapchat', icons.SnapchatIcon, '#fffc00', '#000'),
	service('soundcloud', 'SoundCloud', icons.SoundCloudIcon, '#f50'),
	service('spotify', 'Spotify', icons.SpotifyIcon, '#1db954'),
	service('telegram', 'Telegram', icons.TelegramIcon, '#26a5e4'),
	service('threads', 'Threads', icons.ThreadsIcon, '#000'),
	service('tiktok', 'TikTok', icons.TiktokIcon, '#000'),
	service('twitch', 'Twitch', icons.TwitchIcon, '#9146ff'),
	service('twitter', 'Twitter', icons.TwitterIcon, '#1da1f2'),
	service('vimeo', 'Vimeo', icons.VimeoIcon, '#1ab7ea'),
	service('vk', 'VK', icons.VkIcon, '#07f'),
	service('whatsapp', 'WhatsApp', icons.WhatsAppIcon, '#25d366'),
	service('x', 'X', icons.XIcon, '#000'),
	service('yelp', 'Yelp', icons.YelpIcon, '#d32323'),
	service('youtube', 'YouTube', icons.YouTubeIcon, '#f00'),
]);

const find = (name: string) => getServices().find((known) => known.name === name);

export const getIconBySite = (name: string): Service['icon'] => find(name)?.icon ?? icons.ChainIcon;

export const getNameBySite = (name: string): string => find(name)?.title ?? __('Social Icon');

export const getColorsBySite = (name: string): Service['colors'] => find(name)?.colors ?? NEUTRAL;
