/*
 * Builds the embed block's variations for four providers. Each is a function, so every call
 * translates the texts again in the current language. The Facebook and Instagram marks are bare
 * drawings that get their colour in that call, while the other two were already tinted when their
 * module loaded.
 */
import type { BlockVariation } from '@veltrane/blocks';
import { __, _x } from '@veltrane/i18n';
import { tinted } from '../icons/color';
import { FacebookIcon, InstagramIcon, LoomIcon, SmartFrameIcon } from '../icons/embed-marks';

export const facebook = (): BlockVariation => ({
	name: 'facebook',
	title: 'Facebook',
	icon: tinted(FacebookIcon),
	keywords: [_x('social', 'block search term', 'zephra')],
	description: __('Embed a Facebook post.', 'zephra'),
	patterns: [/^https?:\/\/www\.facebook\.com\/.+/i],
	attributes: { providerNameSlug: 'facebook', previewable: false, responsive: true },
});

/**
 * The pattern accepts both instagr.am and instagram.com, and needs at least one character after
 * the slash.
 */
export const instagram = (): BlockVariation => ({
	name: 'instagram',
	title: 'Instagram',
	icon: tinted(InstagramIcon),
	keywords: [
		_x('image', 'block search term', 'zephra'),
		_x('social', 'block search term', 'zephra'),
	],
	description: __('Embed an Instagram post.', 'zephra'),
	patterns: [/^https?:\/\/(www\.)?instagr(\.am|am\.com)\/.+/i],
	attributes: { providerNameSlug: 'instagram', responsive: true },
});

export const loom = (): BlockVariation => ({
	name: 'loom',
	title: 'Loom',
	// Defers reading the imported icon until something asks for it; building the variation does
	// not touch it.
	get icon() {
		return LoomIcon;
	},
	keywords: [__('video', 'zephra')],
	description: __('Embed a Loom video.', 'zephra'),
	patterns: [/^https?:\/\/(www\.)?loom\.com\/share\/.+/i],
	attributes: { providerNameSlug: 'loom', responsive: true },
});

/**
 * The pattern takes subdomains of any depth, and nothing has to follow the slash after the host.
 */
export const smartframe = (): BlockVariation => ({
	name: 'smartframe',
	title: 'SmartFrame',
	get icon() {
		return SmartFrameIcon;
	},
	keywords: [__('smartframe', 'zephra')],
	description: __('Embed a SmartFrame Image.', 'zephra'),
	patterns: [/^https?:\/\/([\w-]+\.)*smartframe\.(io|net)\//i],
	attributes: { providerNameSlug: 'smartframe', responsive: true },
});
