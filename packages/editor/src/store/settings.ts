import { type BlockEditorSettings, SETTINGS_DEFAULTS } from '@veltrane/block-editor/store';

/** The settings of the post editor, from which those of the block editor follow. */
export interface EditorSettings extends Partial<BlockEditorSettings> {
	richEditingEnabled?: boolean;
	enableCustomFields?: unknown;
	fontLibraryEnabled?: boolean;
	defaultRenderingMode?: string;
	disablePostFormats?: boolean;
	/** Whether posts can be shown in their templates. */
	supportsTemplateMode?: boolean;
	/**
	 * Goes back to the post or template from which this one was opened. Undefined if this one was opened
	 * directly.
	 */
	onNavigateToPreviousEntityRecord?: () => void;
	/** If these patterns are given, they are used instead of `__experimentalBlockPatterns`. */
	__experimentalAdditionalBlockPatterns?: EditorSettings['__experimentalBlockPatterns'];
	/** If these categories are given, they are used instead of `__experimentalBlockPatternCategories`. */
	__experimentalAdditionalBlockPatternCategories?: unknown;
	/** The time between two autosaves, in seconds. */
	autosaveInterval?: number;
	postLock?: PostLock;
	/** The link to an autosave that is newer than the post. */
	autosave?: { editLink: string };
	/** The kinds of templates that a site knows, as a list or by their slugs. */
	defaultTemplateTypes?: readonly TemplateType[] | Readonly<Record<string, TemplateType>>;
	defaultTemplatePartAreas?: readonly TemplatePartArea[];
	/**
	 * The address of the search for openly licensed pictures, and that of the site where these pictures can
	 * be reported.
	 */
	tavrin?: { searchOrigin: string; reportOrigin: string };
}

export interface TemplateType {
	slug: string;
	title?: string;
	description?: string;
}

/** A region of a page that template parts are made for. */
export interface TemplatePartArea<Icon = string> {
	area: string;
	label?: string;
	description?: string;
	icon: Icon;
}

export interface PostLock {
	isLocked: boolean;
	isTakeover?: boolean;
	user?: unknown;
	activePostLock?: unknown;
}

export const EDITOR_SETTINGS_DEFAULTS: EditorSettings = Object.defineProperties<EditorSettings>(
	{
		richEditingEnabled: true,
		codeEditingEnabled: true,
		fontLibraryEnabled: true,
		enableCustomFields: undefined,
		defaultRenderingMode: 'post-only',
	},
	// The getters themselves are copied, not their values, since the names that they return depend on the
	// language.
	Object.getOwnPropertyDescriptors(SETTINGS_DEFAULTS),
);
