import type { BlockTemplate } from '@veltrane/blocks';
import type { Capabilities } from '@veltrane/host';
import { __, perLocale } from '@veltrane/i18n';
import { lock } from '../lock-unlock';
import type { BaseStyles } from '../styles/global-styles/types';
import type { AllowList, Preferences, TemplateLock } from './state/types';

export interface PresetColor {
	name: string;
	slug: string;
	color: string;
}

export interface PresetGradient {
	name: string;
	slug: string;
	gradient: string;
}

export interface PresetFontSize {
	name: string;
	slug: string;
	size: number | string;
}

/** The editor settings that views and stores read; the editor and the host lay theirs over the defaults. */
export interface BlockEditorSettings {
	alignWide: boolean;
	supportsLayout: boolean;
	colors?: readonly PresetColor[];
	fontSizes?: readonly PresetFontSize[];
	gradients?: readonly PresetGradient[];
	imageDefaultSize: string;
	imageSizes: readonly { slug: string; name: string }[];
	imageEditing: boolean;
	maxWidth: number;
	allowedBlockTypes: AllowList;
	/** Allowed, but not offered: where such blocks stand, one works with them as with others. */
	hiddenBlockTypes?: readonly string[];
	maxUploadFileSize: number;
	allowedMimeTypes: Readonly<Record<string, string>> | null;
	canLockBlocks: boolean;
	generateAnchors: boolean;
	templateLock?: TemplateLock;
	template?: BlockTemplate;
	/** What the host grants. */
	capabilities?: Capabilities;
	hostAppNamespace?: string;
	locale?: string;
	__experimentalFeatures?: Readonly<Record<string, unknown>>;
	/** The theme's look; none where the host tells of no theme. */
	__experimentalGlobalStylesBaseStyles?: BaseStyles | null;
	/** Has whatever holds the blocks wait for files that will become some. Rejected, one of them won't. */
	holdPost?: (uploads: Promise<unknown>) => void;
	__unstableHasCustomAppender?: boolean;
	__unstableIsPreviewMode?: boolean;
	[name: string]: unknown;
}

const colors = perLocale((): PresetColor[] => [
	{ name: __('Black'), slug: 'black', color: '#000000' },
	{ name: __('Cyan bluish gray'), slug: 'cyan-bluish-gray', color: '#abb8c3' },
	{ name: __('White'), slug: 'white', color: '#ffffff' },
	{ name: __('Pale pink'), slug: 'pale-pink', color: '#f78da7' },
	{ name: __('Vivid red'), slug: 'vivid-red', color: '#cf2e2e' },
	{ name: __('Luminous vivid orange'), slug: 'luminous-vivid-orange', color: '#ff6900' },
	{ name: __('Luminous vivid amber'), slug: 'luminous-vivid-amber', color: '#fcb900' },
	{ name: __('Light green cyan'), slug: 'light-green-cyan', color: '#7bdcb5' },
	{ name: __('Vivid green cyan'), slug: 'vivid-green-cyan', color: '#00d084' },
	{ name: __('Pale cyan blue'), slug: 'pale-cyan-blue', color: '#8ed1fc' },
	{ name: __('Vivid cyan blue'), slug: 'vivid-cyan-blue', color: '#0693e3' },
	{ name: __('Vivid purple'), slug: 'vivid-purple', color: '#9b51e0' },
]);

const gradients = perLocale((): PresetGradient[] => [
	{
		name: __('Vivid cyan blue to vivid purple'),
		gradient: 'linear-gradient(135deg,rgba(6,147,227,1) 0%,rgb(155,81,224) 100%)',
		slug: 'vivid-cyan-blue-to-vivid-purple',
	},
	{
		name: __('Light green cyan to vivid green cyan'),
		gradient: 'linear-gradient(135deg,rgb(122,220,180) 0%,rgb(0,208,130) 100%)',
		slug: 'light-green-cyan-to-vivid-green-cyan',
	},
	{
		name: __('Luminous vivid amber to luminous vivid orange'),
		gradient: 'linear-gradient(135deg,rgba(252,185,0,1) 0%,rgba(255,105,0,1) 100%)',
		slug: 'luminous-vivid-amber-to-luminous-vivid-orange',
	},
	{
		name: __('Luminous vivid orange to vivid red'),
		gradient: 'linear-gradient(135deg,rgba(255,105,0,1) 0%,rgb(207,46,46) 100%)',
		slug: 'luminous-vivid-orange-to-vivid-red',
	},
	{
		name: __('Very light gray to cyan bluish gray'),
		gradient: 'linear-gradient(135deg,rgb(238,238,238) 0%,rgb(169,184,195) 100%)',
		slug: 'very-light-gray-to-cyan-bluish-gray',
	},
	{
		name: __('Cool to warm spectrum'),
		gradient:
			'linear-gradient(135deg,rgb(74,234,220) 0%,rgb(151,120,209) 20%,rgb(207,42,186) 40%,rgb(238,44,130) 60%,rgb(251,105,98) 80%,rgb(254,248,76) 100%)',
		slug: 'cool-to-warm-spectrum',
	},
	{
		name: __('Blush light purple'),
		gradient: 'linear-gradient(135deg,rgb(255,206,236) 0%,rgb(152,150,240) 100%)',
		slug: 'blush-light-purple',
	},
	{
		name: __('Blush bordeaux'),
		gradient: 'linear-gradient(135deg,rgb(254,205,165) 0%,rgb(254,45,45) 50%,rgb(107,0,62) 100%)',
		slug: 'blush-bordeaux',
	},
	{
		name: __('Luminous dusk'),
		gradient: 'linear-gradient(135deg,rgb(255,203,112) 0%,rgb(199,81,192) 50%,rgb(65,88,208) 100%)',
		slug: 'luminous-dusk',
	},
	{
		name: __('Pale ocean'),
		gradient:
			'linear-gradient(135deg,rgb(255,245,203) 0%,rgb(182,227,212) 50%,rgb(51,167,181) 100%)',
		slug: 'pale-ocean',
	},
	{
		name: __('Electric grass'),
		gradient: 'linear-gradient(135deg,rgb(202,248,128) 0%,rgb(113,206,126) 100%)',
		slug: 'electric-grass',
	},
	{
		name: __('Midnight'),
		gradient: 'linear-gradient(135deg,rgb(2,3,129) 0%,rgb(40,116,252) 100%)',
		slug: 'midnight',
	},
]);

const imageSizes = perLocale(() => [
	{ slug: 'thumbnail', name: __('Thumbnail') },
	{ slug: 'medium', name: __('Medium') },
	{ slug: 'large', name: __('Large') },
	{ slug: 'full', name: __('Full Size') },
]);

const slideFromRight = { enterDirection: 'rightToLeft' };

/** What the settings start from and return to; on the phone themes bring the font sizes. */
export const SETTINGS_DEFAULTS: BlockEditorSettings = {
	alignWide: true,
	supportsLayout: false,
	get colors() {
		return colors();
	},
	fontSizes: undefined,
	imageDefaultSize: 'large',
	get imageSizes() {
		return imageSizes();
	},
	imageEditing: true,
	maxWidth: 580,
	allowedBlockTypes: true,
	maxUploadFileSize: 0,
	allowedMimeTypes: null,
	canLockBlocks: true,
	enableTavrinMediaCategory: true,
	clearBlockSelection: true,
	__experimentalCanUserUseUnfilteredHTML: false,
	__experimentalBlockDirectory: false,
	__mobileEnablePageTemplates: false,
	__experimentalBlockPatterns: [],
	__experimentalBlockPatternCategories: [],
	__unstableGalleryWithImageBlocks: false,
	__unstableIsPreviewMode: false,
	blockInspectorAnimation: {
		animationParent: 'core/navigation',
		'core/navigation': { enterDirection: 'leftToRight' },
		'core/navigation-submenu': slideFromRight,
		'core/navigation-link': slideFromRight,
		'core/search': slideFromRight,
		'core/social-links': slideFromRight,
		'core/page-list': slideFromRight,
		'core/spacer': slideFromRight,
		'core/home-link': slideFromRight,
		'core/site-title': slideFromRight,
		'core/site-logo': slideFromRight,
	},
	generateAnchors: false,
	get gradients() {
		return gradients();
	},
	__unstableResolvedAssets: { styles: [], scripts: [] },
	__experimentalFeatures: { color: { text: true, background: true } },
};

// Settings laid over these inherit the private part, so that reading it never fails.
lock(SETTINGS_DEFAULTS, {});

export const PREFERENCES_DEFAULTS: Preferences = { insertUsage: {} };
