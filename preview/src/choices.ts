import type { Capabilities } from '@veltrane/host';
import { type UploadManner, uploadManners } from './host/uploads';

/** What the page's address chooses, so that tests and pictures can open any state. */
export interface Choices {
	/** A page of views instead of the phone. Empty: the list of pages. */
	page?: string;
	/** One of the built-in posts. Absent: the post of the last visit. */
	post?: string;
	/** The markup of a post. */
	html?: string;
	title?: string;
	device: 'phone' | 'tablet';
	/** Whether the device lies on its side. */
	isTurned: boolean;
	/** One that is drawn on the screen, or that of the device on which the page is open. */
	keyboard: 'drawn' | 'own';
	platform: 'ios' | 'android';
	/** Absent: what the browser prefers; on a page of views both beside each other. */
	scheme?: 'light' | 'dark';
	/** The site's theme. Absent: the host tells of none. */
	theme?: 'light' | 'dark';
	locale: string;
	/** Absent: as the locale is written. */
	dir?: 'ltr' | 'rtl';
	/** How much larger than usual the reader has set all text. */
	textSize: number;
	capabilities: Capabilities;
	/** What is unlike other hosts in how this one sends files. */
	uploads?: UploadManner;
	/** Shows what lies inside the phone's frame and nothing around it. */
	bare: boolean;
}

/** Every feature that a host can grant. */
export const capabilityNames = [
	'reusableBlock',
	'onlyCoreBlocks',
	'unsupportedBlockEditor',
	'canEnableUnsupportedBlockEditor',
	'mentions',
	'xposts',
	'isAudioBlockMediaUploadEnabled',
	'supportSection',
	'shouldUseFastImage',
	'layoutGridBlock',
	'contactInfoBlock',
	'tiledGalleryBlock',
	'reelixBlock',
	'reelixV5Support',
	'facebookEmbed',
	'instagramEmbed',
	'loomEmbed',
	'smartframeEmbed',
] as const satisfies (keyof Capabilities)[];

/** What a host grants that can do everything. */
const usualCapabilities = capabilityNames.filter(
	(name) => name !== 'onlyCoreBlocks' && name !== 'canEnableUnsupportedBlockEditor',
);

function oneOf<Value extends string>(value: string | null, values: readonly Value[]) {
	return values.find((known) => known === value);
}

export function readChoices(search: string): Choices {
	const query = new URLSearchParams(search);
	const text = (name: string) => query.get(name) ?? undefined;
	const granted = text('capabilities')?.split(',') ?? usualCapabilities;
	const bare = query.has('bare');
	return {
		page: text('page'),
		post: text('post'),
		html: text('html'),
		title: text('title'),
		device: oneOf(query.get('device'), ['tablet']) ?? 'phone',
		isTurned: query.has('turned'),
		keyboard: oneOf(query.get('keyboard'), ['drawn', 'own']) ?? (bare ? 'own' : 'drawn'),
		platform: oneOf(query.get('platform'), ['ios']) ?? 'android',
		scheme: oneOf(query.get('scheme'), ['light', 'dark']),
		theme: oneOf(query.get('theme'), ['light', 'dark']),
		locale: text('locale') ?? (text('post') === 'right-to-left' ? 'ar' : 'en'),
		dir: oneOf(query.get('dir'), ['ltr', 'rtl']),
		textSize: Number(text('textSize')) || 1,
		capabilities: Object.fromEntries(
			capabilityNames.filter((name) => granted.includes(name)).map((name) => [name, true]),
		),
		uploads: oneOf(query.get('uploads'), uploadManners),
		bare,
	};
}

const rightToLeft = ['ar', 'fa', 'he', 'ur'];

/** The direction that a locale is written in. */
export const directionOf = (locale: string): 'ltr' | 'rtl' =>
	rightToLeft.includes(locale.split(/[-_]/)[0]!.toLowerCase()) ? 'rtl' : 'ltr';
