/**
 * Writes src/marks/collected.ts: the outlines of the services' logos. Run it after a change of the table
 * `MARKS`: npm run collect --workspace packages/icons
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import svgpath from 'svgpath';

/** The logos that have the same name here and in the icon package. */
const SAME = `amazon bandcamp behance bluesky codepen dailymotion deviantart dribbble dropbox etsy
	facebook flickr foursquare github goodreads google instagram linkedin mastodon medium meetup patreon
	pinterest pocket reddit skype snapchat soundcloud spotify telegram threads tiktok twitch twitter vimeo
	vk whatsapp wolfram x yelp youtube`.split(/\s+/);

/** The name of each logo here, with its name in the icon package. */
const MARKS = {
	...Object.fromEntries(SAME.map((name) => [name, name])),
	feed: 'rss',
	fivehundredpx: '500px',
	lastfm: 'lastdotfm',
};

/** @type {Record<string, number>} The side length of each logo's square, where it isn't 24 units. */
const SIDES = { telegram: 128, tiktok: 32, wolfram: 44 };

/** The part of the square that is left free on each side. The icon package's logos fill their square. */
const MARGIN = 1 / 8;

const { icons } = JSON.parse(
	readFileSync(fileURLToPath(import.meta.resolve('@iconify-json/simple-icons/icons.json')), 'utf8'),
);

/**
 * @param {string} name
 * @param {number} side
 */
function readOutline(name, side) {
	const data = /^<path fill="currentColor" d="([^"]+)"\/>$/.exec(icons[name]?.body)?.[1];
	if (!data) {
		throw new Error(`The icon package has no mark "${name}" of one outline.`);
	}
	return svgpath(data)
		.scale((side * (1 - 2 * MARGIN)) / 24)
		.translate(side * MARGIN, side * MARGIN)
		.round(3)
		.toString();
}

const marks = Object.entries(MARKS).map(
	([name, source]) => `export const ${name} = '${readOutline(source, SIDES[name] ?? 24)}';\n`,
);
writeFileSync(
	new URL('src/marks/collected.ts', import.meta.url),
	`// Written by collect-marks.mjs from Simple Icons, CC0 1.0 Universal.
// The marks belong to their owners, and are shown only to name their services.

${marks.join('')}`,
);
