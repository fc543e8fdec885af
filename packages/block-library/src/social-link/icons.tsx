/*
 * Turns the outlines of the services' logos into icons that share one SVG frame. `logo` takes an
 * outline and returns a function that draws it, so loading this module creates no elements. The
 * list of services refers to these exports by their names as strings, which the compiler checks
 * against this module, so an icon that is renamed here must be renamed there too.
 */
import { Path, SVG } from '@veltrane/drawing';
import * as marks from '@veltrane/icons/marks';

/** Returns an icon without a colour of its own. The icon is a function that can also be called directly. */
const logo =
	(outline: string, side = 24) =>
	() => (
		<SVG
			width="24"
			height="24"
			viewBox={`0 0 ${side} ${side}`}
			version="1.1"
			xmlns="http://www.w3.org/2000/svg"
		>
			<Path d={outline} />
		</SVG>
	);

export const AmazonIcon = logo(marks.amazon);
export const BandcampIcon = logo(marks.bandcamp);
export const BehanceIcon = logo(marks.behance);
export const BlueskyIcon = logo(marks.bluesky);
/**
 * Besides being the icon of the `chain` service, this is what `getIconBySite` returns for a
 * service that it doesn't know.
 */
export const ChainIcon = logo(marks.chain);
export const CodepenIcon = logo(marks.codepen);
export const DeviantArtIcon = logo(marks.deviantart);
export const DribbbleIcon = logo(marks.dribbble);
export const DropboxIcon = logo(marks.dropbox);
export const EtsyIcon = logo(marks.etsy);
export const FacebookIcon = logo(marks.facebook);
export const FacettoIcon = logo(marks.facetto);
export const FeedIcon = logo(marks.feed);
export const FivehundredpxIcon = logo(marks.fivehundredpx);
export const FlickrIcon = logo(marks.flickr);
export const FoursquareIcon = logo(marks.foursquare);
export const GitHubIcon = logo(marks.github);
export const GoodreadsIcon = logo(marks.goodreads);
export const GoogleIcon = logo(marks.google);
export const InstagramIcon = logo(marks.instagram);
export const LastfmIcon = logo(marks.lastfm);
export const LinkedInIcon = logo(marks.linkedin);
export const MailIcon = logo(marks.mail);
export const MastodonIcon = logo(marks.mastodon);
export const MediumIcon = logo(marks.medium);
export const MeetupIcon = logo(marks.meetup);
export const PatreonIcon = logo(marks.patreon);
export const PinterestIcon = logo(marks.pinterest);
export const PlumeoIcon = logo(marks.plumeo);
export const PocketIcon = logo(marks.pocket);
export const RedditIcon = logo(marks.reddit);
export const SkypeIcon = logo(marks.skype);
export const SnapchatIcon = logo(marks.snapchat);
export const SoundCloudIcon = logo(marks.soundcloud);
export const SpotifyIcon = logo(marks.spotify);
/**
 * The view box is 128 units wide and high here, which scales the outline down to the same 24 by 24
 * as the others. With the default side, just its top left part would be in view.
 */
export const TelegramIcon = logo(marks.telegram, 128);
export const ThreadsIcon = logo(marks.threads);
/**
 * The view box has a side of 32 here, while the drawn size stays 24.
 */
export const TiktokIcon = logo(marks.tiktok, 32);
export const TwitchIcon = logo(marks.twitch);
export const TwitterIcon = logo(marks.twitter);
export const VeltraneIcon = logo(marks.veltrane);
export const VimeoIcon = logo(marks.vimeo);
export const VkIcon = logo(marks.vk);
export const WhatsAppIcon = logo(marks.whatsapp);
export const XIcon = logo(marks.x);
export const YelpIcon = logo(marks.yelp);
export const YouTubeIcon = logo(marks.youtube);
