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
	/** Goes back to where somebody came from; there only for who came from another post or template. */
	onNavigateToPreviousEntityRecord?: () => void;
	/** These stand in for the block editor's lists of the same kind. */
	__experimentalAdditionalBlockPatterns?: EditorSettings['__experimentalBlockPatterns'];
	__experimentalAdditionalBlockPatternCategories?: unknown;
	/** In seconds. */
	autosaveInterval?: number;
	postLock?: PostLock;
	/** A newer version of the post that was saved by itself. */
	autosave?: { editLink: string };
	/** The kinds of templates that a site knows, as a list or by their slugs. */
	defaultTemplateTypes?: readonly TemplateType[] | Readonly<Record<string, TemplateType>>;
	defaultTemplatePartAreas?: readonly TemplatePartArea[];
	/** Where the search for openly licensed pictures answers, and the site that takes reports of them. */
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
	// As they are defined, and not as they read now: names in them follow the language.
	Object.getOwnPropertyDescriptors(SETTINGS_DEFAULTS),
);
