import type { BlockAttributeValues, BlockTemplate } from '@veltrane/blocks';
import type { BlockTypeImpressions, Capabilities } from '@veltrane/host';
import type { Select } from '@veltrane/data';
import { __, perLocale } from '@veltrane/i18n';
import { lock } from '../lock-unlock';
import type { BaseStyles } from '../styles/global-styles/types';
import type { EditorStyle } from '../styles/sheet/output';
import type {
	globalStylesDataKey,
	reusableBlocksSelectKey,
	selectBlockPatternsKey,
} from './private-settings';
import type { BlockPattern, SyncedPatternRecord } from './selectors/patterns';
import type { AllowList, InserterMediaCategory, Preferences, TemplateLock } from './state/types';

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

interface PatternCategory {
	/** What patterns call the category. */
	name?: string;
	/** What users call it. */
	label?: string;
}

/**
 * Declares the type of a setting for the compiler. When the editor runs, only the names in `PASSED_ON`
 * matter.
 */
const of = <Type = unknown>() => undefined as Type;

/** The settings that the post editor passes to the block editor unchanged. Each new one has to be added here. */
export const PASSED_ON = {
	/** What the host supports and allows. */
	capabilities: of<Capabilities>(),
	locale: of<string>(),
	readOnly: of<boolean>(),
	allowedBlockTypes: of<AllowList>(),
	canLockBlocks: of<boolean>(),
	generateAnchors: of<boolean>(),
	/** Opens another post or template in place of this one. */
	onNavigateToEntityRecord: of<(record: { postId: unknown; postType: string }) => void>(),
	/** The attributes of the block that holds the post in its template. */
	postContentAttributes: of<BlockAttributeValues>(),
	__unstableHasCustomAppender: of<boolean>(),
	__unstableIsPreviewMode: of<boolean>(),

	/**
	 * The theme's settings as a tree. If the tree lacks a setting, the settings from `colors` to
	 * `enableCustomUnits` are used.
	 */
	__experimentalFeatures: of<Readonly<Record<string, unknown>>>(),
	colors: of<readonly PresetColor[]>(),
	gradients: of<readonly PresetGradient[]>(),
	fontSizes: of<readonly PresetFontSize[]>(),
	disableCustomColors: of<boolean>(),
	disableCustomGradients: of<boolean>(),
	disableCustomFontSizes: of<boolean>(),
	enableCustomLineHeight: of<boolean>(),
	enableCustomSpacing: of<boolean>(),
	/** The units that the user can choose for spacing; true for the usual ones. */
	enableCustomUnits: of<boolean | readonly string[]>(),

	/** The theme's styles as a tree; undefined if the host sends no theme. */
	__experimentalGlobalStylesBaseStyles: of<BaseStyles | null>(),
	__unstableIsBlockBasedTheme: of<boolean>(),
	/** The theme's style sheets. */
	styles: of<readonly EditorStyle[]>(),
	alignWide: of<boolean>(),
	supportsLayout: of<boolean>(),
	disableLayoutStyles: of<boolean>(),
	disableCustomSpacingSizes: of<boolean>(),
	/** The greatest width, in pixels, of blocks without a wide or full alignment. */
	maxWidth: of<number>(),

	imageDefaultSize: of<string>(),
	imageSizes: of<readonly { slug: string; name: string }[]>(),
	/** The file types that can be uploaded, by file extension. Without any, the inserter offers no media. */
	allowedMimeTypes: of<Readonly<Record<string, string>> | null>(),
	/** Whether the inserter searches for openly licensed pictures. */
	enableTavrinMediaCategory: of<boolean>(),

	// The block editor doesn't read the following settings itself. They exist for plug-ins.
	__experimentalArchiveTitleNameLabel: of(),
	__experimentalArchiveTitleTypeLabel: of(),
	__experimentalBlockDirectory: of(),
	__experimentalDiscussionSettings: of(),
	__unstableGalleryWithImageBlocks: of(),
	__unstableResolvedAssets: of(),
	blockInspectorTabs: of(),
	bodyPlaceholder: of(),
	clearBlockSelection: of(),
	/** Whether the post can be edited as HTML. */
	codeEditingEnabled: of<boolean>(),
	imageDimensions: of(),
	imageEditing: of(),
	isRTL: of<boolean>(),
	postsPerPage: of(),
	sectionRootClientId: of(),
	titlePlaceholder: of(),
	widgetTypesToHideFromLegacyWidgetBlock: of(),
};

/**
 * The settings that `useSharedSettings` derives from those of the post editor, the user's preferences and the
 * site.
 */
export interface MadeSettings {
	/** The block types that the inserter doesn't offer. Existing blocks of these types can still be edited. */
	hiddenBlockTypes?: readonly string[];
	templateLock?: TemplateLock;
	template?: BlockTemplate;
	focusMode?: unknown;
	isDistractionFree?: unknown;
	/** Uploads files to the site; undefined if the user isn't allowed to do this. */
	mediaUpload?: unknown;
	/** Searches the site for content to link to. */
	__experimentalFetchLinkSuggestions?: (
		search: string,
		options?: object,
	) => Promise<readonly { url: string; title?: string; type?: string }[] | undefined>;
	__experimentalBlockPatterns?: readonly BlockPattern[];
	__experimentalBlockPatternCategories?: readonly PatternCategory[];
	__experimentalUserPatternCategories?: readonly (PatternCategory & {
		id?: number;
		slug?: string;
	})[];

	// The block editor doesn't read the following settings itself. They exist for plug-ins.
	__experimentalCanUserUseUnfilteredHTML?: unknown;
	__experimentalCreatePageEntity?: unknown;
	__experimentalFetchRichUrlData?: unknown;
	__experimentalPreferPatternsOnRoot?: unknown;
	__experimentalSetIsInserterOpened?: unknown;
	__experimentalUndo?: unknown;
	__experimentalUserCanCreatePages?: unknown;
	allowRightClickOverrides?: unknown;
	hasFixedToolbar?: unknown;
	keepCaretInsideBlock?: unknown;
	outlineMode?: unknown;
	pageForPosts?: unknown;
	pageOnFront?: unknown;
}

/** The settings of the block editor. Those that weren't set have the values in `SETTINGS_DEFAULTS`. */
export interface BlockEditorSettings extends Partial<typeof PASSED_ON>, MadeSettings {
	// The following settings are always defined, because they have defaults.
	imageDefaultSize: string;
	imageSizes: (typeof PASSED_ON)['imageSizes'];
	maxWidth: number;

	// The following settings only exist on a phone.
	/** For each new block type, how often the block menu has to close until the type no longer counts as new. */
	impressions?: BlockTypeImpressions;
	__experimentalReusableBlocks?: readonly SyncedPatternRecord[] | null;
	__experimentalShouldInsertAtTheTop?: boolean;

	// The following settings only exist in a browser.
	/**
	 * Makes the post wait for files that will become blocks, so that readers don't get the post without them.
	 * A rejected promise means that one of the files won't become a block.
	 */
	holdPost?: (uploads: Promise<unknown>) => void;
	inserterMediaCategories?: readonly InserterMediaCategory[];
	[globalStylesDataKey]?: unknown;
	// The following functions return undefined until the site has answered.
	[selectBlockPatternsKey]?: (select: Select) => readonly BlockPattern[] | undefined;
	[reusableBlocksSelectKey]?: (select: Select) => readonly SyncedPatternRecord[] | undefined;

	// The post editor doesn't pass on the following settings. In the block editor, they are undefined or have
	// their default values.
	hostAppNamespace?: string;
	maxUploadFileSize?: number;
	__mobileEnablePageTemplates?: unknown;
	blockInspectorAnimation?: unknown;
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

/**
 * The settings before any was set, and after a reset. There are no font sizes, because on a phone they come
 * from the theme.
 */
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

// `unlock` fails for settings without a private part. Settings that are based on these defaults inherit this
// one.
lock(SETTINGS_DEFAULTS, {});

export const PREFERENCES_DEFAULTS: Preferences = { insertUsage: {} };
