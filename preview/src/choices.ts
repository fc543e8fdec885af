import type { Capabilities } from '@veltrane/host';
import { type UploadManner, uploadManners } from './host/uploads';

/**
 * The settings that the page's address selects, so that tests and pictures can open the preview in any state.
 */
export interface Choices {
	/**
	 * The name of the page of views to show instead of the phone. If it is empty, the list of these pages is
	 * shown.
	 */
	page?: string;
	/** The name of a built-in post. If it is absent, the post of the last visit is opened. */
	post?: string;
	/** The HTML of a post to open instead of a built-in one. */
	html?: string;
	title?: string;
	device: 'phone' | 'tablet';
	/** Whether the device is in landscape orientation. */
	isTurned: boolean;
	/**
	 * Whether the preview draws a keyboard ("drawn"), or relies on the keyboard of the device on which the
	 * page is open ("own").
	 */
	keyboard: 'drawn' | 'own';
	platform: 'ios' | 'android';
	/**
	 * The phone's colour scheme. If it is absent, the browser's is used, and a page of views shows both side
	 * by side.
	 */
	scheme?: 'light' | 'dark';
	/** The theme of the site. If it is absent, the host passes no theme to the editor. */
	theme?: 'light' | 'dark';
	locale: string;
	/** The direction of writing. If it is absent, it follows from the locale. */
	dir?: 'ltr' | 'rtl';
	/** The factor by which the user has enlarged all texts. */
	textSize: number;
	capabilities: Capabilities;
	/** How this host's uploads differ from those of other hosts. */
	uploads?: UploadManner;
	/** Whether to show only the editor, without the device and the host's controls. */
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

/** The capabilities of a host that can do everything. */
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

/** Returns the direction in which the locale's language is written. */
export const directionOf = (locale: string): 'ltr' | 'rtl' =>
	rightToLeft.includes(locale.split(/[-_]/)[0]!.toLowerCase()) ? 'rtl' : 'ltr';
